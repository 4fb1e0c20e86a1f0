#pragma once
#include "backend/slots/Spin.h"

// Symbols that stay where they have landed, through a free game or a series of spins `again`.
namespace Com::Velquor::Server::Sticky {

// Makes the step cover their cells.
void Prepare(Spin& spin);
// Once it is known what follows: keeps them or lets them go, and lists them in the record.
void Settle(Spin& spin);

}
