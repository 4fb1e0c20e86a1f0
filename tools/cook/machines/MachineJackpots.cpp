// Turns a machine's jackpots into pools. The highest is shared by all players; the others are each player's own.
#include "engine/core/text/Text.h"
#include "game/casino/config/SlotsEnum.h"
#include "tools/cook/machines/MachineRows.h"

namespace Com::Velquor::Cook {

namespace {

constexpr double JackpotShareOfBet = 0.005;
// What a jackpot that all players share is worth after a win, how much it usually grows until the next one, and what it is worth at most.
// All three are fractions of the jackpot that the machine's file gives for the lowest bet. They are small because the shared jackpot is the
// same for every bet: if it were larger, the lowest bet would win more than it costs.
constexpr double SharedPoolStart = 0.05, SharedPoolGrowth = 0.18, SharedPoolMost = 0.5;
// If another player wins a jackpot, that is announced only if it is worth at least this many bets, since lower ones are won every minute.
constexpr double LeastBetsAnnounced = 1000;
// The tag of the pools that belong to one player alone. A pool that all players share has the machine's title as its tag.
constexpr const char* OwnPoolsTag = "Own";

JsonValue JackpotKeysOf(const JsonValue& jackpot) { return jackpot.IsObject() ? jackpot : JsonValue::Object({{"times", jackpot}}); }

}

void CookJackpots(const MachineRows& rows, Server::MachinePlan& plan) {
    const MachineFile& machine = rows.machine;
    List<JsonValue::Member> jackpots = machine.json["jackpots"].Members();
    const auto timesOf = [](const JsonValue::Member& jackpot) { return JackpotKeysOf(jackpot.value)["times"].AsDouble(); };
    jackpots.Sort([&](const auto& a, const auto& b) { return timesOf(a) < timesOf(b); });

    for (const JsonValue::Member& jackpot : jackpots) {
        const std::string& type = jackpot.key;
        if (!NamesOf(Corvane::JackpotTypeEnum()).Find(type)) jackpot.value.Fail(Format("\"{0}\" is no JackpotTypeEnum", type));
        JsonValue changes = JackpotKeysOf(jackpot.value);
        const Server::JackpotPlan made{changes.Contains("id") ? changes["id"].AsText() : machine.title + type,
                                       std::llround(timesOf(jackpot) * machine.json["minBet"].AsDouble())};
        const bool isFixed = changes["fixed"] == true, isShared = !isFixed && &jackpot == &jackpots.Last();
        rows.kitchen.AddText(machine.source, 1, made.id + "Title",
                             changes.Contains("name") ? changes["name"].AsText() : Text::ToUpper(type));
        for (const char* key : {"times", "fixed", "name", "id", "for"}) changes.Remove(key);

        JsonValue row = JsonValue::Object({{"PoolId", machine.title},
                                           {"PoolTag", isShared ? machine.title : OwnPoolsTag},
                                           {"BaseSlotConfigId", machine.title},
                                           {"Title", made.id + "Title"},
                                           {"DisplayOrder", plan.jackpots.Count()},
                                           {"JackpotType", type},
                                           {"ProgressiveType", isShared ? "Global" : "Player"},
                                           {"PoolSeed", made.seed},
                                           {"Increment", isFixed ? 0 : JackpotShareOfBet / jackpots.Count()},
                                           {"IsDynamicSeed", true},
                                           {"ShouldAward", true},
                                           {"SendNotification", isShared && timesOf(jackpot) >= LeastBetsAnnounced}});
        if (const double lowest = double(made.seed * plan.multipliers.First()); isShared) {
            row.Set("LowerLimit", std::int64_t(lowest * SharedPoolStart));
            row.Set("UpperLimit", std::int64_t(lowest * SharedPoolMost));
            row.Set("Probability", std::int64_t(lowest * SharedPoolGrowth / row["Increment"].AsDouble()));
            rows.Add("SlotsProgressivesTags", machine.title, JsonValue::Object({}));
        }
        rows.Add("SlotsProgressivesData", made.id, row, changes);
        plan.jackpots.Set(type, made);
    }
}

}
