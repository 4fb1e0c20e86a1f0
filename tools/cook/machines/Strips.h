#pragma once
#include "rules/slots/WinEvaluator.h"
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

using Strip = List<Rules::SymbolNumber>;

// Whether the symbol could start a feature or help to. A player who has just opened the machine would think that he has won something.
bool IsPromise(const MachineFile& machine, Rules::SymbolNumber symbol);

// The strips of one entry of "sets", the same in every run. At the stops of `startFaces` they show no win, and symbols with `IsPromise`
// only if a strip has no room without them.
List<Strip> MakeStrips(const MachineFile& machine, const MachineMode& mode, const std::string& name, const JsonValue& set,
                       const Rules::WinEvaluator& evaluator, const JsonValue& startFaces = {});

// The stop of each reel for one entry of "startFaces".
List<int> StopsOf(const JsonValue& startFace, const List<int>& rows);
Rules::Face FaceAt(const List<int>& stops, const List<Strip>& strips, const List<int>& rows);

// The strip of a respin's reel: the fillers in turn, again and again, and the respin symbol at its index.
Strip MakeRespinStrip(const MachineFile& machine, const JsonValue& respins);

}
