#pragma once
#include "backend/slots/Spin.h"

// For machines whose respins show a blank in each free cell, which is no symbol of the reels.
namespace Com::Velquor::Server::BlankCells {

// After the last respin, when its wins are known (hook `settle`): puts ordinary symbols in place of the blanks, as the reels are shown
// again. They are random ones of the machine's "ReplacementSymbolsIds", and must not look like a win.
void Replace(Spin& spin);

}
