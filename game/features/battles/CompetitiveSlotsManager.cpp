#include "game/features/battles/CompetitiveSlotsManager.h"

#include "framework/core/config/RowNamed.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/ui/popups/IModalPopupView.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/logic/GemBets.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/data/player/SideLine.h"
#include "game/features/battles/BattlesSettings.h"
#include "game/features/battles/BattlesState.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/features/battles/views/room/BattleBetView.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using Manager = CompetitiveSlotsManager;
using Message = CorvaneSocketsEventsEnum;

// As long as a dead line can go unnoticed, and the socket that replaces it can try.
constexpr double StartPatienceSeconds = 60;
constexpr double PingSeconds = 5, ValidationDelaySeconds = 1, ForcedRestartSeconds = 10;

const StartUpStep startUp(StartUp::Battles, RegisterNew<CompetitiveSlotsManager, IBattles>);
const SideLine line([] {
    const auto* battles = GameEngine::FindService<CompetitiveSlotsManager>();
    return battles && battles->IsMoneyUnderWay();
});
const ApplicationHooks<CompetitiveSlotsManager> hooks({.shutDown = [](CompetitiveSlotsManager&) {
    GameEngine::GameServicesManager()->UnregisterService<CompetitiveSlotsManager>(false);
}});

BattlesState& State() { return *GameEngine::GetStateController<BattlesState>(); }
Ref<CorvaneGameModulesManger> Modules() { return GameEngine::GetService<CorvaneGameModulesManger>(); }

Ptr<CompetitiveGameInfoVO> BattleRowOf(const SlotsConfigVO& game) { return RowNamed<CompetitiveGameInfoVO>(game.CompetitiveGameInfoId); }

void StoreCurrency(const std::string& currencyId, std::int64_t amount) {
    GameEngine::GetService<IStorageManager>()->Store(BaseStorageItem::FromStorageItemSTO({currencyId, amount}));
}

template <class Record> void Report(Record record) {
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) Guarded([&] { record(*analytics); });
}

std::int64_t SecondsSince(const std::optional<DateTime>& time) {
    return time ? (DateTime::UtcNow() - *time).WholeMilliseconds() / 1000 : -1;
}

void Restart(Running& timer, double seconds, Delegate<void()> action) {
    timer.Stop();
    timer = CallAfter(seconds, std::move(action));
}

}

CompetitiveSlotsManager& Battles() { return *GameEngine::GetService<CompetitiveSlotsManager>(); }

void CompetitiveSlotsManager::OnCreated() {
    const auto settings = GameSettings<BattlesSettings>();
    gamesCost = Cost::Tiers({settings.CompetitiveMultipliers(), settings.CompetitiveGameGemCost(), settings.CompetitiveBetLockLevels(),
                             settings.CompetitiveRanksEconomy(), settings.CompetitiveMinBet()});
    // A decided battle is in the balance that came with it.
    if (const auto pending = State().PendingCompetitiveGameInfo(); pending && !pending->IsDecided())
        RefreshCurrentCompetitiveGameSto(pending);
    Listen(true);

    ListenToMessage<InboundValidatePlayerReadyMessage>(Message::GAME_START_PLAYER_READY_REQUEST,
                                                       {this, &Manager::OnValidatePlayerReadyMessage});
    ListenToMessage<CompetitiveCancelFindGameResponseSTO>(Message::CANCEL_FIND_MATCH_RESPONSE, {this, &Manager::OnCancelFindMatchMessage});
    ListenToMessage<InboundCompetitiveErrorMessage>(Message::ERROR, {this, &Manager::OnSocketsErrorMessage});
    ListenToMessage<CompetitiveGameInfoSTO>(Message::START_GAME, {this, &Manager::OnStartMatchMsg});
    ListenToMessage<CompetitiveGameStartErrorSTO>(Message::GAME_START_ERROR, {this, &Manager::OnGameStartErrorMsg});
    ListenToMessage<ValidateOngoingGameResponseSTO>(Message::VALIDATE_ONGOING_GAME_RESPONSE,
                                                    {this, &Manager::OnValidateOngoingGameResponseMsg});
    ListenToMessage<CompetitivePlayerInfo>(Message::SPIN_UPDATE_MSG, {this, &Manager::OnSpinUpdateMessage});
    ListenToMessage<CompetitiveGameInfoSTO>(Message::GAME_COMPLETED_MSG, {this, &Manager::OnMatchCompletedMessage});
    ListenToMessage<PlayerReconnectedInfoSTO>(Message::PLAYER_RECONNECT_TO_GAME_RESPONSE,
                                              {this, &Manager::OnPlayerReconnectedToGameMessage});
    ListenToMessage<InboundEmoteMessageSTO>(Message::EMOTE_OUT_OF_SERVER, {this, &Manager::OnEmoteReceivedMessage});
}

void CompetitiveSlotsManager::Listen(bool isOn) {
    ToggleListener(isOn, CompetitiveMessagingManagerEvent::OnConnected, {this, &Manager::OnMessagingManagerConnectedEvent});
    ToggleListener(isOn, CompetitiveMessagingManagerEvent::OnDisconnected, {this, &Manager::OnMessagingManagerDisconnectedEvent});
    ToggleListener(isOn, GameEngineEvent::OnApplicationPauseChange, {this, &Manager::OnApplicationPauseChangeEvent});
    ToggleListener(isOn, BackendGatewayErrorHandler::OnBlockGameEvent, {this, &Manager::OnBlockGameEvent});
}

void CompetitiveSlotsManager::Destroy() {
    Listen(false);
    for (Running* timer : {&pingServerTimedTask, &reconnectionValidationTimedTask, &forceRestartTimedTask}) timer->Stop();
    NodeMessagesReceiver::Destroy();
}

Ref<IMessagingManager> CompetitiveSlotsManager::TargetMessagingManager() const {
    return GameEngine::FindService<CompetitiveSocketManager>();
}
bool CompetitiveSlotsManager::IsConnected() const { return TargetMessagingManager() && TargetMessagingManager()->IsConnected(); }

std::string CompetitiveSlotsManager::ServiceReport() const {
    if (!currentGame) return isSearching ? "Searching" : "No battle";
    return Format("Battle [{0}], spin {1} of {2}, {3:n0} to {4:n0}", CurrentGameId(), CurrentNumberOfPlayedSpins(), TotalNumberOfSpins(),
                  currentPlayerBalance, OpponentBalance());
}

template <class Data> bool CompetitiveSlotsManager::Send(CorvaneSocketsEventsEnum event, Data data) {
    data.PID = CorvaneEngine::PlayerId();
    return IsConnected() && TargetMessagingManager()->Send(event, data);
}

// Stakes and games

auto CompetitiveSlotsManager::GetCost(std::int64_t betMultiplier, std::int64_t minBet) const -> std::optional<Cost> {
    const int index = gamesCost.FindIndex([&](const Cost& tier) { return tier.BetMultiplier == betMultiplier && tier.MinBet == minBet; });
    return index < 0 ? std::nullopt : std::optional(gamesCost[index]);
}

auto CompetitiveSlotsManager::CostOf(const CompetitiveGameInfoSTO& game) const -> Cost {
    return GetCost(game.BetMultiplier, game.MinBet).value_or(Cost{.BetMultiplier = game.BetMultiplier, .MinBet = game.MinBet});
}

bool CompetitiveSlotsManager::IsBetLevelUnlocked(const Cost& tier) {
    return CorvaneEngine::PlayerStats()->PlayerLevel() >= tier.UnlockLevel;
}
bool CompetitiveSlotsManager::IsUnlocked(const CompetitiveGameInfoVO& row) {
    return CorvaneEngine::PlayerStats()->PlayerLevel() >= row.UnlockLevel;
}

List<Ptr<SlotsConfigVO>> CompetitiveSlotsManager::AllCompetitiveGamesList() {
    List<Ptr<SlotsConfigVO>> games = GameEngine::GetVOList<SlotsConfigVO>().Where(
        [](const auto& game) { return game->GameModeEnum() == SlotsGameModeEnum::Standard && BattleRowOf(*game); });
    std::ranges::stable_sort(games, {}, [](const auto& game) { return BattleRowOf(*game)->DisplayOrder; });
    return games;
}

std::string CompetitiveSlotsManager::GameLogoOf(const Ptr<SlotsConfigVO>& game) {
    const Ptr<CompetitiveGameInfoVO> row = game ? BattleRowOf(*game) : nullptr;
    return row ? row->GameLogo : "";
}

// The search

void CompetitiveSlotsManager::OpenBattleBetPopup(CasinoGamesEnum game) {
    const Ptr<CompetitiveGameInfoVO> row = GetCompetitiveGameInfoVO(game);
    if (!row || IsUnlocked(*row)) return BattleBetView::Open(game);
    if (const auto lobby = PlayerHomeController::CurrentHomeView()) lobby->ToggleLobbyBarForSdIfApplicable(true, false);
    ShowMessageBox(Format(GameEngine::GetLocalizedString("BattleGameLockedContent"), row->UnlockLevel),
                   {.title = "BattleGameLockedTitle", .confirmText = "Okay"});
}

bool CompetitiveSlotsManager::FindGame(const Cost& cost, const Ptr<SlotsConfigVO>& game, int spins) {
    if (!game) return false;
    selectedCost = cost;
    selectedGame = game;
    selectedNumberOfSpins = spins;
    awaitedStart.Stop();
    const bool isSent = isSearching = Send(
        Message::REQUEST_MATCH, CompititiveRequestGameSTOData{{}, cost.BetMultiplier, game->Id, spins, CorvaneEngine::GameConfigVersion()});
    GameEngine::Dispatch<Event>(isSent ? Event::OnFindGameRequestSent : Event::OnFindGameRequestFailed);
    return isSent;
}

void CompetitiveSlotsManager::RequestCancelGame() {
    if (HasMissedStart()) return;
    isSearching = false;
    Send<CompetitiveCancelFindGameRequestSTOData>(Message::CANCEL_FIND_MATCH);
}

void CompetitiveSlotsManager::EndSearch(const char* eventType) {
    isSearching = false;
    awaitedStart.Stop();
    if (eventType) GameEngine::Dispatch<Event>(eventType);
}

void CompetitiveSlotsManager::OnValidatePlayerReadyMessage() {
    const bool isSent = Send(Message::GAME_START_PLAYER_READY_RESPONSE, OutboundValidatePlayerReadyMessage{{}, isSearching});
    if (!isSearching) return;
    if (isSent) Restart(awaitedStart, StartPatienceSeconds, {this, [] {}});
    GameEngine::Dispatch<Event>(Event::OnPlayerReadyRequest);
}

// Once the player is ready, the backend may have begun the battle and taken the stake. Without its word, only a new start tells.
bool CompetitiveSlotsManager::HasMissedStart() {
    if (!awaitedStart) return false;
    awaitedStart.Stop();
    GiveUp("CompetitiveSlotsManager.HasMissedStart", "The connection broke while a battle was starting.");
    return true;
}

void CompetitiveSlotsManager::OnCancelFindMatchMessage(Ptr<CompetitiveCancelFindGameResponseSTO> message) {
    if (message->Success) EndSearch(Event::OnCancelFindGameSuccess);
}

void CompetitiveSlotsManager::OnSocketsErrorMessage(Ptr<InboundCompetitiveErrorMessage> message) {
    switch (message->ErrorCodeEnum()) {
    case CorvaneSocketErrorCodesEnum::PLAYER_ALREADY_IN_GAME: // on another device; a new start leads him there
        isFatalError = true;
        EndSearch(Event::OnFindGameRequestFailed);
        return BackendGatewayErrorHandler::ShowServiceErrorPopup(BackendGatewayErrorHandler::MissedPlay(),
                                                                 "CompetitiveSlotsManager.OnSocketsErrorMessage");
    case CorvaneSocketErrorCodesEnum::PLAYER_ALREADY_IN_QUEUE: return EndSearch(Event::OnFindGameRequestFailed);
    case CorvaneSocketErrorCodesEnum::COMPETITIVE_DISABLED: return EndSearch(Event::OnCompetitiveDisabled);
    default: return EndSearch(nullptr);
    }
}

// Another device of his may have spent the coins that he sees here.
void CompetitiveSlotsManager::OnGameStartErrorMsg() {
    EndSearch(Event::OnFindGameRequestFailed);
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
}

// The battle

void CompetitiveSlotsManager::OnStartMatchMsg(Ptr<CompetitiveGameInfoSTO> game) {
    if (!game->GetCurrentPlayerInfo() || !game->GetOpponentInfo() || game->GameId == CurrentGameId()) return;
    isSearching = isPaidOut = isDisconnectedFromSockets = false;
    awaitedStart.Stop();
    isConnectedToGame = true;
    timeOfSpinsEnded.reset();
    RefreshCurrentCompetitiveGameSto(game);
    selectedNumberOfSpins = game->Spins;

    const auto& settings = GameSettings();
    const std::int64_t charge = Saturate::Subtract(0, selectedCost.TotalCost(game->Spins));
    const int betLevel = gamesCost.FindIndex([&](const Cost& tier) { return tier.BetMultiplier == game->BetMultiplier; }) + 1;
    StoreCurrency(settings.RegularCurrencyId(), charge);
    CorvaneEngine::PlayerStats()->CoinsSpendingToLoyaltyFragments(charge, ValidBetLevelForGemCollection(betLevel, false, true));
    StoreCurrency(settings.PremiumCurrencyId(), -selectedCost.GemCost);
    GameEngine::Dispatch<Event>(Event::OnNewGameReadyToStart);
    StartPingTask();
}

void CompetitiveSlotsManager::RefreshCurrentCompetitiveGameSto(const Ptr<CompetitiveGameInfoSTO>& game) {
    currentGame = game;
    selectedGame = PlayerSlotsConfigVo();
    selectedCost = CostOf(*game);
    currentPlayerBalance = PlayerInfo() ? PlayerInfo()->CurrentBalance : 0;
    confirmedBalance = std::max(confirmedBalance, currentPlayerBalance);
}

Ptr<CompetitiveGameInfoSTO> CompetitiveSlotsManager::UnseenGame() {
    const Ptr<CompetitiveGameInfoSTO> told = State().PendingCompetitiveGameInfo();
    if (!currentGame) return told;
    if (told && told->GameId == CurrentGameId() && told->IsDecided()) currentGame = told;
    if (!goesOnWithoutBattle || currentGame->IsDecided() || IsConnected()) return currentGame;
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby(); // it may have ended by now
    return nullptr;
}

bool CompetitiveSlotsManager::LoadPlayerGame() {
    reconnectionValidationTimedTask.Stop();
    if (!currentGame) return false;
    goesOnWithoutBattle = false;
    RefreshCurrentCompetitiveGameSto(currentGame);
    CorvaneEngine::SetGameMode(GameMode::Battle); // he may come back to it from the lobby, or from a room with other bets
    // A new game would drop the feature that he was in.
    State().HasUnfinishedCompetitiveGame = CurrentNumberOfPlayedSpins() > 0;
    Modules()->LoadCasinoGame(Game(), selectedCost.MinBet, selectedCost.BetMultiplier, CurrentGameId(), CasinoGameLoadSource::Competitive);
    return true;
}

void CompetitiveSlotsManager::ReloadCompetitiveCasinoGame() {
    reconnectionValidationTimedTask.Stop();
    State().HasUnfinishedCompetitiveGame = true;
    StartPingTask();
    Modules()->ReloadCompetitiveCasinoGame();
}

bool CompetitiveSlotsManager::HasUnfinishedCompetitiveGame() const { return State().HasUnfinishedCompetitiveGame; }
CasinoGamesEnum CompetitiveSlotsManager::Game() const { return selectedGame ? selectedGame->CasinoGamesEnum() : CasinoGamesEnum::None; }
std::int64_t CompetitiveSlotsManager::TotalPot() const { return Saturate::Add(currentPlayerBalance, OpponentBalance()); }
bool CompetitiveSlotsManager::IsPlayerWinning() const {
    return PlayerInfo() && OpponentInfo() && PlayerInfo()->CurrentBalance > OpponentBalance();
}
std::int64_t CompetitiveSlotsManager::TimeSinceSpinsEnded() const { return SecondsSince(timeOfSpinsEnded); }

void CompetitiveSlotsManager::OnBaseGameSpin() {
    if (CanSpin()) ++PlayerInfo()->CurrentSpin;
}

void CompetitiveSlotsManager::OnFreeOrBonusGameSpin(int currentSpin, int totalSpins) {
    if (CanSpin()) SetFeatureSpins(currentSpin, totalSpins);
}

void CompetitiveSlotsManager::SetFeatureSpins(int current, int total) {
    if (!PlayerInfo()) return;
    PlayerInfo()->CurrentFreeSpin = current;
    PlayerInfo()->TotalFreeSpins = total;
}

void CompetitiveSlotsManager::OnSpinMessage(const JsonValue& playerInfo, std::int64_t updateStamp) {
    if (!PlayerInfo() || currentGame->IsDecided()) return;
    if (!playerInfo.IsNull()) currentGame->OnSpinMessage(FromJsonValue<CompetitivePlayerInfo>(playerInfo));
    PlayerInfo()->LastUpdate = updateStamp;
    confirmedBalance = PlayerInfo()->CurrentBalance;
}

// While the player was away, or the line silent, the backend may have played his spins for him. The reels turn until it has answered.
void CompetitiveSlotsManager::OnSpinRefused() {
    if (!currentGame || currentGame->IsDecided()) return; // the result is there already
    wasSpinRefused = true;
    isConnectedToGame = false;
    GameEngine::Dispatch<Event>(Event::OnDisconnectedFromMatch);
    SendValidateGameRequest(currentGame);
}

// A record that came while the reels were turning has this win in it already, hence the limit.
void CompetitiveSlotsManager::OnSpinPay(std::int64_t amount) {
    currentPlayerBalance = std::min(Saturate::Add(currentPlayerBalance, amount), confirmedBalance);
    if (PlayerInfo() && !currentGame->IsDecided()) PlayerInfo()->CurrentBalance = currentPlayerBalance;
    GameEngine::DispatchEvent(Event::OnLocalSpinPay);
}

void CompetitiveSlotsManager::OnResultRendered() {
    Send<OutboundResultRenderedMessage>(Message::CLIENT_RESULT_RENDERED);
    StartPingTask();
    if (CanSpin()) return;
    timeOfSpinsEnded = DateTime::UtcNow();
    Report([&](auto& analytics) {
        analytics.RecordBattlePlayerSpinsEnded(CurrentGameId(), OpponentInfo() ? OpponentInfo()->CurrentSpin : 0);
    });
}

void CompetitiveSlotsManager::OnSpinUpdateMessage(Ptr<CompetitivePlayerInfo> entry) {
    if (entry->MsgTime < lastMatchUpdateTimestamp || !currentGame || (entry->GameId == CurrentGameId() && currentGame->IsDecided())) return;
    lastMatchUpdateTimestamp = entry->MsgTime;
    currentGame->OnSpinMessage(entry);
    GameEngine::Dispatch<Event>(Event::OnGameUpdateMessage, currentGame);
}

bool CompetitiveSlotsManager::IsBehind(const CompetitiveGameInfoSTO& latest) const {
    const Ptr<CompetitivePlayerInfo> servers = latest.GetCurrentPlayerInfo();
    return !PlayerInfo() || (servers && PlayerInfo()->IsYoungerThan(*servers));
}

void CompetitiveSlotsManager::OnMatchCompletedMessage(Ptr<CompetitiveGameInfoSTO> game) {
    // Any other battle is over and paid.
    if (!currentGame || game->GameId != CurrentGameId()) return;
    reconnectionValidationTimedTask.Stop();
    pingServerTimedTask.Stop();
    const bool wasBehind = IsBehind(*game);
    currentGame = game;
    wasSpinRefused = false;
    GameEngine::Dispatch<Event>(Event::OnGameUpdateMessage, game);
    GameEngine::Dispatch<Event>(Event::OnGameCompleted, game, wasBehind);
}

void CompetitiveSlotsManager::StoreMatchWinsIfApplicable() {
    if (!currentGame || !currentGame->IsDecided() || std::exchange(isPaidOut, true)) return;
    if (const std::int64_t payout = currentGame->PayoutOf(CorvaneEngine::PlayerId()); payout > 0)
        StoreCurrency(GameSettings().RegularCurrencyId(), payout);
}

void CompetitiveSlotsManager::ClearCurrentGame() {
    State().OnGameSeen(currentGame ? currentGame : State().PendingCompetitiveGameInfo());
    State().HasUnfinishedCompetitiveGame = hasPendingValidationRequest = isPaidOut = goesOnWithoutBattle = false;
    currentGame = nullptr;
    currentPlayerBalance = confirmedBalance = 0;
    selectedCost = {};
    selectedGame = nullptr;
    selectedNumberOfSpins = 0;
}

void CompetitiveSlotsManager::RequestSendEmote(const Ptr<EmoteInfoVO>& emote) {
    Send(Message::EMOTE_INTO_SERVER, OutboundEmoteMessageSTO{{}, emote->Id});
    Report([&](auto& analytics) { analytics.RecordBattleSendEmote(CurrentGameId(), emote->Id); });
    StartPingTask();
    GameEngine::Dispatch<Event>(Event::OnRequestSendEmoteSuccess, emote);
}

void CompetitiveSlotsManager::OnEmoteReceivedMessage(Ptr<InboundEmoteMessageSTO> message) {
    if (const auto emote = GameEngine::GetVOList<EmoteInfoVO>().Find([&](const auto& row) { return row->Id == message->EmoteVoId; }))
        GameEngine::Dispatch<Event>(Event::OnInboundEmoteReceived, emote);
}

void CompetitiveSlotsManager::StartPingTask() { Restart(pingServerTimedTask, PingSeconds, {this, &Manager::PingServer}); }

void CompetitiveSlotsManager::PingServer() {
    if (!currentGame) return;
    Send<OutboundPingMessageSTO>(Message::PING_INTO_SERVER);
    StartPingTask();
}

// Losing touch, and finding it again

void CompetitiveSlotsManager::OnMessagingManagerDisconnectedEvent() {
    if (HasMissedStart()) return;
    if (isSearching) EndSearch(Event::OnFindGameRequestFailed);
    if (!currentGame) return;
    isDisconnectedFromSockets = true;
    isConnectedToGame = false;
    NoteDisconnection("Disconnected from sockets");
    GameEngine::Dispatch<Event>(Event::OnDisconnectedFromMatch);
}

void CompetitiveSlotsManager::NoteDisconnection(std::string_view source) {
    pingServerTimedTask.Stop();
    lastDisconnectionTime = DateTime::UtcNow();
    Report([&](auto& analytics) { analytics.RecordBattleDisconnected(CurrentGameId(), IsPlayerWinning(), source); });
}

// A battle that has just begun needs this on the way to its machine too. One from before a restart is the lobby's to ask for.
void CompetitiveSlotsManager::OnMessagingManagerConnectedEvent() {
    isDisconnectedFromSockets = false;
    // What the backend says about a search still goes to the dead socket that this one replaces.
    if (HasMissedStart()) return;
    if (isSearching) return void(FindGame(selectedCost, selectedGame, selectedNumberOfSpins));
    const bool isPlaying = currentGame && !currentGame->IsDecided() && (Modules()->IsInCasino() || selectedNumberOfSpins > 0);
    if (!hasPendingValidationRequest && !isPlaying) return;
    Restart(reconnectionValidationTimedTask, ValidationDelaySeconds, {this, [this] {
                                                                          if (IsConnected() && currentGame)
                                                                              SendValidateGameRequest(currentGame);
                                                                      }});
}

void CompetitiveSlotsManager::SendValidateGameRequest(const Ptr<CompetitiveGameInfoSTO>& game) {
    RefreshCurrentCompetitiveGameSto(game);
    hasPendingValidationRequest = true; // until he is back in: the socket may take question or answer with it
    Send(Message::VALIDATE_ONGOING_GAME_REQUEST, ValidateOngoingGameRequestSTO{{}, game->GameId});
}

void CompetitiveSlotsManager::OnValidateOngoingGameResponseMsg(Ptr<ValidateOngoingGameResponseSTO> message) {
    isDisconnectedFromSockets = isConnectedToGame = false;
    if (!currentGame && message->IsValid) return; // he has seen its end meanwhile
    if (!message->IsValid)
        return GiveUp("CompetitiveSlotsManager.OnValidateOngoingGameResponseMsg",
                      "Ongoing multiplayer game is not valid, this is an expected error in case of player disconnection.");
    GameEngine::Dispatch<Event>(Event::OnValidGameResponse);
    Send(Message::PLAYER_RECONNECT_TO_GAME_REQUEST, ValidateOngoingGameRequestSTO{{}, CurrentGameId()});
}

void CompetitiveSlotsManager::OnPlayerReconnectedToGameMessage(Ptr<PlayerReconnectedInfoSTO> message) {
    isDisconnectedFromSockets = false;
    const Ptr<CompetitiveGameInfoSTO> latest = message->GetLatestInfo();
    if (!message->IsValid || !latest || !latest->GetCurrentPlayerInfo() || !latest->GetOpponentInfo())
        return GiveUp("CompetitiveSlotsManager.OnPlayerReconnectedToGameMessage",
                      "Received a null/invalid last update from competitive server.");
    if (!currentGame) return;

    hasPendingValidationRequest = false;
    isConnectedToGame = true;
    const bool needsSoftReload = IsBehind(*latest);
    if (!needsSoftReload)
        GameEngine::DebugMsg("OnPlayerReconnectedToGameMessage is valid state CLIENT = {0}\n Server = {1}", ToJson(PlayerInfo()),
                             ToJson(latest->GetCurrentPlayerInfo()));
    RecordBattleReconnectedToAnalytics(false, needsSoftReload, true);
    // Its machine has nothing left to finish.
    if (needsSoftReload && latest->IsDecided() && Modules()->IsInCasino()) return OnMatchCompletedMessage(latest);
    if (std::exchange(wasSpinRefused, false) && !needsSoftReload)
        return GiveUp("CompetitiveSlotsManager.OnPlayerReconnectedToGameMessage", "The backend refuses a spin that is still to be played.");
    RefreshCurrentCompetitiveGameSto(latest);
    GameEngine::Dispatch<Event>(Event::OnPlayerReconnectedToMatchMessage, latest, needsSoftReload);
    if (needsSoftReload || !Modules()->IsInCasino()) return;
    if (latest->IsDecided()) OnMatchCompletedMessage(latest);
    else StartPingTask();
}

void CompetitiveSlotsManager::GiveUp(std::string_view source, std::string_view message) {
    isFatalError = true;
    RecordBattleReconnectedToAnalytics(true, false, false);
    GameEngine::Dispatch<Event>(Event::OnInvalidGameResponse);
    BackendGatewayErrorHandler::ShowServiceErrorPopup(nullptr, source, message, "None", CurrentGameId());
}

void CompetitiveSlotsManager::RecordBattleReconnectedToAnalytics(bool requiresReload, bool requiresSoftReload, bool isValid) const {
    Report([&](auto& analytics) {
        analytics.RecordBattleReconnected(CurrentGameId(), requiresReload, requiresSoftReload, currentGame && currentGame->IsDecided(),
                                          SecondsSince(lastDisconnectionTime), isValid);
    });
}

void CompetitiveSlotsManager::OnApplicationPauseChangeEvent(const GameEngineEvent& event) {
    if (!event.IsPaused || !currentGame || currentGame->IsDecided() || goesOnWithoutBattle) return;
    isSearching = false;
    reconnectionValidationTimedTask.Stop();
    NoteDisconnection("App Backgrounded");
    GameEngine::SetIsRequestReloadOnAppResume(true);
}

void CompetitiveSlotsManager::OnBlockGameEvent() {
    if ((CurrentGameId().empty() || goesOnWithoutBattle) && !isFatalError) return;
    if (const auto socket = TargetMessagingManager()) socket->Disconnect();
    GameEngine::SetIsRequestReloadOnAppResume(true);
    Restart(forceRestartTimedTask, ForcedRestartSeconds, {this, [] { GameEngine::Reload(); }});
}

}
