#pragma once
#include "backend/slots/Spin.h"

// While a wild is in view it bursts, and with it its four neighbours, all winning symbols and all prizes; the rest falls and the top is
// refilled. A symbol that has a `most` never comes with a refill by chance. A step wishes for the grids after the bursts with
// "own": { "falls": [{ "see": ["${Wild}"], "win": false }, { "win": true }] }.
namespace Com::Velquor::Server::Cascades {

struct Kind {
    std::string wild;
    List<std::string> prizes;
    // So many rows from the top take no part, though their symbols fall; they count as `blank`.
    int lockedRows = 0;
    std::string blank;
};

void HideLockedRows(const Spin& spin, const Kind& kind, Face& face);

// For the hook `settle`. Writes the steps into the record, awards their wins and leaves the last grid as the window's face.
// Answers the symbols that each step removes, in the order of its cells.
List<List<std::string>> Play(Spin& spin, const Kind& kind);

}
