#pragma once
#include "backend/slots/Spin.h"

// Symbols that stay where they have landed: through a free game, or through a series of spins that cost nothing (`again` in a step).
namespace Com::Velquor::Server::Sticky {

// Makes this spin show the symbols that have stayed from earlier spins.
void Prepare(Spin& spin);
// Decides which symbols stay for the next spin, and lists them in the record. At the feature's end none stay, so call this only once it is
// known which spin follows.
void Settle(Spin& spin);

}
