// Who builds which houses, and what the wolf finds in them.
#include "backend/slots/Prizes.h"
#include "engine/core/Json.h"
#include "game/machines/cash/CloudPups/CloudPupsSlotDataSTO.h"

namespace Com::Velquor::Server::CloudPups {

namespace {

using PupHouse = Corvane::Backend::CloudPupsTransferSymbol;
using PupRecord = Corvane::Backend::CloudPupsSlotDataSTO;
using PupHouses = List<Ptr<PupHouse>>;

constexpr const char *PupHatId = "CLP_Hat", *PupSawId = "CLP_Saw";
constexpr int FirstSawReel = 2;

bool StartsPupGame(const Spin& spin) { return spin.mode.name.empty() && spin.step.free > 0; }

// The outcome's `own` may name the free game. One that is bought has no spin whose hats could build.
void TurnPupWheel(Spin& spin) {
    if (!StartsPupGame(spin)) return;
    const bool isBought = spin.kind == Spin::Kind::Purchase;
    List<int> wedges;
    for (int i = 0; i < std::ssize(PupRecord::WheelModes); ++i) {
        const std::string mode = PupRecord::WheelModes[i];
        if (spin.step.own.IsText() ? spin.step.own == mode : !isBought || mode != PupRecord::FG_MODE_RESPIN) wedges.Add(i);
    }
    const int wedge = spin.random.Pick(wedges);
    const std::string mode = PupRecord::WheelModes[wedge];
    spin.round.kept.Set("WheelIndex", wedge);
    spin.round.kept.Set("FreeGameMode", mode);
    if (mode == PupRecord::FG_MODE_RESPIN) spin.step.see.Set(PupHatId, JsonValue::Array({3, 5}));
}

Ptr<PupHouse> PupHouseAt(const PupHouses& houses, Cell cell) {
    return houses.Find([&](const auto& house) { return house->Place() == cell; });
}

// Or raises the one that stands there. Each level is worth more than the one below.
Ptr<PupHouse> BuildPupHouse(const Spin& spin, PupHouses& houses, Cell cell) {
    Ptr<PupHouse> house = PupHouseAt(houses, cell);
    if (!house) house = houses.Add(Create<PupHouse>(PupHouse{.Col = cell.col, .Row = cell.row}));
    else if (house->Level < PupHouse::GoldLevel) ++house->Level;
    else return house;
    const std::int64_t worth = Prizes::DrawCash(spin, spin.machine.plan.cash).value;
    house->Value = Saturate::Add(house->Value, Saturate::Multiply(worth, std::int64_t(house->Level + 1)));
    return house;
}

List<Cell> PupSawsOf(Spin& spin) {
    if (spin.kind != Spin::Kind::Purchase) return spin.Main().face.CellsOf(spin.Symbol(PupSawId));
    List<Cell> saws;
    for (int col = FirstSawReel; col < spin.mode.rows.Count(); ++col) saws.Add({col, spin.random.Index(spin.mode.rows[col])});
    spin.fields.Set("HyperBonusScatterLocations", Rules::CellText::Write(saws, Rules::CellText::HeldCells));
    return saws;
}

PupHouses OpenPupGame(Spin& spin) {
    const std::string mode = std::as_const(spin.round.kept)["FreeGameMode"].AsText();
    const List<Cell> saws = PupSawsOf(spin);
    PupHouses houses;
    const auto buildWood = [&](Cell cell) {
        for (int level = PupHouse::RopeLevel; level <= PupHouse::WoodLevel; ++level) BuildPupHouse(spin, houses, cell);
    };
    if (mode == PupRecord::FG_MODE_RESPIN) {
        for (const Cell hat : spin.Main().face.CellsOf(spin.Symbol(PupHatId))) BuildPupHouse(spin, houses, hat);
    } else if (mode == PupRecord::FG_MODE_MANSION) {
        for (const Cell saw : saws) buildWood(saw);
    } else if (mode == PupRecord::FG_MODE_MEGAHAT) {
        const int hat = spin.random.Index(int(std::ssize(PupRecord::Megahats)));
        spin.fields.Set("MegahatIndex", hat);
        for (const Cell cell : spin.Main().face.Cells())
            if (PupRecord::Megahats[hat].Covers(cell)) buildWood(cell);
    } else {
        for (const Cell saw : saws)
            for (int col = saw.col; col < spin.mode.rows.Count(); ++col) BuildPupHouse(spin, houses, {col, saw.row});
    }
    return houses;
}

// A hat that lands on a golden house flies to a free cell.
void PutPupHatsToWork(Spin& spin, PupHouses& houses) {
    for (const auto& house : houses) house->IsSource = house->IsTarget = false;
    PupHouses finished;
    const Face& face = spin.Main().face;
    for (const Cell hat : face.CellsOf(spin.Symbol(PupHatId))) {
        const auto house = PupHouseAt(houses, hat);
        if (house && house->Level == PupHouse::GoldLevel) finished.Add(house);
        else BuildPupHouse(spin, houses, hat);
    }
    for (const auto& source : finished) {
        const List<Cell> free = face.Cells().Where([&](Cell cell) { return !PupHouseAt(houses, cell); });
        if (free.IsEmpty()) return;
        const auto target = BuildPupHouse(spin, houses, spin.random.Pick(free));
        source->IsSource = target->IsTarget = true;
        source->TargetCol = target->Col;
        source->TargetRow = target->Row;
    }
}

void SettlePups(Spin& spin) {
    const bool isFreeSpin = !spin.mode.name.empty();
    if (!isFreeSpin && !StartsPupGame(spin)) return;
    PupHouses houses;
    if (isFreeSpin) {
        ReadContent(spin.round.memory, houses);
        PutPupHatsToWork(spin, houses);
        // One that a hat has flown to pays from the next spin on.
        if (std::as_const(spin.round.kept)["FreeGameMode"] == PupRecord::FG_MODE_MANSION)
            for (const auto& house : houses)
                if (!house->IsTarget) house->ExtraValue += spin.TimesBet(spin.Number<List<double>>("Rent")[house->Level]);
        if (spin.round.spinsLeft == 1 && spin.step.extraFree == 0)
            for (const auto& house : houses) spin.Pay(Saturate::Add(house->Value, house->ExtraValue));
    } else {
        houses = OpenPupGame(spin);
    }
    spin.fields.Set("TransferSymbols", spin.round.memory = JsonValueOf(houses));
}

const MachineHooks cloudPupsHooks("CloudPups", {.prepare = TurnPupWheel, .settle = SettlePups});

}

}
