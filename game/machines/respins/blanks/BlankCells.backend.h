#pragma once
#include "backend/slots/Spin.h"

// During respins, some machines show a blank in each free cell. The strips of the reels have no such symbol.
namespace Com::Velquor::Server::BlankCells {

// Puts ordinary symbols in place of the blanks: random ones of the machine's "ReplacementSymbolsIds" that don't look like a win. Call it
// after the last respin, when its wins are known (hook `settle`), as the reels are shown again then.
void Replace(Spin& spin);

}
