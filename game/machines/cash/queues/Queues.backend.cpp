#include "game/machines/cash/queues/Queues.backend.h"

#include "engine/core/Json.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::PrizeQueues {

namespace {

using Corvane::Backend::FirstQueue;
using Corvane::Backend::Queues;

constexpr int Length = 4;
constexpr const char *Credit = "Credit", *FreeGame = "FreeGame";

const JsonValue& PrizeOf(const Spin& spin, const QueueWords& words, int index) {
    for (const auto& [id, row] : spin.machine.plan.tables[words.table].Members())
        if (row["Index"] == index) return row;
    Throw(Format("{0} has no prize {1}", words.table, index));
}

bool IsJackpot(const JsonValue& prize) { return prize["PrizeType"] != Credit && prize["PrizeType"] != FreeGame; }

// An outcome may name the type of the prizes that join the queues.
int DrawPrize(const Spin& spin, const QueueWords& words, int queue, bool mayBeJackpot) {
    const std::string weight = Format("Reel{0}{1}Weight", queue, spin.mode.name.empty() ? "BG" : "FG");
    const JsonValue& wanted = std::as_const(spin.step.own)["prizes"];
    double sum = 0;
    int drawn = 0;
    for (const auto& [id, row] : spin.machine.plan.tables[words.table].Members()) {
        if (!wanted.IsNull() ? row["PrizeType"] != wanted : !mayBeJackpot && IsJackpot(row)) continue;
        const double chance = wanted.IsNull() ? row[weight].AsDouble() : 1;
        if (chance > 0 && spin.random.Chance(chance / (sum += chance))) drawn = row["Index"].AsInt();
    }
    return drawn;
}

// Prizes that join together reach the front together, and a spin can tell of one jackpot only.
void Join(Spin& spin, const QueueWords& words, JsonValue& queues) {
    bool mayBeJackpot = true;
    for (int i = 0; i < Queues; ++i) {
        const int prize = DrawPrize(spin, words, FirstQueue + i, mayBeJackpot);
        mayBeJackpot &= !IsJackpot(PrizeOf(spin, words, prize));
        queues.Items()[i].Add(prize);
    }
}

JsonValue& QueuesOf(Spin& spin, const QueueWords& words) {
    JsonValue& queues = spin.State().Ensure("Queues");
    if (!queues.IsNull()) return queues;
    queues = JsonValue::Array();
    for (int i = 0; i < Queues; ++i) queues.Add(JsonValue::Array());
    for (int place = 0; place < Length; ++place) Join(spin, words, queues);
    return queues;
}

}

void Prepare(Spin& spin, const QueueWords& words) {
    auto& see = spin.step.see;
    if (!see.Contains(words.caller) && !see.Contains(words.holder)) see.Set(spin.random.Chance(0.5) ? words.caller : words.holder, 0);
}

void Award(Spin& spin, const QueueWords& words, int queue) {
    const JsonValue& prize = PrizeOf(spin, words, QueuesOf(spin, words)[queue - FirstQueue][0].AsInt());
    const std::int64_t value = prize[Format("Reel{0}Value", queue)].AsInt64();
    if (prize["PrizeType"] == Credit) spin.Pay(Saturate::Multiply(value, spin.round.multiplier));
    else if (IsJackpot(prize)) spin.WinJackpot(prize["PrizeType"].AsText());
    else (spin.mode.name.empty() ? spin.step.free : spin.step.extraFree) += int(value);
}

void Settle(Spin& spin, const QueueWords& words) {
    if (spin.kind == Spin::Kind::Purchase) return;
    const Face& face = spin.Main().face;
    std::string won;
    for (int queue = FirstQueue; face.Count(spin.Symbol(words.caller)) > 0 && queue < FirstQueue + Queues; ++queue) {
        const int col = queue - 1;
        if (!face.CellsOf(spin.Symbol(words.holder)).Any([&](Cell cell) { return cell.col == col; })) continue;
        Award(spin, words, queue);
        won += Format("{0},", col);
    }
    spin.fields.Set(words.won, won);
    spin.fields.Set("FGTriggered", spin.mode.name.empty() && spin.step.free > 0);

    JsonValue& queues = QueuesOf(spin, words);
    for (JsonValue& queue : queues.Items()) queue.Items().TakeAt(0);
    Join(spin, words, queues);
}

void Describe(Spin& spin, const QueueWords& words) {
    const JsonValue& queues = QueuesOf(spin, words);
    for (int i = 0; i < Queues; ++i) spin.fields.Set(Format(words.map, FirstQueue + i), queues[i]);
}

}
