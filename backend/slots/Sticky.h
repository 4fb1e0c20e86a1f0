#pragma once
#include "backend/slots/Spin.h"

// Symbols that stay where they have landed, through a free game or a series of spins `again`.
namespace Com::Velquor::Server::Sticky {

// Makes the step show the symbols that have stayed.
void Prepare(Spin& spin);
// For the time when it is known which spin follows: keeps the symbols, or drops them at the feature's end, and lists them in the record.
void Settle(Spin& spin);

}
