#pragma once
#include "backend/slots/Spin.h"

// Respins on a grid whose free cells show blanks, which the reels don't have.
namespace Com::Velquor::Server::BlankCells {

// For a `settle` hook, after the last respin: the reels come back with the held symbols and, between them, some of the machine's
// "ReplacementSymbolsIds" that seem to win nothing.
void Replace(Spin& spin);

}
