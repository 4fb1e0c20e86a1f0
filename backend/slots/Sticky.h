#pragma once
#include "backend/slots/Spin.h"

// Symbols that stay where they have landed: through a free game, or through a series of spins that cost nothing (`again` in a step).
namespace Com::Velquor::Server::Sticky {

// Makes this spin show the symbols that have stayed from earlier spins.
void Prepare(Spin& spin);
// Decides which symbols stay for the next spin, and lists them in the record. Call this after the spin was counted, as no symbol stays
// after a feature's last spin.
void Settle(Spin& spin);

}
