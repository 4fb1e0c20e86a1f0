/*
 * Loads and saves the player's encrypted state and settles differences between the local record
 * and the server's. At the start, Init picks the file, its backup or the built-in state and hands
 * the records to PlayerStatsStateController, which holds the live data. Later, Validate and Sync
 * fetch the server's record, and both usually end in Conclude, which stores whether the next start
 * must sync and runs the caller's callback. The key for the file may still be in the making on
 * another thread, so code here gets it through StateKey.
 */
#include "game/data/player/PlayerStateManager.h"
#include "engine/assets/CookedContent.h"
#include "engine/assets/Resources.h"
#include "engine/core/files/Cipher.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/LaterWrites.h"
#include "engine/platform/KeyStore.h"
#include "engine/platform/Preferences.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/AssetsManifest.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/IPlayerAnalytics.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr CallOptions TellingFailures{.hasSpinner = false, .tellsFailures = true};

PlayerStatsStateController& Stats() { return *CorvaneEngine::PlayerStats(); }

constexpr const char* KeyName = "player_state";

// Makes the key for a new player's file on another thread while the server creates him, as both making the key and writing the file take
// long.
LaterWrites keyMaking;

void MakeStateKey() {
    try {
        KeyStore::Key(KeyName);
    } catch (const std::exception&) {
        // `StateKey` tries to make the key again, and throws if that fails, too
    }
}

std::string StateKey() {
    // Waits for the other thread first, so that two threads don't ask for a key of the same name
    // at once.
    keyMaking.Finish();
    return KeyStore::Key(KeyName);
}

void SetSyncRequired(bool isRequired) { Preferences::SetBool(BasePlayerStateManager::IsPlayerStateSyncRequiredKeyName, isRequired); }

// Returns null for a missing, empty or unreadable file. Parse throws if the text was changed, and
// catching that here lets LoadState go on to the backup.
Ptr<PlayerStateSerializer> ReadStateFile(const std::string& path) {
    try {
        if (const auto text = Files::Read(path); text && !text->empty()) return PlayerStateSerializer::Parse(*text);
    } catch (const std::exception& exception) {
        GameEngine::LogWarning("Could not read [{0}]: {1}", path, exception.what());
    }
    return nullptr;
}

void LogMismatch(const PlayerStatsTO& server, const PlayerStatsTO& client) {
    GameEngine::LogError("Server and client player stats state are out of sync.\nServer TO: {0}\nClient TO: {1}",
                         server.JsonWithoutSecret(), client.JsonWithoutSecret());
}

void WarnOfInvitationalMismatch(const PlayerStatsTO& server, const PlayerStatsTO& client) {
    if (server.InvitationalBalance != client.InvitationalBalance)
        GameEngine::LogWarning("Server and client Invitational Balance Mismatch -  Server: {0} Client: {1}", server.InvitationalBalance,
                               client.InvitationalBalance);
}

// Whether the server's record of the player agrees with the client's. If not, reports that to analytics, with the game and the battle that
// he has played.
bool AgreesWith(const PlayerStatsTO& server, CasinoGamesEnum casinoGame, const std::string& competitiveGameId) {
    const PlayerStatsTO& client = *Stats().PlayerStatsTO();
    const bool isEqual = client.IsEqualTO(server);
    if (!isEqual) {
        // Guarded, so that an exception in the analytics can't keep the mismatch from being logged
        // and returned.
        if (auto* analytics = GameEngine::FindService<IPlayerAnalytics>())
            Guarded([&] {
                analytics->RecordSyncStateError(casinoGame, server.RegularCurrency, client.RegularCurrency, server.XP, client.XP,
                                                competitiveGameId, CorvaneEngine::IsHighRoller(), server.JsonWithoutSecret(),
                                                client.JsonWithoutSecret());
            });
        LogMismatch(server, client);
    }
    // This only logs. A different invitational balance doesn't change the result computed above.
    WarnOfInvitationalMismatch(server, client);
    return isEqual;
}

}

Ptr<PlayerStateSerializer> PlayerStateSerializer::Parse(std::string_view storedText) {
    // Plain JSON is read without asking for the key, so it doesn't have to wait for the key to be
    // made.
    if (!Cipher::IsEncrypted(storedText)) return FromJson<PlayerStateSerializer>(storedText);
    const std::optional<std::string> json = Cipher::Decrypt(storedText, StateKey());
    if (!json) Throw("The state was changed, or sealed with another key");
    return FromJson<PlayerStateSerializer>(*json);
}

bool PlayerStateSerializer::IsValidState() const {
    // Exactly one record is valid, and it needs an id and a positive secret. A state with two
    // records, or with the secret 0, is refused.
    return PlayerStats.Count() == 1 && PlayerStats[0] && !PlayerStats[0]->PlayerId.empty() && PlayerStats[0]->PlayerSecret > 0;
}

// Replaces the list by the records of the running game, so that Stringify writes the current
// balances.
void PlayerStateSerializer::Sync() { PlayerStats = GameEngine::GetAllTOs<PlayerStatsTO>(); }

// The result is always encrypted; prettyJSON only changes the JSON inside.
std::string PlayerStateSerializer::Stringify(bool prettyJSON) const { return Cipher::Encrypt(ToJson(*this, prettyJSON), StateKey()); }

void PlayerStateManager::OnCreated() {
    RegisterStateContoller(Create<PlayerStatsStateController>());
    BasePlayerStateManager::OnCreated();
}

void PlayerStateManager::OnControllerRegistered(const Ptr<IPlayerStateController>& controller) {
    const Ptr<FeatureState> state = Cast<FeatureState>(controller);
    if (!state) return;
    states.Add(state);
    // Sorted again after each addition, so the order of the replies follows ComesBefore and not
    // the order in which the features were registered.
    states.Sort([](const auto& a, const auto& b) { return a->ComesBefore(*b); });
    if (const auto storage = Cast<IStorage>(state)) GameEngine::GetService<IStorageManager>()->RegisterStorage(storage);
}

std::string PlayerStateManager::PersistentPlayerStatePath() const { return AssetsManifest::PersistentPlayerStateFilePath(); }

Ptr<IPlayerStateSerializer> PlayerStateManager::GetStateSerializer(std::string_view fromText) const {
    // Given text is parsed. Without any, the caller gets a snapshot of the live records, ready to
    // be written.
    if (!fromText.empty()) return PlayerStateSerializer::Parse(fromText);
    const auto snapshot = Create<PlayerStateSerializer>();
    snapshot->Sync();
    return snapshot;
}

bool PlayerStateManager::Init(const std::string& defaultStateJSONPath) {
    const Ptr<PlayerStateSerializer> state = LoadState(defaultStateJSONPath);
    // The old data is cleared only once a state has been found, so a failed Init leaves the
    // controllers as they were.
    if (state) SyncStateData(*state, true);
    return bool(state);
}

Ptr<PlayerStateSerializer> PlayerStateManager::LoadState(const std::string& defaultStateJSONPath) {
    const std::string path = PersistentPlayerStatePath();
    // A backup is used even if the file itself is missing. Otherwise a new player would overwrite the last copy of the old one's id and
    // secret.
    if (const bool hasBackup = Files::Exists(path + ".bak"); hasBackup || Files::Exists(path)) {
        const auto stored = ReadStateFile(path);
        if (stored && stored->IsValidState()) return stored;
        // The file exists or should exist, but can't be trusted as it is, so the next start is to
        // take over the server's record.
        RequestStateSyncOnNextStartup();
        if (hasBackup) {
            const auto backup = ReadStateFile(path + ".bak");
            // With a backup present there is no way on to the built-in state: if the backup is
            // invalid too, Init fails.
            return backup && backup->IsValidState() ? backup : nullptr;
        }
        // Without a backup, a state that could be parsed is kept even if it isn't valid. Only if
        // nothing could be read does the built-in state follow.
        if (stored) return stored;
    }
    // Started only on this path, where the player is probably new. Otherwise StateKey gets the key
    // when it is first needed.
    keyMaking.Begin(MakeStateKey, {});
    const auto builtIn = Resources::Bytes(CookedContent::TextKind, defaultStateJSONPath);
    return builtIn ? PlayerStateSerializer::Parse(builtIn->view) : nullptr;
}

void PlayerStateManager::SyncStateData(const PlayerStateSerializer& stateSerializer, bool clearExistingData) {
    if (clearExistingData) ClearAllControllersData();
    for (const auto& player : stateSerializer.PlayerStats)
        if (player) GetController<PlayerStatsStateController>()->UpdateData(player);
}

// Saves nothing until the server has created the player. The base class would take the empty state for an invalid one, and never save
// again.
void PlayerStateManager::WriteState(bool immediate) {
    if (!Stats().IsNewPlayer()) BasePlayerStateManager::WriteState(immediate);
}

void PlayerStateManager::ValidateStateWithServer(StateSyncDelegate resultCallback, CasinoGamesEnum casinoGame, bool syncStats,
                                                 const std::string& competitiveGameId) {
    // Stored before the routine starts, so that Conclude finds the callback however early it is
    // reached.
    syncResultCallback = std::move(resultCallback);
    Start(Validate(casinoGame, syncStats, competitiveGameId));
}

// The id is taken by value, as the routine goes on after the caller has returned and a reference
// could dangle after the await.
Routine PlayerStateManager::Validate(CasinoGamesEnum casinoGame, bool syncStats, std::string competitiveGameId) {
    auto validation = SyncPlayerStateService(syncStats, competitiveGameId, TellingFailures);
    co_await validation;
    const auto reply = validation.Reply();
    // The call is tested first, so the reply is only dereferenced if the call succeeded.
    if (!validation || !Stats().IsAbout(*reply)) co_return OnStateServiceFailed(validation);

    // The order matters, as AgreesWith reports a mismatch to analytics and the log. It therefore
    // runs only if the balances were asked for and can be compared. With syncStats false, the
    // balances are neither compared nor taken over, but the other records of the reply are
    // applied.
    if (!syncStats || !Stats().IsComparable(validation) || AgreesWith(*reply->PlayerTO, casinoGame, competitiveGameId)) {
        // SetPlayerStatsTO refuses a record that is out of date, so balances changed since the
        // call aren't overwritten.
        if (syncStats) Stats().SetPlayerStatsTO(validation, reply->PlayerTO);
        Stats().ApplyServerRecords(*reply);
        co_return Conclude(true);
    }
    // After a mismatch the local record stays, and the features get only the essential part of the
    // reply.
    FeatureState::DistributeEssentials(*reply);
    if (GameSettings().AllowSlotsStateOosPopup()) {
        BackendGatewayErrorHandler::ShowServiceErrorPopup(BackendGatewayErrorHandler::MissedPlay(),
                                                          "PlayerStateManager.OnValidateStateServiceSuccess",
                                                          "Failed to validate player state.", NameOf(casinoGame), competitiveGameId);
        co_return Conclude(false);
    }
    // This path doesn't reach Conclude, so it sets the mark itself, before the reload. The
    // callback isn't called.
    SetSyncRequired(true);
    GameEngine::DebugMsg("Reloading game due to OOS state");
    GameEngine::Reload();
}

void PlayerStateManager::SyncStateWithServer(StateSyncDelegate resultCallback, const std::string& competitiveGameId) {
    syncResultCallback = std::move(resultCallback);
    Start(Sync(competitiveGameId));
}

Routine PlayerStateManager::Sync(std::string competitiveGameId) {
    auto sync = SyncPlayerStateService(true, competitiveGameId, TellingFailures);
    co_await sync;
    if (!sync || !Stats().IsAbout(*sync.Reply())) co_return OnStateServiceFailed(sync);
    // Clears the data of all controllers, while ChangePlayer, called within OnDataReceived, clears
    // only that of the stats controller.
    ClearAllControllersData();
    Stats().OnDataReceived(*sync.Reply());
    // Committed before Conclude removes the mark that asks for a sync at the next start.
    CommitState(true);
    Conclude(true);
}

// Shows the error that the reply reports. If no reply has come, the gateway already shows a popup of its own.
void PlayerStateManager::OnStateServiceFailed(const BaseServiceCall& call) {
    if (call.HasCome())
        BackendGatewayErrorHandler::ShowServiceErrorPopup(
            call.UntypedReply(), "PlayerStateManager.OnStateServiceFailed",
            "Generic PlayerStateManager service error handler.  Refer to response for more details.");
    // Reached with or without a reply, so the caller hears of the failure in both cases.
    Conclude(false);
}

void PlayerStateManager::Conclude(bool isInSync) {
    SetSyncRequired(!isInSync);
    // The member is emptied before the callback runs. The callback can thus start another
    // validation without its new callback being wiped out.
    std::exchange(syncResultCallback, {})(isInSync);
}

bool PlayerStateManager::ValidateOnPlayerStatsRecieved(const BaseServiceCall& purchase, const PlayerStatsTO& serverStatsTo) {
    const PlayerStatsTO& client = *Stats().PlayerStatsTO();
    // If the record is out of date or the coins are already known to differ, a comparison would
    // prove nothing, so the purchase passes. The server's record isn't stored here in either case.
    if (!Stats().IsComparable(purchase) || client.IsEqualTO(serverStatsTo)) {
        WarnOfInvitationalMismatch(serverStatsTo, client);
        return true;
    }
    LogMismatch(serverStatsTo, client);
    BackendGatewayErrorHandler::ShowServiceErrorPopup(BackendGatewayErrorHandler::MissedPlay(),
                                                      "PlayerStateManager.ValidateOnPlayerStatsRecieved",
                                                      "Server and Client PlayerStatsTO are not equal.");
    return false;
}

bool PlayerStateManager::OnPlayerAccountLinked(const BaseServiceCall& link, const Ptr<PlayerStatsTO>& linkedStatsTo) {
    // ChangePlayer puts a new record in place of this one, so the pointer still shows the old
    // balances below.
    const Ptr<PlayerStatsTO> before = Stats().PlayerStatsTO();
    const bool isAnother = before->PlayerId != linkedStatsTo->PlayerId;
    // SetPlayerStatsTO would refuse a record with another id, so a change of player has to go
    // through ChangePlayer directly.
    if (isAnother) Stats().ChangePlayer(linkedStatsTo);
    // Linking an account pays a bonus. If the record from the reply can't be used, the player's coins don't include that bonus yet.
    else if (!Stats().SetPlayerStatsTO(link, linkedStatsTo)) Stats().OnCoinsDiffer();
    CommitState(true);
    // With 1,000 coins before and 1,500 after, the event carries 500. It is negative if the linked
    // player has fewer coins, and isn't sent if the amounts are equal.
    if (const std::int64_t gain = Saturate::Subtract(Stats().RegularCurrency(), before->RegularCurrency))
        GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnRegularCurrencyChange, gain);
    return isAnother;
}

std::string PlayerStateManager::TryToGetPlayerIdFromAvailableSources() {
    if (const std::string running = CorvaneEngine::PlayerId(); !running.empty()) return running;
    for (const char* ending : {"", ".bak"}) {
        const auto stored = ReadStateFile(AssetsManifest::PersistentPlayerStateFilePath() + ending);
        // The backup is read only if the file gives no record. The record needn't pass
        // IsValidState, as only the id is wanted here.
        if (stored && !stored->PlayerStats.IsEmpty() && stored->PlayerStats[0]) return stored->PlayerStats[0]->PlayerId;
    }
    return "";
}

}
