#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::BrightCarat {

namespace {

constexpr const char* CaratBadges = "MultiplierMapInfo";
constexpr double CaratBadgeChance = 0.035;

// An outcome's `own` lists the multipliers that lie along its first win; any other spin strews them.
JsonValue DrawCaratBadges(Spin& spin) {
    JsonValue badges = JsonValue::Array();
    const auto add = [&](Cell cell, int multiplier) {
        badges.Add(JsonValue::Object({{"Location", Rules::CellText::Write({cell})}, {"CurrentMultiplier", multiplier}}));
    };
    if (const JsonValue& wished = spin.step.own; wished.IsArray()) {
        List<Cell> cells = spin.evaluator.Wins(spin.Main().face).First().cells;
        spin.random.Shuffle(cells);
        for (int i = 0; i < wished.Count(); ++i) add(cells[i], wished[i].AsInt());
        return badges;
    }
    for (const Cell cell : spin.Main().face.Cells())
        if (spin.random.Chance(CaratBadgeChance)) add(cell, spin.random.Pick(List<int>{2, 2, 2, 2, 3, 3, 5}));
    return badges;
}

void MultiplyByCaratBadges(Spin& spin) {
    const JsonValue& badges = spin.fields.Set(CaratBadges, DrawCaratBadges(spin));
    spin.MultiplyWins([&](const Rules::Win& win) {
        std::int64_t factor = 1;
        for (const JsonValue& badge : badges.Items())
            if (win.cells.Contains(Rules::CellText::Read(badge["Location"].AsText()).First())) factor *= badge["CurrentMultiplier"].AsInt();
        return factor;
    });
}

const MachineHooks brightCaratHooks("BrightCarat", {.settle = MultiplyByCaratBadges});

}

}
