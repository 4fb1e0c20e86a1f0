#pragma once
#include "rules/slots/WinEvaluator.h"
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

using Strip = List<Rules::SymbolNumber>;

// The strips of one entry of "sets", the same in every run. With `startFaces`, none of those stops shows a win.
List<Strip> MakeStrips(const MachineFile& machine, const MachineMode& mode, const std::string& name, const JsonValue& set,
                       const Rules::WinEvaluator& evaluator, const JsonValue& startFaces = {});

// Every filler in turn, and the respin symbol at its index.
Strip MakeRespinStrip(const MachineFile& machine, const JsonValue& respins);

}
