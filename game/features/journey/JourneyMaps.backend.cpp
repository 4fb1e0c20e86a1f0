#include "game/features/journey/JourneyMaps.backend.h"

#include "backend/slots/PlayTally.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/values/Random.h"
#include "framework/core/economy/RewardRecords.h"
#include "game/lobby/games/LobbyGames.backend.h"

#include <cmath>

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr const char* Difficulties[] = {"Easy", "Easy", "Medium", "Easy", "Hard", "Easy", "Medium", "Medium", "Medium", "Hard"};
constexpr int HalfwayIndex = 4, HardestStage = 4;

// Rounds to three significant digits, which are easy to read.
std::int64_t Rounded(double amount) {
    const double unit = std::pow(10, std::max(0.0, std::floor(std::log10(std::max(amount, 1.0))) - 2));
    return std::llround(amount / unit) * std::llround(unit);
}

class MapMaker {
public:
    MapMaker(Call& call, const JourneyMap& map, int stage)
        : config(call.Config()), map(map), stage(std::clamp(stage, 0, HardestStage)), usualBet(UsualBet(call)), games(OpenGames(call)),
          random(std::hash<std::string>()(call.Player().Id() + map.Id)) {}

    // Picks a random task for the next location. No task comes again before all others have come.
    Ptr<JourneyLocation> Location(int index) {
        const JourneyVariablesVO& variables = VariablesOf(Difficulties[index]);
        for (int round = 0; round < 2; ++round) {
            for (int i = 0; i < requirements.Count(); ++i)
                if (const Ptr<JourneyLocation> location = Task(*requirements[i], variables)) {
                    requirements.RemoveAt(i);
                    return Placed(location, index, variables);
                }
            requirements = config.Rows<JourneyRequirementsVO>("JourneyRequirements").Values();
            random.Shuffle(requirements);
        }
        Throw("No row of JourneyRequirements suits this player");
    }

    List<Ptr<StorageItemSTO>> Rewards(const JourneyVariablesVO& variables) const {
        const List<Ptr<StorageItemSTO>> rewards = ParseRewards(variables.Rewards);
        for (const Ptr<StorageItemSTO>& reward : rewards)
            if (reward->StorageItemId == config.Setting("RegularCurrencyId"))
                reward->AmountToStore = Grown(Rounded(double(reward->AmountToStore) * TimesPrizes(TimesBet(variables))));
        return rewards;
    }

    const JourneyVariablesVO& VariablesOf(std::string_view difficulty) {
        return *random.Pick(config.Rows<JourneyVariablesVO>("JourneyVariables").Values().Where([&](const auto& row) {
            return row->Difficulty == difficulty;
        }));
    }

private:
    // `amount` for this stage of the journey. Each later stage adds half of the first stage's amount.
    std::int64_t Grown(std::int64_t amount) const { return amount * (2 + stage) / 2; }

    // The player's usual bet, divided by the bet for which `variables` was written, but at least 1. Prizes grow with this, and so do the
    // coins that tasks ask for.
    double TimesBet(const JourneyVariablesVO& variables) const {
        return variables.BetLevel > 0 ? std::max(1.0, double(usualBet) / double(variables.BetLevel)) : 1;
    }

    // The factor for prizes. At the lowest bets, the prizes are worth more than the player loses at the machines. This must not be so at
    // high bets, so the factor grows more slowly than his bet.
    static double TimesPrizes(double timesBet) {
        constexpr double Large = 40;
        return std::pow(std::min(timesBet, Large), 0.25) * std::sqrt(std::max(timesBet / Large, 1.0));
    }

    // The amount that a task asks for. A player with higher bets gets larger prizes, but his tasks also need more spins. Only on a season's
    // first map, they need the same number from everybody.
    std::int64_t AmountOf(const std::string& name, const JourneyVariablesVO& variables) const {
        const double timesBet = TimesBet(variables), longer = stage > 0 ? std::pow(timesBet, 1 / 6.0) : 1;
        const std::int64_t spins = std::llround(double(variables.SpinCount) * longer);
        if (name == "SpinCount") return spins;
        if (name == "WinCount") return (spins + 2) / 3;
        if (name == "BetAmount") return Rounded(double(spins * variables.BetLevel) * timesBet);
        if (name == "CoinWinAmount") return Rounded(double(variables.CoinWinAmount) * longer * timesBet);
        if (name == "SymbolCount") return std::llround(double(variables.SymbolCount) * longer);
        if (name == "FeatureCount") return variables.FeatureCount;
        Throw(Format("A journey has no amount {0}", name));
    }

    // A random row of the table, for a machine that this player can open. Null if there is none.
    template <class Row> Ptr<Row> RowOfOpenGame(const char* table) {
        const auto rows = config.Rows<Row>(table).Values().Where([&](const Ptr<Row>& row) { return games.Contains(row->CasinoGame); });
        return rows.IsEmpty() ? nullptr : random.Pick(rows);
    }

    // Makes a location with the task that `requirement` describes. Null if the player can't do it, for example because he can open no
    // machine for it.
    Ptr<JourneyLocation> Task(const JourneyRequirementsVO& requirement, const JourneyVariablesVO& variables) {
        JourneyLocation task{.Description = requirement.Requirement,
                             .TriggerType = requirement.TriggerType,
                             .TriggerSubtype = requirement.TriggerSubtype,
                             .TriggerAmount = Grown(AmountOf(requirement.TriggerAmount, variables)),
                             .MinAppVersion = requirement.MinAppVersion};
        const auto fill = [&](const char* gap, const std::string& words) {
            task.Description = Text::Replace(task.Description, gap, words);
        };
        const std::string& target = requirement.TriggerTargetItemId;
        if (target == "Game" && !games.IsEmpty()) task.GameId = random.Pick(games);
        if (const auto row = target == "Symbol" ? RowOfOpenGame<JourneyGameSymbolsVO>("JourneyGameSymbols") : nullptr) {
            task.GameId = row->CasinoGame;
            task.TriggerTargetItemId = random.Pick(Text::Split(row->Symbols, '&'));
            fill("[symbol]", "{" + task.TriggerTargetItemId + ":SlotSymbolId}");
        }
        if (const auto row = target == "Feature" ? RowOfOpenGame<JourneyGameFeaturesVO>("JourneyGameFeatures") : nullptr) {
            task.GameId = row->CasinoGame;
            task.TriggerSubtype = row->GameSpecificFeature;
            fill("[feature]", row->Description);
        }
        fill("[game]", "{" + task.GameId + ":CasinoGameName}");
        fill("[amount]", FormatCount(task.TriggerAmount));
        return task.TriggerAmount > 0 && (target == "ANY" || !task.GameId.empty()) ? Create<JourneyLocation>(task) : nullptr;
    }

    Ptr<JourneyLocation> Placed(Ptr<JourneyLocation> location, int index, const JourneyVariablesVO& variables) const {
        location->Id = Format("{0}-{1}", map.Id, index);
        location->MapId = map.Id;
        location->Index = index;
        location->AchievementState = int(index == 0 ? AchievementStateEnum::InProgress : AchievementStateEnum::NotStarted);
        location->StartTimeStamp = map.StartTimeStamp;
        location->EndTimeStamp = map.EndTimeStamp;
        location->Rewards = Text::Join(
            Rewards(variables).Select([](const auto& reward) { return Format("{0}~{1}", reward->StorageItemId, reward->AmountToStore); }),
            "&");
        const List<std::string> medals = Text::Split(config.Setting("JourneyEconomyItemIds"), '&');
        if (index == HalfwayIndex) location->MedalId = medals.At(0);
        if (index == std::ssize(Difficulties) - 1) location->MedalId = medals.At(std::min(stage + 1, medals.Count() - 1));
        return location;
    }

    GameConfig& config;
    const JourneyMap& map;
    const int stage;
    const std::int64_t usualBet;
    const List<std::string> games;
    Random random;
    List<Ptr<JourneyRequirementsVO>> requirements; // the rows that aren't used for a task yet
};

}

List<Ptr<StorageItemSTO>> DrawJourneyLocations(Call& call, JourneyMap& map, int stage) {
    MapMaker maker(call, map, stage);
    for (int index = 0; index < std::ssize(Difficulties); ++index) map.Locations.Add(maker.Location(index));
    return maker.Rewards(maker.VariablesOf("MapFinish"));
}

void LowerJourneyStakes(JourneyMap& map, double share) {
    for (const Ptr<JourneyLocation>& location : map.Locations) {
        const bool isForCoins = location->TriggerSubtype == NameOf(PlayGoal::Bet) || location->TriggerSubtype == NameOf(PlayGoal::CoinsWon);
        if (!isForCoins || location->IsComplete()) continue;
        const std::int64_t before = std::exchange(location->TriggerAmount, Rounded(double(location->TriggerAmount) * share));
        location->Description = Text::Replace(location->Description, FormatCount(before), FormatCount(location->TriggerAmount));
        location->Progress = std::int64_t(double(location->Progress) * share);
    }
}

}
