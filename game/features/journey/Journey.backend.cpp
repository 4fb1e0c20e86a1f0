#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/players/ProfileHook.h"
#include "backend/slots/PlayTally.h"
#include "backend/slots/Spin.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/files/Digest.h"
#include "engine/core/values/Random.h"
#include "framework/core/economy/RewardRecords.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/journey/JourneyMaps.backend.h"
#include "game/features/scratchers/Scratchers.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr Schedule JourneySeasons{.length = TimeSpan::FromDays(14), .offset = TimeSpan::FromDays(1)};

// The player's map. The map ends with the season, or a day after he has finished it. If he has finished it and claims its rewards, the next
// map begins at once.
struct Travels {
    Ptr<JourneyLocation> Current() const {
        const Ptr<JourneyLocation> open = Data.CurrentMap->Locations.Find([](const auto& location) { return !location->IsComplete(); });
        return open ? open : Data.CurrentMap->Locations.Last();
    }

    PlayerJourneyData Data; // all except `CurrentLocation`, which is computed for each reply
    int MapsBegun = 0;      // in all seasons together
    int Stage = 0;          // how many maps he has finished in this season
    std::int64_t Bet = 0;   // the usual bet for which the map's tasks were made
    List<Ptr<JourneyLocationInfo>> Untold;

    FIELDS(Travels, void, Data, MapsBegun, Stage, Bet, Untold)
};

const FeatureSwitch journeySwitch("journey");

Travels& TravelsOf(const Call& call) { return *call.Player().Get<Travels>(); }

std::string SeasonIdAt(const Call& call) { return Format("Journey{0}", JourneySeasons.Latest(call.Now()).number); }

void BeginMap(Call& call, Travels& travels, const JourneyTitlesVO& title, int stage) {
    const Occurrence season = JourneySeasons.Latest(call.Now());
    JourneyMap map{.Id = Format("{0}{1}", title.Id, ++travels.MapsBegun),
                   .Title = title.Title,
                   .StartTimeStamp = season.start / 1000,
                   .EndTimeStamp = season.end / 1000};
    travels.Stage = stage;
    travels.Bet = UsualBet(call);
    travels.Data.SeasonId = SeasonIdAt(call);
    travels.Data.MapFinishRewards = DrawJourneyLocations(call, map, stage);
    travels.Data.CurrentMap = Create<JourneyMap>(map);
}

// Makes the map's tasks easier if the player now bets at most half as much as when they were made. Otherwise he might not finish his task
// before the season ends.
void FollowBetDown(Call& call) {
    constexpr std::int64_t LeastBet = 2500; // the easiest tasks are made for this bet
    const std::int64_t bet = std::max(UsualBet(call), LeastBet);
    if (bet > call.Player().Peek<Travels>().Bet / 2) return;
    Travels& travels = TravelsOf(call);
    LowerJourneyStakes(*travels.Data.CurrentMap, double(bet) / double(travels.Bet));
    travels.Bet = bet;
}

// Begins the next map. If the player hasn't claimed all rewards of the old one, he gets them as an inbox message.
void BeginNextMap(Call& call) {
    Travels& travels = TravelsOf(call);
    if (std::exchange(travels.Data.UnclaimedLocationCount, 0) > 0)
        PostLeftovers(call, "JourneyLeftovers", std::exchange(travels.Data.UnclaimedRewardList, {}));
    const bool isNewSeason = travels.Data.SeasonId != SeasonIdAt(call);
    const List<Ptr<JourneyTitlesVO>> titles = call.Config().Rows<JourneyTitlesVO>("JourneyTitles").Values();
    BeginMap(call, travels, *titles[travels.MapsBegun % titles.Count()], isNewSeason ? 0 : travels.Stage + travels.Current()->IsComplete());
}

Ptr<PlayerJourneyData> JourneyDataOf(Call& call) {
    const Travels& travels = TravelsOf(call);
    const auto data = Create<PlayerJourneyData>(travels.Data);
    data->CurrentLocation = travels.Current();
    return data;
}

void PutAside(Travels& travels, const List<Ptr<StorageItemSTO>>& rewards) {
    for (const Ptr<StorageItemSTO>& reward : rewards) AddReward(travels.Data.UnclaimedRewardList, *reward);
}

// Completes the current location. Returns null if the whole map is already finished.
Ptr<JourneyLocationInfo> CompleteLocation(Call& call, Travels& travels) {
    JourneyLocation& location = *travels.Current();
    if (location.IsComplete()) return nullptr;
    location.Progress = location.TriggerAmount;
    location.AchievementState = int(AchievementStateEnum::Completed);
    ++travels.Data.UnclaimedLocationCount;
    PutAside(travels, ParseRewards(location.Rewards));
    if (!location.MedalId.empty()) AddReward(travels.Data.UnclaimedRewardList, {location.MedalId, 1});

    const bool isFinal = travels.Current()->IsComplete();
    if (isFinal) {
        PutAside(travels, travels.Data.MapFinishRewards);
        travels.Data.CurrentMap->EndTimeStamp = std::min(travels.Data.CurrentMap->EndTimeStamp, (call.Now() + Dates::DayMs) / 1000);
    } else travels.Current()->AchievementState = int(AchievementStateEnum::InProgress);
    return Create<JourneyLocationInfo>(JourneyLocationInfo{location.Id, travels.Data.SeasonId, location.MapId, location.GameId,
                                                           location.MedalId, location.Index, isFinal});
}

void CountPlayForJourney(Call& call, const PlayTally& tally) {
    if (!call.Player().Has<Travels>()) return;
    Travels& travels = TravelsOf(call);
    JourneyLocation& location = *travels.Current();
    if (location.IsComplete() || !tally.IsAt(location.GameId)) return;
    location.ProgressDelta = tally.Count(location.TriggerSubtype, {location.TriggerTargetItemId});
    location.Progress = Saturate::Add(location.Progress, location.ProgressDelta);
    if (location.Progress >= location.TriggerAmount) travels.Untold.Add(CompleteLocation(call, travels));
}

// Tells the client that the player has completed a task of his journey, so that it shows a short message. If he has completed several, each
// reply tells of one.
void TellLocation(Call& call, OtherMembers& news) {
    if (!call.Player().Has<Travels>()) return;
    List<Ptr<JourneyLocationInfo>>& untold = TravelsOf(call).Untold;
    if (!untold.IsEmpty()) news.Add(JourneyBatchSlice{untold.TakeAt(0)});
}

bool AreJourneysOn(Call& call) { return !call.Config().Rows<JourneyTitlesVO>("JourneyTitles").IsEmpty() && !journeySwitch.IsOff(call); }

void AddJourneySlice(Call& call, FetchPlayerServiceResponse& payload) {
    if (AreJourneysOn(call)) payload.Slices.Add(JourneySlice{JourneyDataOf(call)});
}

void BeginNextMapIfDue(Call& call) {
    if (!AreJourneysOn(call)) return;
    const Ptr<JourneyMap>& map = call.Player().Peek<Travels>().Data.CurrentMap;
    if (!map || call.Now() / 1000 >= map->EndTimeStamp) BeginNextMap(call);
    FollowBetDown(call);
}

// Adds the journey's medals to a player's profile. A bot's medals are made up: the more the bot plays (`zeal`), the more it has.
void AddMedals(Call& call, LoadPlayerProfileServiceResponse& profile) {
    const std::optional<Bot> bot = Bots(call).Find(call.Player().Id());
    if (!bot && !call.Player().Has<Travels>()) return;
    double madeUp = bot ? bot->zeal * Random(Digest::Crc32(bot->id)).Range(8.0f, 24.0f) : 0;
    for (const std::string& id : Text::Split(call.Config().Setting("JourneyEconomyItemIds"), '&', Text::Empties::Drop)) {
        profile.PlayerMedals.Add(Create<StorageItemSTO>(StorageItemSTO{id, Account(call).Holds(id) + std::int64_t(madeUp)}));
        madeUp /= 2;
    }
}

PlayerJourneyDetailsResponse GetJourney(Call& call) {
    PlayerJourneyDetailsResponse reply;
    reply.PlayerJourneyData = JourneyDataOf(call);
    return reply;
}

// Pays the unclaimed rewards of the map `mapId`. If the player already has another map, the reply has no rewards but is no error, as those
// of the old map were claimed or are in the inbox.
JourneyRewardsClaimResponse ClaimJourney(Call& call, const std::string& mapId) {
    JourneyRewardsClaimResponse reply;
    if (PlayerJourneyData& data = TravelsOf(call).Data; data.CurrentMap->Id == mapId) {
        reply.RewardList = std::exchange(data.UnclaimedRewardList, {});
        data.UnclaimedLocationCount = 0;
        if (TravelsOf(call).Current()->IsComplete()) BeginNextMap(call);
    }
    reply.ScratcherList = GrantWithScratchers(call, reply.RewardList, ScratcherWinSourceEnum::Journey);
    reply.PlayerData = JourneyDataOf(call);
    return reply;
}

// Cheats for developers. Locations that they complete pay their rewards, but only `FinishLocation` also shows the player a toast.

BaseServiceResponse SetCurrentMap(Call& call, const std::string&, const std::string& titleId, int bucket) {
    BeginMap(call, TravelsOf(call), call.Config().Row<JourneyTitlesVO>("JourneyTitles", titleId), bucket);
    return {};
}

BaseServiceResponse ExpireMap(Call& call, const std::string&, int minutes) {
    JourneyMap& map = *TravelsOf(call).Data.CurrentMap;
    map.EndTimeStamp = call.Now() / 1000 + std::int64_t(minutes) * 60;
    for (const Ptr<JourneyLocation>& location : map.Locations) location->EndTimeStamp = map.EndTimeStamp;
    return {};
}

BaseServiceResponse FinishLocation(Call& call) {
    Travels& travels = TravelsOf(call);
    if (const Ptr<JourneyLocationInfo> completed = CompleteLocation(call, travels)) travels.Untold.Add(completed);
    return {};
}

BaseServiceResponse FinishLocationsUpTo(Call& call, const std::string&, int index) {
    Travels& travels = TravelsOf(call);
    while (travels.Current()->Index <= index && CompleteLocation(call, travels)) continue;
    return {};
}

BaseServiceResponse FinishMap(Call& call) { return FinishLocationsUpTo(call, {}, INT32_MAX); }

BaseServiceResponse ResetJourney(Call& call) {
    TravelsOf(call) = {};
    BeginNextMap(call);
    return {};
}

std::string RunJourneyCommand(Call& call, const DevCommand::Words& words) {
    if (journeySwitch.TryTurn(call, words[0])) return "ok";
    if (words[0] == "step") FinishLocation(call);
    else if (words[0] == "upto") FinishLocationsUpTo(call, {}, std::stoi(words[1]));
    else if (words[0] == "end") ExpireMap(call, {}, std::stoi(words[1]));
    else Throw("That is nothing to do to a journey");
    return "ok";
}

const ServiceMethod journeyMethods[] = {{"journeyService/getPlayerData", GetJourney},
                                        {"journeyService/claimRewards", ClaimJourney, RunsOnce},
                                        {"JourneyCheatService/setCurrentMap", SetCurrentMap},
                                        {"JourneyCheatService/expireMap", ExpireMap},
                                        {"JourneyCheatService/finishCurrentLocation", FinishLocation},
                                        {"JourneyCheatService/finishCurrentMap", FinishMap},
                                        {"JourneyCheatService/finishLocationUpto", FinishLocationsUpTo},
                                        {"JourneyCheatService/resetPlayerState", ResetJourney}};
const PlayHook journeyProgress(CountPlayForJourney);
const PlayerPayloadHook journeySlice(AddJourneySlice);
const DueHook journeyMaps(BeginNextMapIfDue);
const NewsHook journeyNews(TellLocation);
const ProfileHook journeyMedals(AddMedals);
const DevCommand journeyCommand("journey step | upto <index> | end <in minutes> | on | off", RunJourneyCommand);

}

}
