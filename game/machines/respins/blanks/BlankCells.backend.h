#pragma once
#include "backend/slots/Spin.h"

// During respins, some machines show a blank in each free cell. The strips of the reels have no such symbol.
namespace Com::Velquor::Server::BlankCells {

// After the last respin, replaces the blanks by ordinary symbols, as the reels are shown again then. These are random ones of the setting
// "ReplacementSymbolsIds" that don't look like a win. Call it when the wins are known (hook `settle`).
void Replace(Spin& spin);

}
