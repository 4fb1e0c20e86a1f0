/*
 * Holds the live record of the player, and is the storage for his coins, gems, XP and other
 * balances. Rewards and costs change the record, and OnChanged then marks running calls as
 * outdated, tells the listeners and commits the state. A server's record replaces the local one
 * through ChangePlayer, which SetPlayerStatsTO and OnDataReceived use. If the coins are known to
 * differ from the server's, OnCoinsDiffer keeps asking for a fetch until the game is in a place
 * where one is allowed. The flags coinsDiffer and isLeaving decide which replies may be compared
 * or taken over.
 */
#include "game/data/player/PlayerStatsStateController.h"
#include "engine/core/text/Text.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/gateway/IGateway.h"
#include "game/CorvaneEngine.h"
#include "game/IWhereabouts.h"
#include "game/data/economy/EconomyConfigControllers.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/FetchAfter.h"
#include "game/data/player/IPlayerAnalytics.h"
#include "game/data/player/OutsidePayer.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/features/store/StoreContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using Holding = Rules::Ledger::Holding;

Ref<IStorageManager> Storages() { return GameEngine::GetService<IStorageManager>(); }

const char* EventOf(Holding holding) {
    switch (holding) {
    case Holding::Coins: return PlayerStatsEvent::OnRegularCurrencyChange;
    case Holding::Gems: return PlayerStatsEvent::OnPremiumCurrencyChange;
    case Holding::InvitationalChips: return PlayerStatsEvent::OnInvitationalBalanceChanged;
    case Holding::XP: return PlayerStatsEvent::OnXPChange;
    // Covers the loyalty fragments, and would also catch any holding added later without a case of
    // its own.
    default: return PlayerStatsEvent::OnLoyaltyFragmentsChange;
    }
}

void AnnounceIfChanged(const char* eventType, int before, int count) {
    // The event carries the new count, not the difference. Going from 3 to 3 sends nothing.
    if (before != count) GameEngine::Dispatch<BasePlayerStateEvent>(eventType, count);
}

// Converts to UTC, so the age can be reckoned against the server's UTC time. Gives nothing if the
// text isn't a date.
std::optional<DateTime> CreationOf(const PlayerStatsTO& player) {
    const auto created = DateTime::TryParse(player.Created);
    return created ? std::optional(created->ToUniversalTime()) : std::nullopt;
}

}

// Starts with an empty record rather than null, so the methods can read it before any data has
// come.
PlayerStatsStateController::PlayerStatsStateController()
    : PlayerRecordsController(RecordTypes<Backend::PlayerStatsTO>()), record(Create<Backend::PlayerStatsTO>()) {}

void PlayerStatsStateController::OnCreated() {
    const auto& settings = GameSettings();
    // Maps the item ids of the settings to the balances in the record. Store and
    // CurrentStoredAmount look items up here, so the settings must be loaded before this runs.
    holdings = {{settings.PremiumCurrencyId(), Holding::Gems},
                {settings.RegularCurrencyId(), Holding::Coins},
                {settings.InvitationalCurrencyId(), Holding::InvitationalChips},
                {settings.XPId(), Holding::XP},
                {settings.LoyaltyFragmentsId(), Holding::LoyaltyFragments}};
    supprotedStorage = holdings.Keys();
    // Stands in for the storages of features until these are registered, so that no reward is refused.
    for (const std::string& id :
         {settings.ClanXpId(), settings.VipPointsId(), settings.HolidayEventPointsId(), settings.BronzeLootBoxId(),
          settings.SilverLootBoxId(), settings.GoldLootBoxId(), settings.BronzeKeyId(), settings.SilverKeyId(), settings.GoldKeyId(),
          settings.RoseCurrencyId(), settings.ChocolateCurrencyId(), settings.LetterCurrencyId()})
        supprotedStorage.Add(id);

    Storages()->RegisterStorage(this);
    GameEngine::AddEventListener(GameEngineEvent::OnApplicationPauseChange, {this, &PlayerStatsStateController::OnApplicationPauseChange});
}

void PlayerStatsStateController::Destroy() {
    GameEngine::RemoveEventListener(GameEngineEvent::OnApplicationPauseChange,
                                    {this, &PlayerStatsStateController::OnApplicationPauseChange});
    PlayerRecordsController::Destroy();
}

void PlayerStatsStateController::OnApplicationPauseChange(const GameEngineEvent& event) {
    GameEngine::LogEntry("Application Paused ? {0}", event.IsPaused ? "True" : "False");
    // Only the way into the background is recorded. A resume must not overwrite that time.
    if (!event.IsPaused) return;
    const std::string now = DateTime::Now().ToString();
    GameEngine::LogEntry("Writing Local Entry {0} with {1}", FETCH_PLAYER_STATE_FROM_BACKGROUND_LOG_TIME, now);
    GameEngine::LocalPlayerDataManager()->SetString(FETCH_PLAYER_STATE_FROM_BACKGROUND_LOG_TIME, now);
}

void PlayerStatsStateController::UpdateData(const Ptr<ITransferObject>& stats, std::string_view idToRemove) {
    PlayerRecordsController::UpdateData(stats, idToRemove);
    // The record must point to the object that the base class now holds, or later changes would go
    // to an old one. If no record is left, the previous one stays.
    if (const auto all = GetAllTOs<Backend::PlayerStatsTO>(); !all.IsEmpty()) record = all.First();
}

void PlayerStatsStateController::ClearData() {
    PlayerRecordsController::ClearData();
    // A fresh object rather than a reset of the old one, as callers such as ChangePlayer still
    // read the old values through their own pointer.
    record = Create<Backend::PlayerStatsTO>();
}

bool PlayerStatsStateController::SetPlayerStatsTO(const BaseServiceCall& call, const Ptr<Backend::PlayerStatsTO>& stats) {
    // Refuses a missing record, one from a call that is no longer the latest, and one of another
    // player. The caller has to handle false, as nothing has changed then.
    if (!stats || !call.IsLatest() || stats->PlayerId != PlayerId()) return false;
    ChangePlayer(stats);
    return true;
}

// Once the coins are known to differ, a mismatch says nothing new, so comparisons stop until
// ChangePlayer takes over a record.
bool PlayerStatsStateController::IsComparable(const BaseServiceCall& call) const { return call.IsLatest() && !coinsDiffer; }

void PlayerStatsStateController::ChangePlayer(Ptr<Backend::PlayerStatsTO> stats) {
    const Ptr<Backend::PlayerStatsTO> before = record;
    // Must be worked out before ClearData replaces the record. A new player who gets his first id
    // isn't leaving, but a change from one existing player to another is. The flag stays set
    // through later changes.
    isLeaving |= stats->PlayerId != before->PlayerId && !IsNewPlayer();
    // The whole record comes from the server now, so no known difference is left.
    coinsDiffer = false;
    ClearData();
    UpdateData(stats);
    // Sent after the new record is in place, so that listeners who read the counts see the new
    // ones.
    AnnounceIfChanged(BasePlayerStateEvent::OnNextBonusCountUpdate, before->NextBonusCount, stats->NextBonusCount);
    AnnounceIfChanged(BasePlayerStateEvent::OnDailyLoginCountUpdate, before->DailyLoginCount, stats->DailyLoginCount);
}

void PlayerStatsStateController::UpdateNextBonusCount(int count) {
    // The exchange stores the new count and hands back the old one, so the record is up to date
    // before the event goes out.
    AnnounceIfChanged(BasePlayerStateEvent::OnNextBonusCountUpdate, std::exchange(record->NextBonusCount, count), count);
}

void PlayerStatsStateController::UpdateDailyLoginCount(int count) {
    AnnounceIfChanged(BasePlayerStateEvent::OnDailyLoginCountUpdate, std::exchange(record->DailyLoginCount, count), count);
}

std::string PlayerStatsStateController::CreateDate() const {
    const auto created = CreationOf(*record);
    return created ? created->ToString("yyyy-MM-dd") : "";
}

int PlayerStatsStateController::AgeInDays() const {
    const auto created = CreationOf(*record);
    // An unreadable date gives 0, the same as for a player created today.
    return created ? (ServerTime::UtcNow() - *created).Days() : 0;
}
// No correction is needed, as AgeInDays already works in UTC on both sides.
int PlayerStatsStateController::AgeInDaysWithoutUtcOffset() const { return AgeInDays(); }

bool PlayerStatsStateController::IsAbout(const FetchPlayerServiceResponse& reply) const {
    // A reply without a player's record counts as having an empty id, so it doesn't match a player
    // who has one.
    const std::string id = reply.PlayerTO ? reply.PlayerTO->PlayerId : "";
    if (id != record->PlayerId) GameEngine::LogError("A reply is refused. It is about player [{0}]", id);
    return id == record->PlayerId;
}

void PlayerStatsStateController::OnDataReceived(const FetchPlayerServiceResponse& reply) {
    // The record comes first and the event last, so listeners to OnStateUpdate find both the
    // balances and the features' records replaced.
    ChangePlayer(reply.PlayerTO);
    ApplyServerRecords(reply);
    GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnStateUpdate);
}

void PlayerStatsStateController::ApplyServerRecords(const FetchPlayerServiceResponse& reply) {
    if (const auto& servers = reply.EnvironmentMetaDataTO) {
        CorvaneEngine::SetActiveSocketsServer(servers->SocketServerUrl);
        CorvaneEngine::SetActiveChatServer(servers->ChatServerUrl);
        CorvaneEngine::SetActiveRaidServer(servers->RaidServerUrl);
    }
    // Validate can get here without having taken over the balances. While the coins still differ,
    // the planned fetch must therefore go on.
    if (!coinsDiffer) nextFetch.Stop();
    TakeRecords(reply);
}

// Whether the player's data may be fetched now. It may not while a game loads: the data would still contain the round that the game is
// resuming, and the lobby would later offer to resume it again.
static bool MayFetch() {
    const auto* modules = GameEngine::FindService<IWhereabouts>();
    const auto* store = GameEngine::FindService<IStore>();
    // Without the whereabouts service no fetch is allowed, but a missing store is no obstacle.
    return modules && modules->StaysInLobby() && !(store && store->IsInOfferUpsellFlow());
}

static Running latestFetch;
bool IsFetching() { return bool(latestFetch); }

void PlayerStatsStateController::RequestFetchStateIfInLobby() {
    // A request that comes at a bad time is dropped, not kept for later. FetchOncePossible is the
    // one that tries again.
    if (!isLeaving && MayFetch()) latestFetch = Start(Fetch());
}

void PlayerStatsStateController::OnCoinsDiffer() {
    coinsDiffer = true;
    FetchOncePossible();
}

void PlayerStatsStateController::FetchOncePossible() {
    // Stops a planned attempt first, so several calls in a row leave only one timer.
    nextFetch.Stop();
    // Waits while another fetch runs or an outside payer is still paying, since the reply could be
    // out of date at once. If the player is leaving, the request does nothing and no further
    // attempt is planned.
    if (MayFetch() && !IsFetching() && !OutsidePayer::IsAnyPaying()) RequestFetchStateIfInLobby();
    else nextFetch = CallAfter(1, {this, &PlayerStatsStateController::FetchOncePossible});
}

Routine PlayerStatsStateController::Fetch() {
    constexpr CallOptions options{.hasSpinner = false, .caller = "PlayerStatsStateController.OnFetchPlayerOnFocusFailed"};
    auto fetch = FetchPlayerService(options);
    co_await fetch;
    if (!fetch) co_return;
    // If another player has signed in since the call, his record stays as it is, as the reply is about the player before him.
    if (isLeaving) co_return FeatureState::DistributeEssentials(*fetch.Reply());
    if (!IsAbout(*fetch.Reply())) co_return BackendGatewayErrorHandler::ShowServiceErrorPopup(fetch.Reply(), options.caller);
    // Only a reply to the latest call may replace the record, as the balances haven't changed
    // since it was made.
    if (fetch.IsLatest()) co_return OnDataReceived(*fetch.Reply());
    // The balances have changed since the call. The features get what can't wait, and a new fetch
    // is planned for the rest.
    FeatureState::DistributeEssentials(*fetch.Reply());
    FetchOncePossible();
}

bool PlayerStatsStateController::WasOneTimePopupDisplayed(std::string_view popupId) const {
    // The closing "&" keeps "Shop" from being found in "Shop2&". OnOneTimePopupDisplayed must
    // write the marks in the same form.
    const std::string mark = std::string(popupId) + "&";
    return Text::Contains(GameEngine::LocalPlayerDataManager()->GetString(DISPLAYED_FUE_LOCAL_DATA_KEY), mark) ||
           Text::Contains(record->OneTimePopups, mark);
}

void PlayerStatsStateController::OnOneTimePopupDisplayed(std::string_view popupId) {
    if (WasOneTimePopupDisplayed(popupId)) return;
    const std::string mark = std::string(popupId) + "&";
    const auto device = GameEngine::LocalPlayerDataManager();
    // Marked on the device and in the record before the server is told, so the popup counts as
    // displayed at once, even if the call fails.
    device->SetString(DISPLAYED_FUE_LOCAL_DATA_KEY, device->GetString(DISPLAYED_FUE_LOCAL_DATA_KEY) + mark);
    record->OneTimePopups += mark;
    // The routine gets its own copy of the id, as the view may refer to text that is gone by the
    // time the call is answered.
    Start(RecordOneTimePopup(std::string(popupId)));
}

Routine PlayerStatsStateController::RecordOneTimePopup(std::string popupId) {
    auto recorded = RecordOneTimePopupService(popupId, {.hasSpinner = false});
    co_await recorded;
    if (!recorded) GameEngine::LogError("Failed to record one time popup entry.");
}

bool PlayerStatsStateController::Supports(std::string_view itemId) const {
    if (supprotedStorage.Any([&](const std::string& id) { return id == itemId; })) return true;
    GameEngine::LogError("Unsupported storage item type [{0}]", itemId);
    return false;
}

std::int64_t PlayerStatsStateController::CurrentStoredAmount(std::string_view itemId) const {
    if (const Holding* holding = holdings.Find(itemId)) return (*record).*BalanceOf(*holding);
    // Of the ids without a holding, only the VIP points have an amount here. The others give 0,
    // and an unknown id is logged by Supports as well.
    return Supports(itemId) && itemId == GameSettings().VipPointsId() && VIPStatusTO() ? VIPStatusTO()->CurrentVIPPoint : 0;
}

std::int64_t PlayerStatsStateController::AvailableStorage(std::string_view itemId) const {
    // A supported item has no upper limit here.
    return Supports(itemId) ? Saturate::Largest : 0;
}

bool PlayerStatsStateController::Store(const IStorageItem& item, std::int64_t& storedAmount) {
    storedAmount = 0;
    if (!Supports(item.StorageItemId())) return false;
    storedAmount = item.AmountToStore();
    // An item that is supported but has no holding is accepted without being kept: the caller gets
    // true and the full amount, while the record stays the same.
    if (const Holding* holding = holdings.Find(item.StorageItemId())) Add(*holding, storedAmount);
    return true;
}

const Rules::LevelStep* PlayerStatsStateController::FindLevel(int level) const {
    return GameEngine::GetConfigController<PlayerLevelsConfigController>()->GetPlayerLevelVO(level).Get();
}

const Rules::LevelStep* PlayerStatsStateController::FindLevelById(const std::string& id) const {
    return GameEngine::GetVO<PlayerLevelVO>(id).Get();
}

const Rules::GemBand* PlayerStatsStateController::FindGemBand(std::int64_t lifeTimeGems) const {
    return GameEngine::GetConfigController<GemsConversionConfigController>()->GetGemsConversionVOForGems(lifeTimeGems).Get();
}

float PlayerStatsStateController::CoinsPerXP() const { return GameSettings().XPCoinsConversion(); }
float PlayerStatsStateController::CoinsPerFragment() const { return GameSettings().LoyaltyFragmentsCoinsConversion(); }
float PlayerStatsStateController::FragmentsPerGemOutsideBands() const { return GameSettings().GemLoyaltyFragmentsConversion(); }

std::int64_t PlayerStatsStateController::GemCap() const {
    // A player without a tier gets the cap of the entry tier. The cap is 0 if that isn't
    // configured either.
    const Ptr<VIPTierVO> tier = VipTier() ? VipTier() : GameEngine::GetVO<VIPTierVO>(VIPTierVO::EntryTierId);
    return tier ? tier->GemCap : 0;
}

// Stores the amount through the storage manager, as TriggersManager counts that manager's events.
void PlayerStatsStateController::Earn(Holding holding, std::int64_t amount) {
    // Anything but XP is stored as loyalty fragments, so this fits only these two holdings. The
    // item comes back through Store, which adds it to the record.
    Storages()->Store(
        Create<BaseStorageItem>(holding == Holding::XP ? GameSettings().XPId() : GameSettings().LoyaltyFragmentsId(), amount));
}

void PlayerStatsStateController::OnLevelReached(const Rules::LevelStep& level) {
    // The cast relies on FindLevel and FindLevelById handing out only PlayerLevelVO rows. The row
    // is looked up again by its id because the event needs a shared pointer.
    const Ptr<PlayerLevelVO> row = GameEngine::GetVO<PlayerLevelVO>(static_cast<const PlayerLevelVO&>(level).Id);
    GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnLevelUp, 1, row);
    if (auto* analytics = GameEngine::FindService<IPlayerAnalytics>())
        analytics->RecordeLevelUpEvent(row->PlayerLevel, row->RewardId1, row->RewardAmount1, row->RewardId2, row->RewardAmount2);
    // Goes through the storage manager, as a reward can belong to a feature's storage as well as
    // to this one.
    for (const auto& reward : row->Rewards()) Storages()->Store(reward);
}

void PlayerStatsStateController::OnChanged(Holding holding, std::int64_t amount) {
    // Outdates the running calls before anyone hears of the change, so a reply made from the old
    // balances can't replace the new ones. The commit comes last and thus includes what listeners
    // change during the event.
    if (const auto gateway = GameEngine::Gateway()) gateway->Outdate();
    GameEngine::Dispatch<PlayerStatsEvent>(EventOf(holding), amount);
    GameEngine::GetService<IPlayerStateManager>()->CommitState();
}

void PlayerStatsStateController::OnUnknownLevel(int level) {
    GameEngine::LogError("Could not find current level number in LevelVOs: {0}", level);
}

}
