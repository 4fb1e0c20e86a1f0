// Volcanoes on the reels throw gems. Each gem adds a free spin to its kind's meter. When the large volcano erupts, the player gets the free
// spins of one kind, with special wilds. In the respins, called Lock N Win, lava stays on the reels, and pays more if its cells form a
// block.
#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSlotDataSTO.h"

namespace Com::Velquor::Server::EruptionIsle {

namespace {

namespace CellText = Rules::CellText;

using Corvane::EruptionIsleGemTypeEnum;
using Corvane::Backend::EruptionIsleBlockSymbol;
using Corvane::Backend::EruptionIsleProgressInfo;
using Corvane::Backend::EruptionIsleSlotDataSTO;
using Corvane::Backend::EruptionIsleTransferSymbol;
using enum EruptionIsleGemTypeEnum;

constexpr const char* Lava = "EI_Lava";

// What the backend remembers between the spins of a round.
struct IsleRound {
    std::string jadeites, // in a free game: the cells that jadeites have turned wild
        lava;             // in the respins: the cells with lava
    int left = 0;         // how many respins are left

    FIELDS(IsleRound, void, jadeites, lava, left)
};

// What an outcome's `own` may ask for. `gems` are those that the volcanoes throw. `erupts` is the gem with which the large volcano erupts,
// or true if chance decides whether it erupts.
struct Wish {
    List<EruptionIsleGemTypeEnum> gems;
    JsonValue erupts;

    FIELDS(Wish, void, gems, erupts)
};

constexpr int LavaPerVolcano = 5, MostLava = 249;
constexpr double GemChance = 0.12;
// The chance that the large volcano erupts: with less than 50 balls of lava in it, with 50 to 99, and so on.
constexpr double EruptionChances[] = {0.22, 0.24, 0.27, 0.3, 0.34};

const List<EruptionIsleGemTypeEnum> Gems{Ruby, Sapphire, Jadeite, Opal};

void ThrowGems(Spin& spin, const Wish& wish, int volcanoes) {
    auto& state = spin.State<EruptionIsleProgressInfo>();
    for (int i = 0; i < volcanoes; ++i) {
        const auto gem = !wish.gems.IsEmpty() ? wish.gems.At(i) : spin.random.Chance(GemChance) ? spin.random.Pick(Gems) : None;
        spin.Record<EruptionIsleSlotDataSTO>().GemCollectionList.Add(std::string(NameOf(gem)));
        if (gem != None) state.GemCount(gem) = std::min(state.GemCount(gem) + 1, spin.NumbersIn("MetersCap").First());
    }
    state.VolcanoCount = std::min(state.VolcanoCount + volcanoes * LavaPerVolcano, MostLava);
}

// Starts a free game with as many spins as the gem's meter shows. The meter and the volcano start again only with the first free spin,
// as the player still sees them until then.
void Erupt(Spin& spin, EruptionIsleGemTypeEnum gem) {
    spin.Record<EruptionIsleSlotDataSTO>().FreeGameGemType = spin.Kept<EruptionIsleSlotDataSTO>().FreeGameGemType = NameOf(gem);
    spin.step.free = spin.State<EruptionIsleProgressInfo>().GemCount(gem);
}

void SettleVolcanoes(Spin& spin) {
    const Wish wish = spin.Own<Wish>();
    const int volcanoes = spin.Main().face.Count(spin.Symbol("EI_Wild"));
    ThrowGems(spin, wish, volcanoes);
    if (wish.erupts.IsText()) return Erupt(spin, ValueOf<EruptionIsleGemTypeEnum>(wish.erupts.AsText()));
    const int stage = spin.State<EruptionIsleProgressInfo>().VolcanoCount / 50;
    if (wish.erupts == true && volcanoes > 0 && spin.random.Chance(EruptionChances[stage])) Erupt(spin, spin.random.Pick(Gems));
}

EruptionIsleGemTypeEnum GemOf(const Spin& spin) { return spin.Kept<EruptionIsleSlotDataSTO>().FreeGameGem(); }
std::string GemWild(EruptionIsleGemTypeEnum gem) { return "EI_" + std::string(NameOf(gem)); }

void PrepareFreeSpin(Spin& spin) {
    const auto gem = GemOf(spin);
    if (spin.round.spinsPlayed == 0) {
        auto& state = spin.State<EruptionIsleProgressInfo>();
        state.GemCount(gem) = spin.NumbersIn("FreeSpinsBase").First();
        state.VolcanoCount = 0;
    }
    if (gem == Jadeite && spin.round.spinsPlayed > 0) spin.step.show.Set(GemWild(gem), spin.Memory<IsleRound>().jadeites);
    if (gem == Sapphire || gem == Opal) spin.step.reelSet = "EruptionIsleRichSet";
    if (gem != Ruby) return;
    List<Cell> cells;
    for (int col = 1; col < spin.mode.rows.Count(); ++col)
        for (int row = 0; row < spin.mode.rows[col]; ++row) cells.Add({col, row});
    spin.random.Shuffle(cells);
    cells.Resize(spin.random.Pick(List<int>{1, 1, 2, 2, 3}));
    spin.step.show.Set(GemWild(gem), CellText::Write(cells));
}

void ShowGemWilds(const Spin& spin, Face& face) {
    const auto gem = spin.IsInBaseGame() ? None : GemOf(spin);
    if (gem == None || gem == Ruby) return;
    const SymbolNumber wild = spin.Symbol(GemWild(gem));
    for (const Cell cell : face.CellsOf(spin.Symbol("EI_Wild"))) {
        face[cell] = wild;
        for (int row = 0; gem == Sapphire && row < face.Rows(cell.col); ++row) face[{cell.col, row}] = wild;
    }
}

void SettleFreeSpin(Spin& spin) {
    const Face& face = spin.Main().face;
    const auto gem = GemOf(spin);
    const List<Cell> cells = face.CellsOf(spin.Symbol(GemWild(gem)));
    auto& wilds = spin.Record<EruptionIsleSlotDataSTO>().TransferSymbolsList;
    for (const Cell cell : cells) {
        const int multiplier = gem == Opal ? spin.random.Pick(spin.Number<List<int>>("Opals")) : 1;
        wilds.Add(Create<EruptionIsleTransferSymbol>(
            EruptionIsleTransferSymbol{GemWild(gem), cell.col, cell.row, spin.Main().IndexAt(cell), multiplier}));
    }
    if (gem == Jadeite) spin.Memory<IsleRound>().jadeites = CellText::Write(cells);
    if (gem == Opal)
        spin.MultiplyWins([&](const Rules::Win& win) {
            std::int64_t factor = 1;
            for (const auto& wild : wilds)
                if (win.cells.Contains({wild->Col, wild->Row})) factor *= wild->Multiplier;
            return factor;
        });
    spin.step.extraFree += face.Count(spin.Symbol("EI_Extra"));
}

struct LavaShape {
    const char* name;
    int width, height;
    std::string jackpot;
    int worth = 0; // what a block of this shape pays, counted in single balls of lava
};

List<LavaShape> LavaShapesOf(const Spin& spin) {
    List<LavaShape> shapes{{"FiveXThree", 5, 3}, {"FourXThree", 4, 3}, {"ThreeXThree", 3, 3}, {"ThreeXTwo", 3, 2},
                           {"TwoXThree", 2, 3},  {"TwoXTwo", 2, 2},    {"One", 1, 1}};
    const auto worth = spin.Number<Dictionary<std::string, int>>("Blocks");
    const auto jackpots = spin.Number<Dictionary<std::string, std::string>>("BlockJackpots");
    for (LavaShape& shape : shapes) {
        shape.worth = worth[shape.name];
        shape.jackpot = jackpots.Get(shape.name);
    }
    return shapes;
}

struct LavaBlock {
    Cell cell;
    const LavaShape* shape;
};

int WorthOf(const List<LavaBlock>& blocks) {
    int worth = 0;
    for (const LavaBlock& block : blocks) worth += block.shape->worth;
    return worth;
}

// Divides the cells with lava into the blocks that pay most together. `lava` is sorted, so its first cell is the top left corner of a
// block.
List<LavaBlock> SetIntoBlocks(const List<Cell>& lava, const List<LavaShape>& shapes) {
    List<LavaBlock> best;
    if (lava.IsEmpty()) return best;
    const Cell first = lava.First();
    for (const LavaShape& shape : shapes) {
        const List<Cell> rest = lava.Where(
            [&](Cell cell) { return cell.col >= first.col + shape.width || cell.row < first.row || cell.row >= first.row + shape.height; });
        if (lava.Count() - rest.Count() < shape.width * shape.height) continue;
        List<LavaBlock> blocks = SetIntoBlocks(rest, shapes);
        blocks.Insert(0, {first, &shape});
        if (WorthOf(blocks) > WorthOf(best)) best = blocks;
    }
    return best;
}

bool IsInLockNWin(const Spin& spin) { return spin.IsInBaseGame() && spin.Memory<IsleRound>().left > 0; }

void SettleLava(Spin& spin) {
    const bool isRespin = IsInLockNWin(spin);
    IsleRound& round = spin.Memory<IsleRound>();
    List<Cell> lava = CellText::Read(round.lava);
    const int before = lava.Count();
    for (const Cell cell : spin.Main().face.CellsOf(spin.Symbol(Lava)))
        if (!lava.Contains(cell)) lava.Add(cell);
    lava.Sort();
    const bool isFull = lava.Count() == spin.Main().face.Cells().Count();
    const int left = isFull ? 0 : lava.Count() > before ? spin.Number("LavaSpins") : round.left - 1;
    round = left > 0 ? IsleRound{.lava = CellText::Write(lava), .left = left} : IsleRound();
    spin.step.again = left > 0;
    auto& record = spin.Record<EruptionIsleSlotDataSTO>();
    record.IsLockNWinSpin = isRespin;
    record.NumberOfLockNWinSpins = left;

    const List<LavaShape> shapes = LavaShapesOf(spin);
    const List<LavaBlock> blocks = SetIntoBlocks(lava, shapes);
    const std::int64_t ball = record.DefaultBlockValue;
    for (const auto& [cell, shape] : blocks)
        record.BlockSymbolsList.Add(Create<EruptionIsleBlockSymbol>(EruptionIsleBlockSymbol{
            cell.col, cell.row, shape->name, Saturate::Multiply(ball, std::int64_t(shape->worth)), shape->height, shape->width}));
    if (left > 0) return;
    spin.Pay(Saturate::Multiply(ball, std::int64_t(WorthOf(blocks))));
    for (const LavaBlock& block : blocks)
        if (!block.shape->jackpot.empty()) spin.step.jackpot = block.shape->jackpot;
    record.JackpotId = Text::ToUpper(spin.step.jackpot);
}

void Prepare(Spin& spin) {
    if (spin.IsInFreeGame()) PrepareFreeSpin(spin);
    else if (IsInLockNWin(spin)) spin.step.reelSet = "EruptionIsleLockNWinSet";
}

void Settle(Spin& spin) {
    if (spin.IsInFreeGame()) return SettleFreeSpin(spin);
    if (!IsInLockNWin(spin)) SettleVolcanoes(spin);
    if (IsInLockNWin(spin) || spin.step.again) SettleLava(spin);
}

const MachineHooks hooks("EruptionIsle", {.prepare = Prepare, .show = ShowGemWilds, .settle = Settle});

}

}
