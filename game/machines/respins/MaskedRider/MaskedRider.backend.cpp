#include "game/machines/respins/blanks/BlankCells.backend.h"

namespace Com::Velquor::Server::MaskedRider {

namespace {

constexpr int MostFrames = 3;

JsonValue DrawFrames(Spin& spin) {
    List<Cell> cells = spin.Main().face.Cells();
    spin.random.Shuffle(cells);
    cells.Resize(1 + spin.random.Index(MostFrames));
    JsonValue frames = JsonValue::Array();
    for (const Cell cell : cells)
        frames.Add(
            JsonValue::Object({{"Col", cell.col}, {"Row", cell.row}, {"Multiplier", spin.random.Pick(List<int>{2, 2, 2, 3, 3, 5})}}));
    return frames;
}

void PayBonus(Spin& spin, const std::string& name, bool isWon) {
    spin.fields.Set("Is" + name + "BonusAwarded", isWon);
    if (isWon) spin.Pay(spin.TimesBet(spin.fields[name + "Multiplier"].AsDouble()));
}

// An outcome may give its frames as `own`; they last until the last respin.
void Settle(Spin& spin) {
    Round& round = spin.round;
    const bool isRespin = spin.kind == Spin::Kind::Respin;
    if (!isRespin && spin.step.respins == 0) return;
    if (!isRespin) round.memory = spin.step.own.IsNull() ? DrawFrames(spin) : spin.step.own;
    spin.fields.Set("RespinMultiplierInfoList", round.memory);
    if (!isRespin || round.respinsLeft > 0) return;

    for (HeldSymbol& coin : round.held)
        for (const JsonValue& frame : round.memory.Items())
            if (frame["Col"].AsInt() == coin.col && frame["Row"].AsInt() == coin.row) coin.multiplier = frame["Multiplier"].AsInt();
    PayBonus(spin, "Mini", round.held.Count() >= spin.Number("MiniCoins"));
    PayBonus(spin, "Major", round.held.Count() == spin.Main().face.Cells().Count());
    BlankCells::Replace(spin);
}

const MachineHooks hooks("MaskedRider", {.settle = Settle});

}

}
