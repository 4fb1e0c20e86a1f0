#include "backend/slots/Spin.h"
#include "game/machines/wilds/BrightCarat/BrightCaratSlotDataSTO.h"

namespace Com::Velquor::Server::BrightCarat {

namespace {

using Corvane::Backend::BrightCaratSlotDataSTO;
using Badge = Corvane::Backend::BrightCaratMultiplierMapInfo;

constexpr double BadgeChance = 0.035;

// Puts random multipliers on some cells of the reels. If the step's `own` lists multipliers, they lie on the cells of the first win.
List<Ptr<Badge>> DrawBadges(Spin& spin) {
    List<Ptr<Badge>> badges;
    const auto add = [&](Cell cell, int multiplier) { badges.Add(Create<Badge>(Badge{Rules::CellText::Write({cell}), multiplier})); };
    if (const JsonValue& wished = spin.step.own; wished.IsArray()) {
        List<Cell> cells = spin.evaluator.Wins(spin.Main().face).First().cells;
        spin.random.Shuffle(cells);
        for (int i = 0; i < wished.Count(); ++i) add(cells[i], wished[i].AsInt());
        return badges;
    }
    for (const Cell cell : spin.Main().face.Cells())
        if (spin.random.Chance(BadgeChance)) add(cell, spin.random.Pick(List<int>{2, 2, 2, 2, 3, 3, 5}));
    return badges;
}

void MultiplyByBadges(Spin& spin) {
    const auto& badges = spin.Record<BrightCaratSlotDataSTO>().MultiplierMapInfo = DrawBadges(spin);
    spin.MultiplyWins([&](const Rules::Win& win) {
        std::int64_t factor = 1;
        for (const auto& badge : badges)
            if (win.cells.Contains(Rules::CellText::Read(badge->Location).First())) factor *= badge->CurrentMultiplier;
        return factor;
    });
}

const MachineHooks hooks("BrightCarat", {.settle = MultiplyByBadges});

}

}
