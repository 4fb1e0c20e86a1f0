/*
 * Counts the accumulators that land in free spins and grants extra spins for each mark the count
 * reaches. ListTransformedSymbols records what earlier spins have transformed, before
 * CollectAccumulators adds this spin's symbols to the same Memory<int>.
 */
#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"
#include "engine/core/values/NonZero.h"
#include "game/machines/meters/VeldTrek/VeldTrekSlotDataSTO.h"

namespace Com::Velquor::Server::VeldTrek {

namespace {

using Corvane::Backend::VeldTrekSlotDataSTO;

List<int> Marks(const Spin& spin) { return spin.NumbersIn("NumOfSymbolsToTransformStr"); }

int MarksReached(const Spin& spin, int collected) {
    const List<int> marks = Marks(spin);
    // Beyond the last mark, every further LaterMarks symbols make one more mark. With marks 5, 10,
    // 15, 20 and LaterMarks 10, 43 symbols reach 4 + 23 / 10 = 6.
    return marks.Count([&](int mark) { return collected >= mark; }) +
           std::max(collected - marks.Last(), 0) / NonZero(spin.Number("LaterMarks"));
}

// The symbol's id, with the prefix of this machine. Other machines that use these hooks have another prefix.
std::string SymbolId(const Spin& spin, const std::string& name) {
    const std::string& any = spin.evaluator.Rules().symbols.First().id;
    return any.substr(0, any.find('_') + 1) + name;
}

void ListTransformedSymbols(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    // Later marks transform nothing, hence the cap. Two marks list M2 and M3.
    const int marks = std::min(MarksReached(spin, spin.Memory<int>()), Marks(spin).Count());
    for (int i = 0; i < marks; ++i) spin.Record<VeldTrekSlotDataSTO>().TransformedSymbols.Add(SymbolId(spin, "M" + ToText(i + 2)));
}

void CollectAccumulators(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    int& collected = spin.Memory<int>();
    const int landed = spin.Main().face.Count(spin.Symbol(SymbolId(spin, "Acc")));
    // Must be worked out before `collected` grows below: the difference makes a mark count only in
    // the spin that reaches it.
    const int marks = MarksReached(spin, collected + landed) - MarksReached(spin, collected);
    auto& record = spin.Record<VeldTrekSlotDataSTO>();
    record.NumberOfAccSymbols = landed;
    record.CollectedAcc = collected += landed;
    record.NumberOfSymbolShouldTransform = marks;
    spin.step.extraFree += marks * spin.Number("MarkSpins");
}

const MachineHooks hooks("VeldTrek", {.prepare = ListTransformedSymbols, .settle = CollectAccumulators});

}

}
