#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::VeldTrek {

namespace {

List<int> TrekMarks(const Spin& spin) { return spin.NumbersIn("NumOfSymbolsToTransformStr"); }

int TrekMarksReached(const Spin& spin, int collected) {
    const List<int> marks = TrekMarks(spin);
    return marks.Count([&](int mark) { return collected >= mark; }) + std::max(collected - marks.Last(), 0) / spin.Number("LaterMarks");
}

// A sibling has a prefix of its own.
std::string TrekSymbolId(const Spin& spin, const std::string& name) {
    const std::string& highest = spin.mode.replaces["TransformedSymbols"].symbols;
    return highest.substr(0, highest.rfind('_') + 1) + name;
}

int TrekCollected(const Spin& spin) { return spin.round.memory.IsNull() ? 0 : spin.round.memory.AsInt(); }

void ListTransformedSymbols(Spin& spin) {
    if (spin.mode.name.empty()) return;
    JsonValue& listed = spin.fields.Set("TransformedSymbols", JsonValue::Array());
    for (int i = 0; i < std::min(TrekMarksReached(spin, TrekCollected(spin)), TrekMarks(spin).Count()); ++i)
        listed.Add(TrekSymbolId(spin, "M" + ToText(i + 2)));
}

void CollectAccumulators(Spin& spin) {
    if (spin.mode.name.empty()) return;
    const int before = TrekCollected(spin), landed = spin.Main().face.Count(spin.Symbol(TrekSymbolId(spin, "Acc")));
    const int marks = TrekMarksReached(spin, before + landed) - TrekMarksReached(spin, before);
    spin.fields.Set("NumberOfAccSymbols", landed);
    spin.fields.Set("CollectedAcc", spin.round.memory = before + landed);
    spin.fields.Set("NumberOfSymbolShouldTransform", marks);
    spin.step.extraFree += marks * spin.Number("MarkSpins");
}

const MachineHooks veldTrekHooks("VeldTrek", {.prepare = ListTransformedSymbols, .settle = CollectAccumulators});

}

}
