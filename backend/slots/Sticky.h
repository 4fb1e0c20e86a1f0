#pragma once
#include "backend/slots/Spin.h"

// Symbols that stay where they have landed: through a free game, or through a series of spins that cost nothing (`again` in a step).
namespace Com::Velquor::Server::Sticky {

// Makes this spin show the symbols that have stayed from earlier spins.
void Prepare(Spin& spin);
// Call it once it is known which spin follows. Keeps the symbols, or drops them at the feature's end, and lists them in the record.
void Settle(Spin& spin);

}
