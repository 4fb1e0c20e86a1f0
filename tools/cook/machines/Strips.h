#pragma once
#include "rules/slots/WinEvaluator.h"
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

using Strip = List<Rules::SymbolNumber>;

// Whether the symbol could start a feature or help to. If it showed when a player opens the machine, he would think that he has won
// something.
bool IsPromise(const MachineFile& machine, Rules::SymbolNumber symbol);

// Makes the reel strips for one entry of "sets" in the machine's file, the same in every run. The machine opens with its reels at the
// positions in `startFaces`. There the strips show no win and, if possible, no symbol that promises one (`IsPromise`).
List<Strip> MakeStrips(const MachineFile& machine, const MachineMode& mode, const std::string& name, const JsonValue& set,
                       const Rules::WinEvaluator& evaluator, const JsonValue& startFaces = {});

// One entry of "startFaces" describes a picture with which the machine opens. Returns for each reel the strip position of the top symbol in
// that picture.
List<int> StopsOf(const JsonValue& startFace, const List<int>& rows);
Rules::Face FaceAt(const List<int>& stops, const List<Strip>& strips, const List<int>& rows);

// Makes the strip for the cells of the respin grid. It repeats the symbols under "fillers", and has the respin symbol once, at the position
// "index".
Strip MakeRespinStrip(const MachineFile& machine, const JsonValue& respins);

}
