/*
 * Follows the player's clan and keeps the chat connection and the timers for rank and frenzy in
 * step with it. The clan's record lives in `ClansState`, and the functions here read it from there
 * on each call. `OnCreated` runs `OnClanToUpdate` once and then subscribes it to changes of the
 * record. A player who is still waiting for a clan to accept him gets a
 * `NonClanMemberMessageReceiver` instead of the chat room. Sockets are dropped when the game
 * pauses and opened again when it reconnects.
 */
#include "game/features/clans/ClansManager.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/clans/ClansState.h"
#include "game/features/clans/NonClanMemberMessageReceiver.h"
#include "game/features/quests/QuestsContract.h"
#include "game/features/social/SocialContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(ClanLevels, ClanLevelVO)
CONFIG_TABLE(ClanBenefits, ClanBenefitsVO)
CONFIG_TABLE(ClanLogo, ClanLogoVO)
CONFIG_TABLE(ClanPiggyBankConfig, ClanPiggyBankConfigVO)

namespace {

// `OnCreated` and `Destroy` both go through this list, so an event added here is subscribed and
// unsubscribed alike.
constexpr const char* OwnProfileEvents[] = {PlayerStatsEvent::OnRequestForcePlayerStatsRefresh, SocialEvents::OnWelcomeBackPopup};

// True only for a player without a clan who has at least one open request. Without a member record
// it is false.
bool IsWaitingForClan() {
    const Ptr<PlayerClanInfoTO> member = ClansManager::CurrentMemberTO();
    return !ClansManager::IsInClan() && member && !member->PendingClans.IsEmpty();
}

// Fetches the player's data if he has asked to join a clan, as that may have accepted him while the game was in the background.
void FetchIfWaiting(ClansManager&) {
    if (IsWaitingForClan()) CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
}

// Registers one object under its own type and four interfaces, so other features can find it
// without knowing `ClansManager`.
const StartUpStep startUp(StartUp::Clans, RegisterNew<ClansManager, IClans, IClanPurchaseShare, IClanPiggyBank, IClanStandingSource>);
// Resuming only fetches data, and only for a player who waits for a clan. The chat comes back
// through `reconnect`.
const ApplicationHooks<ClansManager> hooks({.pause = [](ClansManager& clans) { clans.DisconnectFromChatServerAsApplicable(); },
                                            .resume = FetchIfWaiting,
                                            .reconnect = [](ClansManager& clans) { clans.ConnectToChatServerAsApplicable(); }});

}

ClansManager& ClansManager::Get() { return *GameEngine::GetService<ClansManager>(); }

// If clans are off for the player, nothing is subscribed. Otherwise the first update is called
// directly, because the record may have been loaded before the listener exists.
void ClansManager::OnCreated() {
    if (!ClanEnabledForUser()) return;
    OnClanToUpdate();
    GameEngine::AddEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &ClansManager::OnClanToUpdate});
    for (const char* event : OwnProfileEvents) GameEngine::AddEventListener(event, {this, &ClansManager::OnOwnProfileChanged});
}

// Stops the timers that `FollowRank` and `FollowFrenzy` have set, since their callbacks belong to
// this object.
void ClansManager::Destroy() {
    cycleEnd.Stop();
    frenzyEnd.Stop();
    GameEngine::RemoveEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &ClansManager::OnClanToUpdate});
    for (const char* event : OwnProfileEvents) GameEngine::RemoveEventListener(event, {this, &ClansManager::OnOwnProfileChanged});
    DropPendingJoinReceiver();
}

// Runs at every change of the record, so each step must bear repetition: the first returns if the
// chat is already in the room, the other two stop their old timer before they set a new one.
void ClansManager::OnClanToUpdate() {
    ConnectToChatServerAsApplicable();
    FollowRank();
    FollowFrenzy();
}

// Copies the player's new name and picture into the record of his clan, which still has the old ones.
void ClansManager::OnOwnProfileChanged() {
    const Ptr<ClanTO> clan = CurrentClanTO();
    const Ptr<ClanMemberInfoTO> own = clan ? clan->GetMemberById(CorvaneEngine::PlayerId()) : nullptr;
    // Null if the player has no clan, or if the clan's list of members lacks him.
    if (!own) return;
    const PlayerStatsTO& player = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    own->Callsign = player.CallSign;
    own->ProfileImage = player.ProfileImage;
    own->FacebookId = player.FacebookId;
}

// The player and his clan

bool ClansManager::ClanEnabledForUser() {
    // Needs both the general setting and the player's own state.
    return GameSettings<ClansSettings>().AllowClans() && GameEngine::GetStateController<ClansState>()->IsClanEnabled();
}

Ptr<ClanTO> ClansManager::CurrentClanTO() { return GameEngine::GetStateController<ClansState>()->ClanTO(); }
Ptr<PlayerClanInfoTO> ClansManager::CurrentMemberTO() { return GameEngine::GetStateController<ClansState>()->ClanMemberTO(); }
std::string ClansManager::CurrentClanId() { return GameEngine::GetStateController<ClansState>()->ClanId(); }

// `IsInClan` comes first because there may be no record to read `Admins` from.
bool ClansManager::IsPlayerAnAdmin(const std::string& playerId) { return IsInClan() && CurrentClanTO()->Admins.Contains(playerId); }
bool ClansManager::IsClanAdmin() { return IsPlayerAnAdmin(CorvaneEngine::PlayerId()); }
int ClansManager::ClanMaxSize() { return GameSettings<ClansSettings>().ClanMaxSize(); }
// Counts only what the player can act on: with 4 open requests an admin gets 4, but an ordinary
// member gets 0, as does an admin while `IsClubMaxedOut` is true.
int ClansManager::PendingMembersCount() { return IsClanAdmin() && !IsClubMaxedOut() ? CurrentClanTO()->PendingMembers.Count() : 0; }

// The quests are an optional service. Without them the count is 0.
int ClansManager::QuestNotificationsCount() {
    const auto* quests = GameEngine::FindService<IQuests>();
    return quests ? quests->NewlyCompletedClanTasks() : 0;
}

void ClansManager::ClearQuestNotificationsCount() {
    if (auto* quests = GameEngine::FindService<IQuests>()) quests->ClearNewlyCompletedClanTasks();
}

int ClansManager::UnreadChatMessages() const {
    const auto* chat = GameEngine::FindService<IClanChat>();
    return chat ? chat->UnreadMessages() : 0;
}

std::string ClansManager::GetYouOrCallsign(const std::string& playerId, const std::string& callsign) {
    return playerId == CorvaneEngine::PlayerId() ? GameEngine::GetLocalizedString("ClansChatYou") : callsign;
}

// What the player may do

bool ClansManager::CanCreateClanByLevel() {
    // Creating a clan depends on the VIP level, whereas joining depends on the player's level.
    // Both limits are inclusive: a minimum of 3 admits level 3.
    return CorvaneEngine::PlayerStats()->VipLevel() >= GameSettings<ClansSettings>().CreateClanMinVipLevel();
}
bool ClansManager::CanJoinClanByLevel() {
    return CorvaneEngine::PlayerStats()->PlayerLevel() >= GameSettings<ClansSettings>().JoinClanMinPlayerLevel();
}

bool ClansManager::CanCreateClanByCoins() {
    // The currency is a setting too, so the price need not be in coins.
    return GameEngine::GetService<IStorageManager>()->GetStoredAmount(GameSettings<ClansSettings>().CreateClanCostCurrencyId()) >=
           GameSettings<ClansSettings>().CreateClanCost();
}

bool ClansManager::IsJoinRequestPending(const std::string& clanId) {
    const Ptr<PlayerClanInfoTO> member = CurrentMemberTO();
    return member && member->PendingClans.Contains(clanId);
}

// Looks only at the clan and at earlier requests. The player's level and the cooldown are not part
// of it, so ask `CanJoinClanByLevel` and `IsUserOnJoinCooldown` separately.
bool ClansManager::CanApplyToClan(const ClanBasicInfoTO& clan) const {
    return !IsInClan() && !clan.ClanId.empty() && !IsJoinRequestPending(clan.ClanId) && !IsClanAtMaxSize(clan) &&
           !RecentlyFailedToJoin(clan);
}

// No stored start means no cooldown. The entry may outlive the cooldown, as its age decides: with
// a duration of 60 seconds, it still counts at 60 and no longer at 61.
bool ClansManager::IsUserOnJoinCooldown() {
    DateTime start;
    return DateTimeExtensions::LoadDateTime(*GameEngine::LocalPlayerDataManager(), CLANS_JOIN_COOLDOWN_KEY, start) &&
           (ServerTime::UtcNow() - start).TotalSeconds() <= GameSettings<ClansSettings>().ClanJoinRequestTimeoutDuration();
}

void ClansManager::SetUserOnJoinCooldown(bool isOn) {
    const auto device = GameEngine::LocalPlayerDataManager();
    // A running cooldown keeps its first start. If this is called again after 40 of 60 seconds, 20
    // seconds remain, not 60.
    if (!isOn) device->DeleteEntry(CLANS_JOIN_COOLDOWN_KEY);
    else if (!IsUserOnJoinCooldown()) DateTimeExtensions::StoreNow(CLANS_JOIN_COOLDOWN_KEY);
}

// Can be called at any time, as it does nothing while the chat is in the room or entering it.
// Without a clan, it listens for acceptance only if the chat has no server connection and a
// request is open. Otherwise it just writes to the log.
void ClansManager::ConnectToChatServerAsApplicable() {
    auto* chat = GameEngine::FindService<IClanChat>();
    if (!ClanEnabledForUser() || !chat || chat->IsConnectedToRoom() || chat->IsConnecteingToRoom()) return;
    if (IsInClan()) {
        // The player has a clan now, so nothing is left to wait for. The receiver goes before the
        // chat connects.
        DropPendingJoinReceiver();
        GameEngine::LogEntry("ConnectToChatServerAsApplicable - Player is in clan [{0} - {1}]", ClanId(), ClanName());
        chat->ConnectToChatRoom();
    } else if (chat->IsConnectedToServer() || !IsWaitingForClan()) {
        GameEngine::LogEntry("ConnectToChatServerAsApplicable - Player is not in a clan nor has pending clan join requests.");
    } else {
        ListenForAcceptance();
    }
}

void ClansManager::ListenForAcceptance() {
    // Keeps a single receiver, however many updates arrive while the player waits.
    if (nonClanMemberMessageReceiver) return;
    GameEngine::LogEntry("ListenForAcceptance - Player is not in a clan but asks to join one, instantiating NonClanMemberMessageReceiver");
    nonClanMemberMessageReceiver = Create<NonClanMemberMessageReceiver>();
}

void ClansManager::DisconnectFromChatServerAsApplicable() {
    DropPendingJoinReceiver();
    if (auto* chat = GameEngine::FindService<IClanChat>()) chat->DisconnectFromServer();
}

void ClansManager::DropPendingJoinReceiver() {
    // Empties the field before destroying the receiver, so a second call finds null and does
    // nothing.
    if (const auto receiver = std::exchange(nonClanMemberMessageReceiver, nullptr)) receiver->Destroy();
}

void ClansManager::FollowChatServer(const std::string& url) {
    // An unchanged address must not make the chat reconnect.
    if (url.empty() || url == CorvaneEngine::ActiveChatServer()) return;
    // Must come before the call below, which expects the new address to be set already.
    CorvaneEngine::SetActiveChatServer(url);
    if (auto* chat = GameEngine::FindService<IClanChat>()) chat->ConnectToNewChatServer();
}

// Takes over a valid record as it is, which saves a request. If the message has none, asks the
// backend for it.
void ClansManager::OnClanUpdateMessageFromSockets(Ptr<ClanTO> clan) {
    if (clan && clan->IsValidTo()) GameEngine::GetStateController<ClansState>()->UpdateClanTo(std::move(clan));
    else RequestMyClanInfo();
}

// The order matters: the former clan is saved before the state is cleared, and the event goes out
// last. Its listeners therefore find a player without a clan, but can still read the lost one from
// `ClanTo`.
void ClansManager::OnPlayerKickedFromClan() {
    const ClanActionResult former{.ClanTO = CurrentClanTO()};
    GameEngine::GetStateController<ClansState>()->UpdateClanData(nullptr, nullptr);
    DisconnectFromChatServerAsApplicable();
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
    GameEngine::Dispatch<ClansEvent>(ClansEvent::OnCurrentPlayerKickedFromClan, former);
}

}
