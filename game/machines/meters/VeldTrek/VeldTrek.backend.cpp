#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::VeldTrek {

namespace {

// The machine file's settings and the screen's marks say the same.
constexpr int TrekMarks[] = {4, 9, 14, 20};
constexpr int TrekLaterMarksApart = 6, TrekSpinsPerMark = 2;

int TrekMarksReached(int collected) {
    const int last = TrekMarks[std::size(TrekMarks) - 1];
    return int(std::ranges::count_if(TrekMarks, [&](int mark) { return collected >= mark; })) +
           std::max(collected - last, 0) / TrekLaterMarksApart;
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
    for (int i = 0; i < std::min(TrekMarksReached(TrekCollected(spin)), int(std::size(TrekMarks))); ++i)
        listed.Add(TrekSymbolId(spin, "M" + ToText(i + 2)));
}

void CollectAccumulators(Spin& spin) {
    if (spin.mode.name.empty()) return;
    const int before = TrekCollected(spin), landed = spin.Main().face.Count(spin.Symbol(TrekSymbolId(spin, "Acc")));
    const int marks = TrekMarksReached(before + landed) - TrekMarksReached(before);
    spin.fields.Set("NumberOfAccSymbols", landed);
    spin.fields.Set("CollectedAcc", spin.round.memory = before + landed);
    spin.fields.Set("NumberOfSymbolShouldTransform", marks);
    spin.step.extraFree += marks * TrekSpinsPerMark;
}

const MachineHooks veldTrekHooks("VeldTrek", {.prepare = ListTransformedSymbols, .settle = CollectAccumulators});

}

}
