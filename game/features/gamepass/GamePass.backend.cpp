#include "backend/DueHook.h"
#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/gamepass/GamePassSheetRecords.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/scratchers/Scratchers.backend.h"
#include "game/features/store/Store.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr Schedule PassSeasons{.length = TimeSpan::FromDays(28)};
// The row of `GamePassRewardConversion` that is active in a season's last week. The pass then pays coins instead of gold scratch cards.
constexpr const char* LastWeeksConversion = "GoldToCoins";
constexpr std::int64_t LastWeekSeconds = 7 * 24 * 3600;
// The coins that the player gets if he buys a level above the last one, or a premium pass that he already has.
constexpr std::int64_t CoinsPerSpareLevel = 500'000, CoinsForSparePremium = 10'000'000;

struct SeasonPass {
    GamePassConfigTO Season;
    PlayerGamePassTO Record;
    // for each row of `GamePassExp`, how much the player has done since that row last gave him points
    Dictionary<std::string, std::int64_t> Counted;

    FIELDS(SeasonPass, void, Season, Record, Counted)
};

const FeatureSwitch passSwitch("pass");

SeasonPass& PassOf(Call& call) { return *call.Player().Get<SeasonPass>(); }
// The player's previous season, for a purchase that he ordered during it and that is paid for later.
SeasonPass& FormerPassOf(Call& call) { return *call.Player().Get<SeasonPass>("Former"); }

GamePassSheet SheetOf(Call& call) {
    const Account account(call);
    const Ptr<VIPTierVO> tier = account.VipStatus()->VIPTierVO;
    return {.record = PassOf(call).Record,
            .levels = call.Config().Rows<GamePassLevelsVO>("GamePassLevels").Values(),
            .conversions = call.Config().Rows<GamePassRCVO>("GamePassRewardConversion").Values(),
            .coinsId = call.Config().Setting("RegularCurrencyId"),
            .gemsId = call.Config().Setting("PremiumCurrencyId"),
            .gemRoom = (tier ? tier->GemCap : 0) - account.Stats().PremiumCurrency};
}

Ptr<GamePassLevelsVO> NextPassLevel(Call& call) {
    const GamePassSheet sheet{.record = {.Level = PassOf(call).Record.Level},
                              .levels = call.Config().Rows<GamePassLevelsVO>("GamePassLevels").Values()};
    return sheet.NextLevelVO();
}

bool GainPassLevel(Call& call) {
    const Ptr<GamePassLevelsVO> next = NextPassLevel(call);
    if (!next) return false;
    PlayerGamePassTO& record = PassOf(call).Record;
    record.Level = next->Level;
    record.UnlockedTiers->Add(next->Id);
    return true;
}

void GainPassExp(Call& call, std::int64_t exp) {
    std::int64_t& held = PassOf(call).Record.Exp;
    held = Saturate::Add(held, exp);
    for (auto next = NextPassLevel(call); next; next = NextPassLevel(call)) {
        if (held < next->XPRequirement) return;
        held -= next->XPRequirement;
        GainPassLevel(call);
    }
    held = 0;
}

void CountActivity(Call& call, std::string_view subtype, std::int64_t amount) {
    for (const auto& [id, row] : call.Config().Rows<GamePassExpVO>("GamePassExp")) {
        if (row->TriggerSubtype != subtype || row->Amount < 1) continue;
        const std::int64_t counted = Saturate::Add(PassOf(call).Counted.Get(id), amount);
        PassOf(call).Counted.Set(id, counted % row->Amount);
        GainPassExp(call, Saturate::Multiply(counted / row->Amount, std::int64_t(row->Exp)));
    }
}

// Counts a spin that costs coins. Chips of an invitational tournament don't count, as they were a gift.
void CountSpinForPass(Call& call, const Spin& spin, JsonValue&) {
    if (spin.cost <= 0 || spin.IsForChips() || !call.Player().Has<SeasonPass>()) return;
    PassOf(call).Record.CoinSink = Saturate::Add(PassOf(call).Record.CoinSink, spin.cost);
    CountActivity(call, "Spin", 1);
    CountActivity(call, "CoinsBet", spin.cost);
}

// Marks all rewards that the player can claim as claimed, and returns them.
List<Ptr<StorageItemSTO>> TakePassRewards(Call& call) {
    const GamePassSheet sheet = SheetOf(call);
    for (const PassTrack track : GamePassSheet::Tracks)
        for (const Ptr<GamePassLevelsVO>& level : sheet.UnclaimedLevelsVOs(track)) PassOf(call).Record.ClaimedOn(track)->Add(level->Id);
    return sheet.UnclaimedStorageItems();
}

// Starts a season. Unclaimed rewards of the last one go to the inbox.
void BeginSeason(Call& call) {
    PostLeftovers(call, "GamePassLeftovers", TakePassRewards(call));
    FormerPassOf(call) = PassOf(call);
    const Occurrence run = PassSeasons.Latest(call.Now());
    const List<std::string> none;
    PassOf(call) = {.Season = {Format("Season{0}", run.number), run.start / 1000, run.end / 1000},
                    .Record = {.ClaimedTiers = none, .UnlockedTiers = none, .PremiumClaimedTiers = none, .ActiveConversionIds = none}};
    GainPassExp(call, 0); // the first level needs no experience, so this reaches it
}

bool ArePassesOn(Call& call) {
    return !call.Config().Rows<GamePassLevelsVO>("GamePassLevels").IsEmpty() && call.Config().FlagSetting("IsGamePassEnabled") &&
           !passSwitch.IsOff(call);
}

void BeginSeasonIfDue(Call& call) {
    if (ArePassesOn(call) && call.Now() / 1000 >= call.Player().Peek<SeasonPass>().Season.EndTimeStamp) BeginSeason(call);
}

void AddPassSlice(Call& call, FetchPlayerServiceResponse& payload) {
    if (ArePassesOn(call)) payload.Slices.Add(GamePassSlice{Create<GamePassConfigTO>(PassOf(call).Season)});
}

void ConvertInLastWeek(Call& call) {
    const bool isLastWeek = PassOf(call).Season.EndTimeStamp - call.Now() / 1000 <= LastWeekSeconds;
    List<std::string>& inForce = *PassOf(call).Record.ActiveConversionIds;
    if (isLastWeek && !inForce.Contains(LastWeeksConversion)) inForce.Add(LastWeeksConversion);
}

// Adds the player's record to the reply. In a season's last week, this record tells the client that the pass pays coins instead of gold
// scratch cards.
void AddPassRecord(Call& call, Pelmont::BaseBatchResponse& reply) {
    if (!call.Player().Has<SeasonPass>()) return;
    ConvertInLastWeek(call);
    reply.Slices.Add(GamePassBatchSlice{Create<PlayerGamePassTO>(PassOf(call).Record)});
}

// The game pass's services. If the season in the request is over, the reply has no rewards, but is no error: they are already in the inbox.

bool IsHisSeason(Call& call, const std::string& seasonId) { return call.Player().Has<SeasonPass>() && PassOf(call).Season.Id == seasonId; }

GamePassDataResponse GetPassData(Call& call, const std::string& seasonId) {
    GamePassDataResponse reply;
    if (IsHisSeason(call, seasonId)) reply.PlayerGamePassTO = Create<PlayerGamePassTO>(PassOf(call).Record);
    return reply;
}

AvailableRewardsResponse GetPassRewards(Call& call, const std::string& seasonId) {
    return IsHisSeason(call, seasonId) ? SheetOf(call).AvailableRewards() : AvailableRewardsResponse();
}

GamePassRewardResponse ClaimPassRewards(Call& call, const std::string& seasonId) {
    GamePassRewardResponse reply;
    if (IsHisSeason(call, seasonId)) {
        reply.Rewards = TakePassRewards(call);
        reply.Scratchers = GrantWithScratchers(call, reply.Rewards, ScratcherWinSourceEnum::GamePass);
    }
    reply.VIPStatus = Account(call).VipStatus();
    return reply;
}

void AddPassProduct(Call& call, Purchase& purchase) {
    const auto is = [&](const char* setting) { return purchase.product.Id == call.Config().Setting(setting); };
    if (!is("GamePassLevelsProductVOId") && std::exchange(PassOf(call).Record.IsPremiumPassUnlocked, true))
        purchase.reply.AmountRewarded += CoinsForSparePremium;
    if (is("GamePassProductVOId")) return;
    for (std::int64_t left = call.Config().WholeSetting("GamePassLevelsToUnlockByPurchase"); left > 0; --left)
        if (!GainPassLevel(call)) purchase.reply.AmountRewarded += CoinsPerSpareLevel;
    GainPassExp(call, 0);
}

// Unlocks what the player has bought. If he ordered it in the previous season, that season's rewards are unlocked, and go to the inbox.
void DeliverPassProduct(Call& call, Purchase& purchase) {
    if (!call.Player().Has<SeasonPass>()) BeginSeason(call);
    SeasonPass &pass = PassOf(call), &former = FormerPassOf(call);
    if (!purchase.IsFromBefore(former.Season.EndTimeStamp * 1000)) return AddPassProduct(call, purchase);
    std::swap(pass, former);
    AddPassProduct(call, purchase);
    PostLeftovers(call, "GamePassLeftovers", TakePassRewards(call));
    std::swap(pass, former);
    purchase.reply.Slices.Add(InboxSlice{InboxOf(call)});
}

std::string RunPassCommand(Call& call, const DevCommand::Words& words) {
    if (passSwitch.TryTurn(call, words[0])) return "ok";
    if (!call.Player().Has<SeasonPass>()) Throw("The player has no pass");
    SeasonPass& pass = PassOf(call);
    if (words[0] == "exp") GainPassExp(call, std::stoll(words[1]));
    else if (words[0] == "level")
        while (pass.Record.Level < std::stoll(words[1]) && GainPassLevel(call)) continue;
    else if (words[0] == "premium") pass.Record.IsPremiumPassUnlocked = true;
    else if (words[0] == "convert")
        pass.Record.ActiveConversionIds->Add(call.Config().Row<GamePassRCVO>("GamePassRewardConversion", words[1]).Id);
    else if (words[0] == "end") pass.Season.EndTimeStamp = call.Now() / 1000 + std::stoll(words[1]);
    else Throw("That is nothing to do to a pass");
    return "ok";
}

const ServiceMethod passMethods[] = {{"gamePassService/getGamePassData", GetPassData, {.lead = Lead::Nothing}},
                                     {"gamePassService/getAvailableRewards", GetPassRewards, {.lead = Lead::Nothing}},
                                     {"gamePassService/claimGamePassReward", ClaimPassRewards, {.lead = Lead::Nothing, .runsOnce = true}}};
const ProductKind passProducts(StoreRewardSystemEnum::GamePass, {.deliver = DeliverPassProduct});
const SpinHook passExperience({.answer = CountSpinForPass});
const DueHook passSeasons(BeginSeasonIfDue);
const PlayerPayloadHook passSlice(AddPassSlice);
const BatchReplyHook passRecord(AddPassRecord);
const DevCommand passCommand("pass exp <points> | level <n> | premium | convert <row> | end <in seconds> | on | off", RunPassCommand);

}

}
