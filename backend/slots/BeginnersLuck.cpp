#include "backend/slots/BeginnersLuck.h"

#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Server {

namespace {

using Corvane::LobbyTypeEnum;

// A player is a newcomer until he has made so many spins of any kind.
constexpr int SpinsOfANewcomer = 300;
// The wins that a newcomer is sure to get, and the number of the paid spin that brings each.
constexpr std::pair<int, const char*> Wins[] = {{1, "niceWin"}, {20, "bigWin"}, {40, "megaWin"}};
constexpr int FirstMachines = 3, SpinsToFirstFeature = 8;

struct Beginning {
    int Spins = 0;
    std::int64_t Staked = 0;                     // the sum of his bets in all these `Spins`
    Dictionary<std::string, int> SpinsToFeature; // for each of his first machines, in how many spins it is sure to start its feature

    FIELDS(Beginning, void, Spins, Staked, SpinsToFeature)
};

const FeatureSwitch luckSwitch("luck");

// The outcome that starts the machine's most frequent feature, or a big win for the few classic machines without a feature.
std::string FeatureOf(const Machine& machine) {
    const Outcome* usual = nullptr;
    for (const Outcome& outcome : machine.plan.outcomes) {
        const bool isFeature =
            outcome.in.empty() && outcome.sideBet == 0 && outcome.steps.Any([](const Step& step) { return step.StartsFeature(); });
        if (isFeature && outcome.weight > (usual ? usual->weight : 0)) usual = &outcome;
    }
    return usual ? usual->name : "bigWin";
}

bool IsNewcomer(Call& call) { return Account(call).Stats().TotalSpinCount <= SpinsOfANewcomer; }

void CountFirstSpins(Call& call, const Spin& spin, JsonValue&) {
    if (spin.cost <= 0 || spin.record.LobbyType != NameOf(LobbyTypeEnum::Lobby) || !IsNewcomer(call)) return;
    const Ptr<Beginning> beginning = call.Player().Get<Beginning>();
    ++beginning->Spins;
    beginning->Staked = Saturate::Add(beginning->Staked, spin.cost);
    const std::string& title = spin.machine.plan.title;
    const int* left = beginning->SpinsToFeature.Find(title);
    if (!left && beginning->SpinsToFeature.Count() == FirstMachines) return;
    beginning->SpinsToFeature.Set(title, spin.step.StartsFeature() ? 0 : (left ? *left : SpinsToFirstFeature) - 1);
}

const SpinHook firstSpins({.answer = CountFirstSpins});
const DevCommand luckCommand("luck <on|off>", SwitchFeature<luckSwitch>);

}

void LendBeginnersLuck(Call& call, const Machine& machine, SlotSession& session, std::int64_t bet) {
    const bool isFree = session.asked.IsEmpty() && session.scripts.IsEmpty() && !session.round;
    if (!isFree || session.lobbyType != NameOf(LobbyTypeEnum::Lobby) || !IsNewcomer(call)) return;
    if (luckSwitch.IsOff(call)) return;

    const Beginning& beginning = call.Player().Peek<Beginning>();
    const bool isUsual = beginning.Spins == 0 || bet / 2 <= beginning.Staked / beginning.Spins;
    const int* left = beginning.SpinsToFeature.Find(machine.plan.title);
    if (left && *left == 1 && isUsual) session.asked.Add(FeatureOf(machine));
    for (const auto& [spin, win] : Wins)
        if (beginning.Spins + 1 == spin) session.asked.Add(isUsual ? win : "win");
}

}
