#pragma once
#include "framework/achievements/AchievementStateEnum.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/time/TimeWindow.h"
#include "game/CasinoGamesEnum.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The tables from which the backend makes the maps of the journey and the tasks on them; journey.rows.jsonc explains them. The client
// doesn't use them.

struct JourneyRequirementsVO : BaseValueObject {
    std::string Requirement, MinAppVersion, TriggerType, TriggerSubtype, TriggerTargetItemId, TriggerAmount;

    FIELDS(JourneyRequirementsVO, BaseValueObject, Requirement, MinAppVersion, TriggerType, TriggerSubtype, TriggerTargetItemId,
           TriggerAmount)
};

struct JourneyGameSymbolsVO : BaseValueObject {
    std::string CasinoGame, Symbols;

    FIELDS(JourneyGameSymbolsVO, BaseValueObject, CasinoGame, Symbols)
};

struct JourneyTitlesVO : BaseValueObject {
    std::string Title;

    FIELDS(JourneyTitlesVO, BaseValueObject, Title)
};

struct JourneyGameFeaturesVO : BaseValueObject {
    std::string CasinoGame, GameSpecificFeature, MinAppVersion, Description;

    FIELDS(JourneyGameFeaturesVO, BaseValueObject, CasinoGame, GameSpecificFeature, MinAppVersion, Description)
};

struct JourneyVariablesVO : BaseValueObject {
    std::string Difficulty;
    std::int64_t SpinCount = 0, FeatureCount = 0, SymbolCount = 0, BetLevel = 0, CoinWinAmount = 0;
    std::string Rewards;

    FIELDS(JourneyVariablesVO, BaseValueObject, Difficulty, SpinCount, FeatureCount, SymbolCount, BetLevel, CoinWinAmount, Rewards)
};

// A location on the journey's map. When the player has done its task, he can claim its rewards, and moves on to the next location.
struct JourneyLocation {
    TimeWindow Time() const { return TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp); }
    bool IsComplete() const { return AchievementState == int(AchievementStateEnum::Completed); }
    bool InProgress() const { return AchievementState == int(AchievementStateEnum::InProgress); }
    CasinoGamesEnum GamesEnum() const;
    // The description, in which each "{key:type}" is replaced by the name of a machine or symbol. The text is made only once.
    const std::string& FormattedDescription() const;
    // The location's own rewards. `JourneyManager::RewardsList` adds those for finishing the map.
    List<Ptr<StorageItemSTO>> OwnRewards() const;

    std::string Id, MapId, Description, TriggerType, TriggerSubtype, TriggerTargetItemId;
    std::int64_t TriggerAmount = 0;
    std::string GameId;  // empty if any machine will do
    std::string Rewards; // such as "Coins~5000&Gems~2"
    std::string MinAppVersion;
    int Index = 0, AchievementState = 0;
    std::int64_t Progress = 0, ProgressDelta = 0;
    std::string ProgressData;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0;
    std::string MedalId;

    mutable std::string formattedDescription;

    FIELDS(JourneyLocation, void, Id, MapId, Description, TriggerType, TriggerSubtype, TriggerTargetItemId, TriggerAmount, GameId, Rewards,
           MinAppVersion, Index, AchievementState, Progress, ProgressDelta, ProgressData, StartTimeStamp, EndTimeStamp, MedalId)
};

struct JourneyMap {
    TimeWindow Time() const { return TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp); }

    std::string Id;
    std::string Title; // the text itself, no id of a text
    List<Ptr<JourneyLocation>> Locations;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0;

    FIELDS(JourneyMap, void, Id, Title, Locations, StartTimeStamp, EndTimeStamp)
};

struct PlayerJourneyData {
    std::string SeasonId;
    Ptr<JourneyMap> CurrentMap;
    Ptr<JourneyLocation> CurrentLocation;
    List<Ptr<StorageItemSTO>> UnclaimedRewardList;
    int UnclaimedLocationCount = 0;
    List<Ptr<StorageItemSTO>> MapFinishRewards;

    FIELDS(PlayerJourneyData, void, SeasonId, CurrentMap, CurrentLocation, UnclaimedRewardList, UnclaimedLocationCount, MapFinishRewards)
};

// A location that the player has completed. An empty `Id` means that there is none.
struct JourneyLocationInfo {
    std::string Id, SeasonId, MapId, GameId, MedalId;
    int Index = 0;
    bool IsFinal = false;

    FIELDS(JourneyLocationInfo, void, Id, SeasonId, MapId, GameId, MedalId, Index, IsFinal)
};

struct PlayerJourneyDetailsResponse : BaseServiceResponse {
    Ptr<Backend::PlayerJourneyData> PlayerJourneyData;

    FIELDS(PlayerJourneyDetailsResponse, BaseServiceResponse, PlayerJourneyData)
};

struct JourneyRewardsClaimResponse : BaseServiceResponse {
    Ptr<PlayerJourneyData> PlayerData;
    List<Ptr<StorageItemSTO>> RewardList;
    List<Ptr<ScratcherTO>> ScratcherList;

    FIELDS(JourneyRewardsClaimResponse, BaseServiceResponse, PlayerData, RewardList, ScratcherList)
};

// The player's journey over a map, on which each location has a task. The client fetches it at its start and after each visit to a machine.
struct JourneySlice {
    Ptr<Backend::PlayerJourneyData> PlayerJourneyData;
    bool IsSeasonMapEnabledAndActive = false;

    FIELDS(JourneySlice, void, PlayerJourneyData, IsSeasonMapEnabledAndActive)
};

// Comes with the reply to a batch of requests when the player has completed a location on the journey's map.
struct JourneyBatchSlice {
    Ptr<JourneyLocationInfo> CompletedJourneyLocationInfo;

    FIELDS(JourneyBatchSlice, void, CompletedJourneyLocationInfo)
};

}
