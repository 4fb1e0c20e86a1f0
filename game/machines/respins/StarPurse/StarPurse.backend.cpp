#include "backend/slots/Respins.h"
#include "engine/core/text/Text.h"
#include "game/machines/respins/StarPurse/StarPurseSlotDataSTO.h"

namespace Com::Velquor::Server::StarPurse {

namespace {

namespace CellText = Rules::CellText;
using Corvane::StarPurseRevealEventWeightsVO;
using Corvane::Backend::StarPurseSlotDataSTO;
using Saucer = Corvane::Backend::StarPurseBonusPrizeInfo;

// The chance that a purse lands on a cell. It rises with each purse on the same reel, so that reels fill up.
constexpr double PurseChance = 0.02, ChanceForEachInReel = 0.022;

int HeldInReel(const Spin& spin, int col) {
    return spin.round.held.Count([&](const HeldSymbol& purse) { return purse.col == col; });
}

// Shows the symbols that the player will see. A circle becomes the symbol that `RevealSymbols` names for its reel. If the record has a
// `WildSwitchSymbol`, that symbol becomes a wild on reels 3 and 4. The outcome must then fill both reels with wilds, as the client shows
// every cell of them as a wild.
void ShowReels(const Spin& spin, Face& face) {
    const SymbolNumber circle = spin.Symbol("STP_RV");
    const auto& record = spin.Record<StarPurseSlotDataSTO>();
    for (const Cell cell : face.Cells()) {
        SymbolNumber& symbol = face[cell];
        if (symbol == circle) symbol = spin.Symbol(record.RevealSymbols[cell.col]);
        if (!record.WildSwitchSymbol.empty() && (cell.col == 2 || cell.col == 3) && symbol == spin.Symbol(record.WildSwitchSymbol))
            symbol = spin.Symbol("STP_WW");
    }
}

void PrepareReels(Spin& spin) {
    const auto circles = spin.random.Pick(spin.Rows<StarPurseRevealEventWeightsVO>().Values());
    auto& record = spin.Record<StarPurseSlotDataSTO>();
    record.RevealSymbols = {circles->Reel1, circles->Reel2, circles->Reel3, circles->Reel4, circles->Reel5};

    if (spin.step.own != "wildSwitch") return;
    record.WildSwitchSymbol = spin.random.Pick(List<std::string>{"STP_M1", "STP_M2", "STP_M3", "STP_M4"});
    // The step counts symbols after `ShowReels`. So this one may land on reels 3 and 4, where it has become a wild, but not on reel 2,
    // where only the client would show it as a wild.
    spin.step.see.Set(record.WildSwitchSymbol, 0);
}

void LetPursesFall(Spin& spin) {
    const List<Cell> held = CellText::Read(Respins::CellsOf(spin, 0));
    for (HeldSymbol& purse : spin.round.held) {
        purse.multiplier = 0; // tells `Settle` that the purse isn't new
        if (purse.grid == 0) purse.row = StarPurseSlotDataSTO::BottomFor({purse.col, purse.row}, held).row;
    }
}

// Lets purses land only in open cells. The main grid's cells are always open. A cell above it opens when its reel has purses in all cells
// below.
void ChoosePlaces(Spin& spin) {
    const auto isOpen = [&](const HeldSymbol& place) {
        return place.grid == 0 || HeldInReel(spin, place.col) >= StarPurseSlotDataSTO::Rows + place.row;
    };
    Respins::Open(spin, Respins::FreePlaces(spin).Where(isOpen),
                  [&](const HeldSymbol& place) { return PurseChance + ChanceForEachInReel * HeldInReel(spin, place.col); });
}

void Prepare(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.Memory<int>() = spin.NumbersIn("HyperSpinMultipliersStr")[spin.option];
    if (spin.kind != Spin::Kind::Respin) return PrepareReels(spin);
    LetPursesFall(spin);
    ChoosePlaces(spin);
}

int BoughtFactor(const Spin& spin) { return std::max(spin.Memory<int>(), 1); }

// Picks a random prize for the saucer over each reel, or takes those that the step's `own` lists.
List<Ptr<Saucer>> HangSaucers(const Spin& spin) {
    static const List<std::string> prizes = {
        "MULT 2",    "MULT 2",    "MULT 2",    "MULT 3",         "MULT 3",         "CREDIT 5",       "CREDIT 5",       "CREDIT 10",
        "CREDIT 10", "CREDIT 10", "CREDIT 20", "JACKPOT Bronze", "JACKPOT Bronze", "JACKPOT Silver", "JACKPOT Silver", "JACKPOT Gold"};
    List<Ptr<Saucer>> saucers;
    for (int col = 0; col < spin.Main().face.Reels(); ++col) {
        const List<std::string> prize = Text::Split(spin.step.own.IsArray() ? spin.step.own[col].AsText() : spin.random.Pick(prizes), ' ');
        Saucer& saucer = *saucers.Add(Create<Saucer>(Saucer{prize[0]}));
        if (saucer.Type == "JACKPOT") saucer.Jackpot = prize[1];
        else if (saucer.Type == "MULT") saucer.Multiplier = std::stoi(prize[1]);
        else saucer.Value = BoughtFactor(spin) * spin.TimesBet(std::stoi(prize[1]));
    }
    return saucers;
}

void PaySaucers(Spin& spin) {
    for (HeldSymbol& purse : spin.round.held) purse.multiplier = 1;
    for (int col = 0; col < spin.Main().face.Reels(); ++col) {
        if (HeldInReel(spin, col) < StarPurseSlotDataSTO::Rows + StarPurseSlotDataSTO::ExtraRows) continue;
        const Saucer& saucer = *spin.Kept<StarPurseSlotDataSTO>().BonusPrizeList[col];
        if (saucer.Type == "CREDIT") spin.Pay(saucer.Value);
        else if (saucer.Type == "JACKPOT") spin.Pay(spin.TimesBet(spin.machine.plan.respins.prizes[saucer.Jackpot]), saucer.Jackpot);
        else
            for (HeldSymbol& purse : spin.round.held)
                if (purse.col == col) purse.multiplier = saucer.Multiplier;
    }
}

void Settle(Spin& spin) {
    RoundState& round = spin.round;
    const bool isRespin = spin.kind == Spin::Kind::Respin;
    if (!isRespin && spin.step.respins == 0) return;
    auto& record = spin.Record<StarPurseSlotDataSTO>();
    auto& saucers = spin.Kept<StarPurseSlotDataSTO>().BonusPrizeList;
    if (!isRespin) record.BonusPrizeList = saucers = HangSaucers(spin);
    for (HeldSymbol& purse : round.held) {
        if (purse.multiplier == 0) continue;
        // The saucer above a reel can multiply its purses, but jackpots are never multiplied. So a purse with a jackpot gets plain coins of
        // the same value there.
        if (saucers[purse.col]->Type == "MULT") purse.prize.clear();
        if (purse.prize.empty()) purse.value = Saturate::Multiply(purse.value, BoughtFactor(spin));
    }
    if (!isRespin) return;
    record.ResultIndices = spin.windows[0].stops;
    record.ResultIndices.AddRange(spin.windows[1].stops);
    if (round.respinsLeft == 0) PaySaucers(spin);
}

const MachineHooks hooks("StarPurse", {.prepare = Prepare, .show = ShowReels, .settle = Settle});

}

}
