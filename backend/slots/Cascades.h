#pragma once
#include "backend/slots/Spin.h"

// The backend's part of a cascade. As long as the reels show a wild, it bursts together with its four neighbours, all winning symbols and
// all prizes. The symbols above fall down, and new ones come in at the top.
// A step says what the reels should show after each fall, with "own": { "falls": [{ "see": ["${Wild}"], "win": false }, { "win": true }] }.
namespace Com::Velquor::Server::Cascades {

struct Kind {
    std::string wild;
    List<std::string> prizes;
    // The number of locked rows at the top. Symbols fall through them, but count as `blank` there.
    int lockedRows = 0;
    std::string blank;
};

void HideLockedRows(const Spin& spin, const Kind& kind, Face& face);

// Plays a whole cascade. Call it when the wins on the reels are known (hook `settle`). It writes each fall of symbols into the record, pays
// what the fall wins, and leaves the last symbols in the main window. Returns for each fall the ids of the symbols that have burst, in the
// order of their cells.
List<List<std::string>> Play(Spin& spin, const Kind& kind);

}
