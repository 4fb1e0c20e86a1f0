#pragma once
#include "rules/slots/WinEvaluator.h"
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

using Strip = List<Rules::SymbolNumber>;

// Whether the symbol could start a feature or help to. As he opens a machine, a player would take it for something won.
bool IsPromise(const MachineFile& machine, Rules::SymbolNumber symbol);

// The strips of one entry of "sets", the same in every run. With `startFaces`, none of those stops shows a win, and promises only where no
// strip has room without them.
List<Strip> MakeStrips(const MachineFile& machine, const MachineMode& mode, const std::string& name, const JsonValue& set,
                       const Rules::WinEvaluator& evaluator, const JsonValue& startFaces = {});

// An entry of "startFaces", for each reel.
List<int> StopsOf(const JsonValue& startFace, const List<int>& rows);
Rules::Face FaceAt(const List<int>& stops, const List<Strip>& strips, const List<int>& rows);

// Every filler in turn, and the respin symbol at its index.
Strip MakeRespinStrip(const MachineFile& machine, const JsonValue& respins);

}
