#include "game/machines/cash/queues/Queues.backend.h"

#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::PrizeQueues {

namespace {

using Corvane::PrizeQueueMaps;
using Corvane::QueuePrizeEnum;
using Corvane::QueuePrizeVO;
using Corvane::Backend::FirstQueue;
constexpr int NumberOfQueues = Corvane::Backend::Queues;

constexpr int Length = 4;

// The prizes that wait in the queues above the reels. This is stored once for each bet, and once for each free game.
struct Waiting {
    PrizeQueueMaps Queues;

    FIELDS(Waiting, void, Queues)
};

struct Wish {
    std::string prizes; // if this isn't empty, only prizes of this type join the queues

    FIELDS(Wish, void, prizes)
};

const QueuePrizeVO& PrizeOf(const Spin& spin, int index) {
    for (const auto& [id, prize] : spin.Rows<QueuePrizeVO>())
        if (prize->Index == index) return *prize;
    Throw(Format("{0} has no prize {1}", spin.machine.plan.title, index));
}

bool IsJackpot(const QueuePrizeVO& prize) {
    return prize.PrizeTypeEnum() != QueuePrizeEnum::Credit && prize.PrizeTypeEnum() != QueuePrizeEnum::FreeGame;
}

const QueuePrizeVO& DrawPrize(const Spin& spin, int queue, bool mayBeJackpot) {
    const std::string wanted = spin.Own<Wish>().prizes;
    return *spin.Draw<QueuePrizeVO>([&](const QueuePrizeVO& prize) {
        if (!wanted.empty()) return int(prize.PrizeType == wanted);
        return mayBeJackpot || !IsJackpot(prize) ? prize.Weight(queue, spin.IsInBaseGame()) : 0;
    });
}

// Adds a random prize to the end of each queue, but not more than one jackpot. Prizes that are added together also reach the front
// together, and a record can name only one jackpot.
void Join(const Spin& spin, PrizeQueueMaps& queues) {
    bool mayBeJackpot = true;
    for (int i = 0; i < NumberOfQueues; ++i) {
        const QueuePrizeVO& prize = DrawPrize(spin, FirstQueue + i, mayBeJackpot);
        mayBeJackpot &= !IsJackpot(prize);
        queues[i].Add(prize.Index);
    }
}

// The queues from which the player wins prizes. Each bet and each free game has its own. If all bets shared them, he could bet little until
// great prizes are at the front, and then much.
PrizeQueueMaps& QueuesOf(Spin& spin, bool isForFreeGame) {
    PrizeQueueMaps& queues = isForFreeGame ? spin.Memory<Waiting>().Queues : spin.State<Waiting>().Queues;
    if (!queues.IsEmpty()) return queues;
    if (!isForFreeGame) return queues = Corvane::ReadQueues(spin.Setting("StartQueues"));
    queues.Resize(NumberOfQueues);
    for (int place = 0; place < Length; ++place) Join(spin, queues);
    return queues;
}

}

void Prepare(Spin& spin, const QueueSlotDataSTO& record) {
    const auto [caller, holder] = record.Words();
    auto& see = spin.step.see;
    if (!see.Contains(caller) && !see.Contains(holder)) see.Set(spin.random.Chance(0.5) ? caller : holder, 0);
}

void Award(Spin& spin, int queue) {
    const QueuePrizeVO& prize = PrizeOf(spin, QueuesOf(spin, spin.IsInFreeGame())[queue - FirstQueue].First());
    const std::int64_t value = prize.Value(queue);
    if (prize.PrizeTypeEnum() == QueuePrizeEnum::Credit) spin.Pay(Saturate::Multiply(value, spin.round.multiplier));
    else if (IsJackpot(prize)) spin.WinJackpot(prize.PrizeType);
    else (spin.IsInBaseGame() ? spin.step.free : spin.step.extraFree) += int(value);
}

void Settle(Spin& spin, QueueSlotDataSTO& record) {
    if (spin.kind == Spin::Kind::Purchase) return;
    const auto [caller, holder] = record.Words();
    const Face& face = spin.Main().face;
    std::string won;
    for (int queue = FirstQueue; face.Count(spin.Symbol(caller)) > 0 && queue < FirstQueue + NumberOfQueues; ++queue) {
        const int col = queue - 1;
        if (!face.CellsOf(spin.Symbol(holder)).Any([&](Cell cell) { return cell.col == col; })) continue;
        Award(spin, queue);
        won += Format("{0},", col);
    }
    record.SetWonQueues(won);
    record.FGTriggered = spin.IsInBaseGame() && spin.step.free > 0;

    PrizeQueueMaps& queues = QueuesOf(spin, spin.IsInFreeGame());
    for (List<int>& queue : queues) queue.RemoveAt(0);
    Join(spin, queues);
}

void Describe(Spin& spin, QueueSlotDataSTO& record) { record.SetMaps(QueuesOf(spin, !spin.round.mode.empty())); }

}
