// In the free game, hard hats build houses where they land, and the houses are paid at its end. A wheel decides in which mode the game is
// played.
#include "backend/slots/Prizes.h"
#include "game/machines/cash/CloudPups/CloudPupsSlotDataSTO.h"

namespace Com::Velquor::Server::CloudPups {

namespace {

using Corvane::Backend::CloudPupsSlotDataSTO;
using House = Corvane::Backend::CloudPupsTransferSymbol;
using Houses = List<Ptr<House>>;

constexpr const char *HatId = "CLP_Hat", *SawId = "CLP_Saw";
constexpr int FirstSawReel = 2;

bool StartsFreeGame(const Spin& spin) { return spin.IsInBaseGame() && spin.step.free > 0; }

// Picks the free game's mode at random, or takes the one that the step's `own` names. A bought game never gets FG_MODE_RESPIN: its first
// houses stand where hard hats have landed in the spin that wins the game, and a purchase has no such spin.
void TurnWheel(Spin& spin) {
    if (!StartsFreeGame(spin)) return;
    const bool isBought = spin.kind == Spin::Kind::Purchase;
    List<int> wedges;
    for (int i = 0; i < std::ssize(CloudPupsSlotDataSTO::WheelModes); ++i) {
        const std::string mode = CloudPupsSlotDataSTO::WheelModes[i];
        if (spin.step.own.IsText() ? spin.step.own == mode : !isBought || mode != CloudPupsSlotDataSTO::FG_MODE_RESPIN) wedges.Add(i);
    }
    auto& kept = spin.Kept<CloudPupsSlotDataSTO>();
    kept.WheelIndex = spin.random.Pick(wedges);
    kept.FreeGameMode = CloudPupsSlotDataSTO::WheelModes[kept.WheelIndex];
    kept.IsHyperBonus = isBought;
    if (kept.FreeGameMode == CloudPupsSlotDataSTO::FG_MODE_RESPIN) spin.step.see.Set(HatId, JsonValue::Array({3, 5}));
}

Ptr<House> HouseAt(const Houses& houses, Cell cell) {
    return houses.Find([&](const auto& house) { return house->Place() == cell; });
}

// Builds a house on the cell, or raises the level of the house there. Each level adds more to its value than the one below.
Ptr<House> BuildHouse(const Spin& spin, Houses& houses, Cell cell) {
    Ptr<House> house = HouseAt(houses, cell);
    if (!house) house = houses.Add(Create<House>(House{.Col = cell.col, .Row = cell.row}));
    else if (house->Level < House::GoldLevel) ++house->Level;
    else return house;
    const std::int64_t worth = Prizes::DrawCash(spin, spin.machine.plan.cash).value;
    house->Value = Saturate::Add(house->Value, Saturate::Multiply(worth, std::int64_t(house->Level + 1)));
    return house;
}

List<Cell> SawsOf(Spin& spin) {
    if (spin.kind != Spin::Kind::Purchase) return spin.Main().face.CellsOf(spin.Symbol(SawId));
    List<Cell> saws;
    for (int col = FirstSawReel; col < spin.mode.rows.Count(); ++col) saws.Add({col, spin.random.Index(spin.mode.rows[col])});
    spin.Record<CloudPupsSlotDataSTO>().HyperBonusScatterLocations = Rules::CellText::Write(saws, Rules::CellText::HeldCells);
    return saws;
}

void OpenFreeGame(Spin& spin, Houses& houses) {
    const std::string& mode = spin.Kept<CloudPupsSlotDataSTO>().FreeGameMode;
    const List<Cell> saws = SawsOf(spin);
    const auto buildWood = [&](Cell cell) {
        for (int level = House::RopeLevel; level <= House::WoodLevel; ++level) BuildHouse(spin, houses, cell);
    };
    if (mode == CloudPupsSlotDataSTO::FG_MODE_RESPIN) {
        for (const Cell hat : spin.Main().face.CellsOf(spin.Symbol(HatId))) BuildHouse(spin, houses, hat);
    } else if (mode == CloudPupsSlotDataSTO::FG_MODE_MANSION) {
        for (const Cell saw : saws) buildWood(saw);
    } else if (mode == CloudPupsSlotDataSTO::FG_MODE_MEGAHAT) {
        const int hat = spin.random.Index(int(std::ssize(CloudPupsSlotDataSTO::Megahats)));
        spin.Record<CloudPupsSlotDataSTO>().MegahatIndex = hat;
        for (const Cell cell : spin.Main().face.Cells())
            if (CloudPupsSlotDataSTO::Megahats[hat].Covers(cell)) buildWood(cell);
    } else {
        for (const Cell saw : saws)
            for (int col = saw.col; col < spin.mode.rows.Count(); ++col) BuildHouse(spin, houses, {col, saw.row});
    }
}

// Each hat builds a house where it lands. If a golden house is there already, the hat builds on a free cell instead.
void PutHatsToWork(Spin& spin, Houses& houses) {
    for (const auto& house : houses) house->IsSource = house->IsTarget = false;
    Houses finished;
    const Face& face = spin.Main().face;
    for (const Cell hat : face.CellsOf(spin.Symbol(HatId))) {
        const auto house = HouseAt(houses, hat);
        if (house && house->Level == House::GoldLevel) finished.Add(house);
        else BuildHouse(spin, houses, hat);
    }
    for (const auto& source : finished) {
        const List<Cell> free = face.Cells().Where([&](Cell cell) { return !HouseAt(houses, cell); });
        if (free.IsEmpty()) return;
        const auto target = BuildHouse(spin, houses, spin.random.Pick(free));
        source->IsSource = target->IsTarget = true;
        source->TargetCol = target->Col;
        source->TargetRow = target->Row;
    }
}

void Settle(Spin& spin) {
    const bool isFreeSpin = spin.IsInFreeGame();
    if (!isFreeSpin && !StartsFreeGame(spin)) return;
    Houses& houses = spin.Memory<Houses>();
    if (isFreeSpin) {
        PutHatsToWork(spin, houses);
        // In FG_MODE_MANSION each house earns rent with every spin. A hat that lands on a golden house builds a new house elsewhere
        // (`IsTarget`), which earns nothing yet in that spin.
        if (spin.Kept<CloudPupsSlotDataSTO>().FreeGameMode == CloudPupsSlotDataSTO::FG_MODE_MANSION)
            for (const auto& house : houses)
                if (!house->IsTarget) house->ExtraValue += spin.TimesBet(spin.Number<List<double>>("Rent")[house->Level]);
        if (spin.IsLast())
            for (const auto& house : houses) spin.Pay(Saturate::Add(house->Value, house->ExtraValue));
    } else {
        OpenFreeGame(spin, houses);
    }
    spin.Record<CloudPupsSlotDataSTO>().TransferSymbols = houses;
}

const MachineHooks hooks("CloudPups", {.prepare = TurnWheel, .settle = Settle});

}

}
