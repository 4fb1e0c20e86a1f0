#include "backend/slots/Prizes.h"
#include "engine/core/text/Format.h"
#include "game/machines/cash/FalconDisc/FalconDiscSlotDataSTO.h"

#include <tuple>

namespace Com::Velquor::Server::FalconDisc {

namespace {

using namespace Corvane::Backend;

constexpr const char* SunOrb = "FD_Orb";
// The most orbs that the player can have collected at the same time. Each is paid in a spin of its own.
constexpr int MostOrbs = 12;

// What the backend remembers from the spin that wins the free game until its last orb is played. The free game first collects orbs on the
// reels. Then each orb brings one more spin, which pays what the orb shows.
struct Flight {
    bool isFeature = false;
    // The orbs on the reels, while the free game collects them. After that, the orbs that haven't paid yet; the last one pays next.
    FalconDiscOrbs orbs;
    Dictionary<std::string, int> dealt, lit; // for each jackpot: how many lamps the orbs have brought so far, and how many of these are lit

    FIELDS(Flight, void, isFeature, orbs, dealt, lit)
};

bool GathersOrbs(const Spin& spin, const Flight& flight) { return spin.IsInFreeGame() && !flight.isFeature; }

// How many lamps must be lit to win the jackpot `prize`; 0 for any other prize.
int LampsFor(const Spin& spin, const std::string& prize) { return spin.Number<Dictionary<std::string, int>>("Lamps").Get(prize); }

// Sets how many orbs the spin may land. While the free game collects orbs, the reels always show at least one, so that there is something
// to pay afterwards. After that, each spin pays one orb. If this orb multiplies the spin's wins, the reels must win something.
void PrepareOrbs(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    const Flight& flight = spin.Memory<Flight>();
    Step& step = spin.step;
    const int count = flight.orbs.Count();
    if (GathersOrbs(spin, flight)) {
        step.win = {};
        step.reelSet = "FalconDiscGatherSet";
        step.show.Set(SunOrb, Rules::CellText::Write(flight.orbs.Select([](const auto& orb) { return Cell{orb->Col, orb->Row}; })));
        step.see.Set(SunOrb, step.own.IsNumber() ? JsonValue(count + step.own.AsInt()) : JsonValueOf(List{std::max(count, 1), MostOrbs}));
        return;
    }
    if (!step.see.Contains(SunOrb)) step.see.Set(SunOrb, JsonValueOf(List{0, std::max(0, MostOrbs - count)}));
    if (const auto orb = flight.orbs.At(count - 1); orb && orb->Type == ORB_TYPE_MULTIPLIER) {
        step.win = true;
        step.multiplier = orb->Multiplier;
    }
}

// Picks at random what an orb brings: coins, a multiplier or a lamp of a jackpot. The player wins a jackpot when all its lamps are lit, so
// it never gets more lamps than that.
Ptr<FalconDiscTransferSymbol> DealOrb(Spin& spin, Flight& flight, Cell cell) {
    const auto orb = Create<FalconDiscTransferSymbol>();
    orb->Col = cell.col;
    orb->Row = cell.row;
    orb->Index = spin.Main().IndexAt(cell);
    orb->SpinNumber = spin.IsInBaseGame() ? 0 : spin.round.spinsPlayed + 1;

    JsonValue wanted = spin.step.values.IsEmpty() ? JsonValue() : spin.step.values.TakeAt(0);
    Prizes::Cash cash = Prizes::DrawCash(spin, spin.machine.plan.cash, wanted);
    while (const int lamps = LampsFor(spin, cash.prize)) {
        if (++flight.dealt.Ensure(cash.prize) <= lamps) break;
        cash = Prizes::DrawCash(spin, spin.machine.plan.cash);
    }
    if (cash.prize.empty()) {
        orb->Type = ORB_TYPE_CREDIT;
        orb->Credit = cash.value;
    } else if (LampsFor(spin, cash.prize) > 0) {
        orb->Type = ORB_TYPE_JACKPOT;
        orb->Jackpot = cash.prize;
    } else {
        orb->Type = ORB_TYPE_MULTIPLIER;
        orb->Multiplier = cash.prize.back() - '0';
    }
    return orb;
}

void PlayNextOrb(Spin& spin, Flight& flight) {
    if (flight.orbs.IsEmpty()) return;
    const auto orb = flight.orbs.TakeLast();
    spin.Pay(orb->Credit);
    if (!orb->Jackpot.empty() && ++flight.lit.Ensure(orb->Jackpot) == LampsFor(spin, orb->Jackpot)) spin.step.jackpot = orb->Jackpot;
}

std::string LampsLit(const Flight& flight) {
    std::string text;
    for (const auto& [jackpot, count] : flight.lit) text += Format("{0}{1}~{2}", text.empty() ? "" : "&", jackpot, count);
    return text;
}

void SettleOrbs(Spin& spin) {
    Flight& flight = spin.Memory<Flight>();
    Step& step = spin.step;
    const bool isFree = spin.IsInFreeGame(), gathers = GathersOrbs(spin, flight);
    const auto isStuck = [&](Cell cell) {
        return gathers && flight.orbs.Any([=](const auto& orb) { return orb->Col == cell.col && orb->Row == cell.row; });
    };
    FalconDiscOrbs landed;
    for (const Cell cell : spin.Main().face.CellsOf(spin.Symbol(SunOrb)))
        if (!isStuck(cell)) landed.Add(DealOrb(spin, flight, cell));

    if (isFree && !gathers) {
        PlayNextOrb(spin, flight);
        step.extraFree = landed.Count();
    }
    const bool isTrigger = gathers && spin.IsLast(), startsAtOnce = !isFree && landed.Count() >= spin.Number("Orbs");
    // If enough orbs land in the base game, spins follow that pay them. Fewer orbs are forgotten, as a free game that scatters win begins
    // without orbs.
    if (!isFree && !startsAtOnce) flight = {};
    else flight.orbs.AddRange(landed);
    if (isTrigger) {
        step.extraFree = flight.orbs.Count();
        flight.orbs.Sort([](const auto& a, const auto& b) { return std::tie(a->Col, a->Row) < std::tie(b->Col, b->Row); });
    }
    flight.isFeature |= isTrigger || startsAtOnce;

    auto& record = spin.Record<FalconDiscSlotDataSTO>();
    if (isFree || step.free > 0) record.FreeGameMode = flight.isFeature ? FG_MODE_FEATURE : FG_MODE_FREE_SPINS;
    record.IsFeatureTrigger = isTrigger;
    record.TransferSymbols = gathers ? flight.orbs : landed;
    if (flight.isFeature) record.OrbsStack = flight.orbs;
    record.JackpotProgressStr = LampsLit(flight);
}

const MachineHooks hooks("FalconDisc", {.prepare = PrepareOrbs, .settle = SettleOrbs});

}

}
