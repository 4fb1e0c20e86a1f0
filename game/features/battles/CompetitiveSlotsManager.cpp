#include "game/features/battles/CompetitiveSlotsManager.h"

#include "framework/core/config/RowNamed.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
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
#include "game/features/battles/BattlesSettings.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/features/battles/views/room/BattleBetView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using Manager = CompetitiveSlotsManager;
using Message = CorvaneSocketsEventsEnum;

constexpr double PingSeconds = 5, ValidationDelaySeconds = 1, ForcedRestartSeconds = 10;

const StartUpStep startUp(StartUp::Battles, RegisterNew<CompetitiveSlotsManager, IBattles>);
const ApplicationHooks<CompetitiveSlotsManager> hooks({.shutDown = [](CompetitiveSlotsManager&) {
    GameEngine::GameServicesManager()->UnregisterService<CompetitiveSlotsManager>(false);
}});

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

}

CompetitiveSlotsManager& Battles() { return *GameEngine::GetService<CompetitiveSlotsManager>(); }

void CompetitiveSlotsManager::OnCreated() {
    state = GameEngine::GetStateController<BattlesState>();
    const auto settings = GameSettings<BattlesSettings>();
    gamesCost = Cost::Tiers({settings.CompetitiveMultipliers(), settings.CompetitiveGameGemCost(), settings.CompetitiveBetLockLevels(),
                             settings.CompetitiveRanksEconomy(), settings.CompetitiveMinBet()});
    Listen(true);
    SpeakAfter(PingSeconds);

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
    nextWord.Stop();
    NodeMessagesReceiver::Destroy();
}

Ref<IMessagingManager> CompetitiveSlotsManager::TargetMessagingManager() const {
    return GameEngine::FindService<CompetitiveSocketManager>();
}
bool CompetitiveSlotsManager::IsConnected() const { return TargetMessagingManager() && TargetMessagingManager()->IsConnected(); }

std::string CompetitiveSlotsManager::ServiceReport() const {
    return Format("{0}, battle [{1}], spin {2} of {3}, {4:n0} to {5:n0}", Phase(), CurrentGameId(), CurrentNumberOfPlayedSpins(),
                  TotalNumberOfSpins(), currentPlayerBalance, OpponentBalance());
}

template <class Data> bool CompetitiveSlotsManager::Send(CorvaneSocketsEventsEnum event, Data data) {
    data.PID = CorvaneEngine::PlayerId();
    return IsConnected() && TargetMessagingManager()->Send(event, data);
}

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

std::string CompetitiveSlotsManager::GameLogoOf(const Ptr<SlotsConfigVO>& game) {
    const Ptr<CompetitiveGameInfoVO> row = game ? BattleRowOf(*game) : nullptr;
    return row ? row->GameLogo : "";
}

// The search for an opponent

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
    const bool isSent = !CurrentCompetitiveGameSTO() &&
                        Send(Message::REQUEST_MATCH,
                             CompititiveRequestGameSTOData{{}, cost.BetMultiplier, game->Id, spins, CorvaneEngine::GameConfigVersion()});
    if (!isSent) {
        EndSearch(Event::OnFindGameRequestFailed);
        return false;
    }
    state->Enter(BattlePhase::Searching);
    GameEngine::Dispatch<Event>(Event::OnFindGameRequestSent);
    return true;
}

void CompetitiveSlotsManager::RequestCancelGame() {
    if (FailStart()) return;
    EndSearch(nullptr);
    Send<CompetitiveCancelFindGameRequestSTOData>(Message::CANCEL_FIND_MATCH);
}

void CompetitiveSlotsManager::EndSearch(const char* eventType) {
    if (IsSearching()) state->Enter(BattlePhase::Idle);
    if (eventType) GameEngine::Dispatch<Event>(eventType);
}

void CompetitiveSlotsManager::OnValidatePlayerReadyMessage() {
    const bool isSent = Send(Message::GAME_START_PLAYER_READY_RESPONSE, OutboundValidatePlayerReadyMessage{{}, IsSearching()});
    if (!IsSearching()) return;
    if (isSent) state->Enter(BattlePhase::Starting);
    GameEngine::Dispatch<Event>(Event::OnPlayerReadyRequest);
}

// Makes the game restart, and returns true, if the connection has broken while a battle was starting. Only a restart shows whether the
// backend has taken the stake.
bool CompetitiveSlotsManager::FailStart() {
    if (Phase() != BattlePhase::Starting) return false;
    Fail("CompetitiveSlotsManager.FailStart", "The connection broke while a battle was starting.");
    return true;
}

void CompetitiveSlotsManager::OnCancelFindMatchMessage(Ptr<CompetitiveCancelFindGameResponseSTO> message) {
    if (message->Success) EndSearch(Event::OnCancelFindGameSuccess);
}

void CompetitiveSlotsManager::OnSocketsErrorMessage(Ptr<InboundCompetitiveErrorMessage> message) {
    switch (message->ErrorCodeEnum()) {
    case CorvaneSocketErrorCodesEnum::PLAYER_ALREADY_IN_GAME: // he battles on another device; a restart takes him into that battle
        state->Enter(BattlePhase::Failed);
        EndSearch(Event::OnFindGameRequestFailed);
        return BackendGatewayErrorHandler::ShowServiceErrorPopup(BackendGatewayErrorHandler::MissedPlay(),
                                                                 "CompetitiveSlotsManager.OnSocketsErrorMessage");
    case CorvaneSocketErrorCodesEnum::PLAYER_ALREADY_IN_QUEUE: return EndSearch(Event::OnFindGameRequestFailed);
    case CorvaneSocketErrorCodesEnum::COMPETITIVE_DISABLED: return EndSearch(Event::OnCompetitiveDisabled);
    default: return EndSearch(nullptr);
    }
}

// Called if the battle could not start. Another device of the player may have spent the coins for the stake, so `OnCoinsDiffer` fetches the
// true balance.
void CompetitiveSlotsManager::OnGameStartErrorMsg() {
    EndSearch(Event::OnFindGameRequestFailed);
    CorvaneEngine::PlayerStats()->OnCoinsDiffer();
}

void CompetitiveSlotsManager::OnStartMatchMsg(Ptr<CompetitiveGameInfoSTO> game) {
    if (!game->GetCurrentPlayerInfo() || !game->GetOpponentInfo() || game->GameId == CurrentGameId()) return;
    state->Play(game);
    RefreshCurrentCompetitiveGameSto();
    selectedNumberOfSpins = game->Spins;

    const auto& settings = GameSettings();
    const std::int64_t charge = Saturate::Subtract(0, selectedCost.TotalCost(game->Spins));
    const int betLevel = gamesCost.FindIndex([&](const Cost& tier) { return tier.BetMultiplier == game->BetMultiplier; }) + 1;
    StoreCurrency(settings.RegularCurrencyId(), charge);
    CorvaneEngine::PlayerStats()->CoinsSpendingToLoyaltyFragments(charge, ValidBetLevelForGemCollection(betLevel, false, true));
    StoreCurrency(settings.PremiumCurrencyId(), -selectedCost.GemCost);
    GameEngine::Dispatch<Event>(Event::OnNewGameReadyToStart);
    SpeakAfter(PingSeconds);
}

void CompetitiveSlotsManager::RefreshCurrentCompetitiveGameSto() {
    selectedGame = PlayerSlotsConfigVo();
    selectedCost = CostOf(*CurrentCompetitiveGameSTO());
    currentPlayerBalance = PlayerInfo() ? PlayerInfo()->CurrentBalance : 0;
}

bool CompetitiveSlotsManager::LoadPlayerGame() {
    if (!CurrentCompetitiveGameSTO()) return false;
    RefreshCurrentCompetitiveGameSto();
    CorvaneEngine::SetGameMode(GameMode::Battle); // also leaves the high-roller room, which has a mode of its own
    Modules()->LoadCasinoGame(Game(), selectedCost.MinBet, selectedCost.BetMultiplier, CurrentGameId(), CasinoGameLoadSource::Competitive);
    return true;
}

void CompetitiveSlotsManager::ReloadCompetitiveCasinoGame() {
    RefreshCurrentCompetitiveGameSto();
    Modules()->ReloadCompetitiveCasinoGame();
}

Ptr<CompetitivePlayerInfo> CompetitiveSlotsManager::PlayerInfo() const {
    return CurrentCompetitiveGameSTO() ? CurrentCompetitiveGameSTO()->GetCurrentPlayerInfo() : nullptr;
}
Ptr<CompetitivePlayerInfo> CompetitiveSlotsManager::OpponentInfo() const {
    return CurrentCompetitiveGameSTO() ? CurrentCompetitiveGameSTO()->GetOpponentInfo() : nullptr;
}
CasinoGamesEnum CompetitiveSlotsManager::Game() const { return selectedGame ? selectedGame->CasinoGamesEnum() : CasinoGamesEnum::None; }
std::int64_t CompetitiveSlotsManager::TotalPot() const { return Saturate::Add(currentPlayerBalance, OpponentBalance()); }
bool CompetitiveSlotsManager::IsPlayerWinning() const {
    return PlayerInfo() && OpponentInfo() && PlayerInfo()->CurrentBalance > OpponentBalance();
}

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
    if (!PlayerInfo() || Phase() == BattlePhase::Over) return;
    if (!playerInfo.IsNull()) CurrentCompetitiveGameSTO()->OnSpinMessage(FromJsonValue<CompetitivePlayerInfo>(playerInfo));
    PlayerInfo()->LastUpdate = updateStamp;
}

// Called when the backend has refused a spin, for example because it has already played the player's spins itself. Asks for the battle's
// state. Setting `LastUpdate` to 0 lets the answer load the machine again.
void CompetitiveSlotsManager::OnSpinRefused() {
    if (!PlayerInfo() || Phase() == BattlePhase::Over) return;
    PlayerInfo()->LastUpdate = 0;
    LoseTouch("Spin refused");
    SendValidateGameRequest();
}

// Adds a win to what the player has won in the battle. The backend's record may already include this win, so the sum is limited to its
// `CurrentBalance`.
void CompetitiveSlotsManager::OnSpinPay(std::int64_t amount) {
    if (PlayerInfo()) currentPlayerBalance = std::min(Saturate::Add(currentPlayerBalance, amount), PlayerInfo()->CurrentBalance);
    GameEngine::DispatchEvent(Event::OnLocalSpinPay);
}

void CompetitiveSlotsManager::OnResultRendered() {
    Send<OutboundResultRenderedMessage>(Message::CLIENT_RESULT_RENDERED);
    SpeakAfter(PingSeconds);
    if (CanSpin()) return;
    Report([&](auto& analytics) {
        analytics.RecordBattlePlayerSpinsEnded(CurrentGameId(), OpponentInfo() ? OpponentInfo()->CurrentSpin : 0);
    });
}

void CompetitiveSlotsManager::OnSpinUpdateMessage(Ptr<CompetitivePlayerInfo> entry) {
    const Ptr<CompetitiveGameInfoSTO>& game = CurrentCompetitiveGameSTO();
    if (entry->MsgTime < lastMatchUpdateTimestamp || !game || (entry->GameId == game->GameId && game->IsDecided())) return;
    lastMatchUpdateTimestamp = entry->MsgTime;
    game->OnSpinMessage(entry);
    GameEngine::Dispatch<Event>(Event::OnGameUpdateMessage, game);
}

bool CompetitiveSlotsManager::HasMissedSpins(const CompetitiveGameInfoSTO& latest) const {
    const Ptr<CompetitivePlayerInfo> servers = latest.GetCurrentPlayerInfo();
    return !PlayerInfo() || (servers && PlayerInfo()->IsYoungerThan(*servers));
}

void CompetitiveSlotsManager::OnMatchCompletedMessage(Ptr<CompetitiveGameInfoSTO> game) {
    // Each battle must end only once, as `End` adds the player's winnings.
    if (game->GameId != CurrentGameId() || CurrentCompetitiveGameSTO()->IsDecided()) return;
    const bool hasMissedSpins = HasMissedSpins(*game);
    state->End(game);
    GameEngine::Dispatch<Event>(Event::OnGameUpdateMessage, game);
    GameEngine::Dispatch<Event>(Event::OnGameCompleted, game, hasMissedSpins);
}

void CompetitiveSlotsManager::ClearCurrentGame() {
    state->OnSeen();
    currentPlayerBalance = 0;
    selectedCost = {};
    selectedGame = nullptr;
    selectedNumberOfSpins = 0;
}

void CompetitiveSlotsManager::RequestSendEmote(const Ptr<EmoteInfoVO>& emote) {
    Send(Message::EMOTE_INTO_SERVER, OutboundEmoteMessageSTO{{}, emote->Id});
    Report([&](auto& analytics) { analytics.RecordBattleSendEmote(CurrentGameId(), emote->Id); });
    SpeakAfter(PingSeconds);
    GameEngine::Dispatch<Event>(Event::OnRequestSendEmoteSuccess, emote);
}

void CompetitiveSlotsManager::OnEmoteReceivedMessage(Ptr<InboundEmoteMessageSTO> message) {
    if (const auto emote = GameEngine::GetVOList<EmoteInfoVO>().Find([&](const auto& row) { return row->Id == message->EmoteVoId; }))
        GameEngine::Dispatch<Event>(Event::OnInboundEmoteReceived, emote);
}

// Losing the connection to a battle, and rejoining it

void CompetitiveSlotsManager::SpeakAfter(double seconds) {
    nextWord.Stop();
    nextWord = CallAfter(seconds, {this, &Manager::Speak});
}

// Sends a ping, or asks to rejoin the battle, again and again: a message or its answer may be lost when a socket breaks.
void CompetitiveSlotsManager::Speak() {
    if (Phase() == BattlePhase::Playing) Send<OutboundPingMessageSTO>(Message::PING_INTO_SERVER);
    if (Phase() == BattlePhase::Away) Send(Message::VALIDATE_ONGOING_GAME_REQUEST, ValidateOngoingGameRequestSTO{{}, CurrentGameId()});
    SpeakAfter(PingSeconds);
}

void CompetitiveSlotsManager::SendValidateGameRequest() {
    if (Phase() == BattlePhase::Left || Phase() == BattlePhase::Playing) state->Enter(BattlePhase::Away);
    SpeakAfter(0);
}

void CompetitiveSlotsManager::OnMessagingManagerDisconnectedEvent() {
    if (FailStart()) return;
    if (IsSearching()) EndSearch(Event::OnFindGameRequestFailed);
    if (Phase() == BattlePhase::Playing) LoseTouch("Disconnected from sockets");
}

void CompetitiveSlotsManager::LoseTouch(std::string_view source) {
    state->Enter(BattlePhase::Away);
    NoteDisconnection(source);
    GameEngine::Dispatch<Event>(Event::OnDisconnectedFromMatch);
}

void CompetitiveSlotsManager::NoteDisconnection(std::string_view source) {
    lastDisconnectionTime = DateTime::UtcNow();
    Report([&](auto& analytics) { analytics.RecordBattleDisconnected(CurrentGameId(), IsPlayerWinning(), source); });
}

// Called when the socket is open again. Messages that the backend has sent in between are lost, so asks for the battle's state.
void CompetitiveSlotsManager::OnMessagingManagerConnectedEvent() {
    if (FailStart()) return;
    if (IsSearching()) return void(FindGame(selectedCost, selectedGame, selectedNumberOfSpins));
    if (Phase() == BattlePhase::Playing) state->Enter(BattlePhase::Away);
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    if (lobby && (Phase() == BattlePhase::Left || Phase() == BattlePhase::Over)) {
        lobby->MakeDue(LobbyCheck::LastBattle);
        CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby(); // a purchase in an open window needs the true balance
    }
    SpeakAfter(ValidationDelaySeconds);
}

void CompetitiveSlotsManager::OnValidateOngoingGameResponseMsg(Ptr<ValidateOngoingGameResponseSTO> message) {
    if (!message->IsValid)
        return Fail("CompetitiveSlotsManager.OnValidateOngoingGameResponseMsg",
                    "Ongoing multiplayer game is not valid, this is an expected error in case of player disconnection.");
    if (Phase() != BattlePhase::Away) return;
    GameEngine::Dispatch<Event>(Event::OnValidGameResponse);
    Send(Message::PLAYER_RECONNECT_TO_GAME_REQUEST, ValidateOngoingGameRequestSTO{{}, CurrentGameId()});
}

void CompetitiveSlotsManager::OnPlayerReconnectedToGameMessage(Ptr<PlayerReconnectedInfoSTO> message) {
    const Ptr<CompetitiveGameInfoSTO> latest = message->GetLatestInfo();
    if (!message->IsValid || !latest || !latest->GetCurrentPlayerInfo() || !latest->GetOpponentInfo())
        return Fail("CompetitiveSlotsManager.OnPlayerReconnectedToGameMessage",
                    "Received a null/invalid last update from competitive server.");
    if (Phase() != BattlePhase::Away) return;

    const bool needsSoftReload = HasMissedSpins(*latest);
    RecordBattleReconnectedToAnalytics(false, needsSoftReload, true);
    if (latest->IsDecided()) return OnMatchCompletedMessage(latest);
    if (!needsSoftReload) {
        GameEngine::DebugMsg("OnPlayerReconnectedToGameMessage is valid state CLIENT = {0}\n Server = {1}", ToJson(PlayerInfo()),
                             ToJson(latest->GetCurrentPlayerInfo()));
        latest->OnSpinMessage(PlayerInfo()); // the player may have begun another spin meanwhile, so keep the client's record of him
    }
    state->Play(latest);
    GameEngine::Dispatch<Event>(Event::OnPlayerReconnectedToMatchMessage, latest, needsSoftReload);
}

void CompetitiveSlotsManager::Fail(std::string_view source, std::string_view message) {
    state->Enter(BattlePhase::Failed);
    RecordBattleReconnectedToAnalytics(true, false, false);
    GameEngine::Dispatch<Event>(Event::OnInvalidGameResponse);
    BackendGatewayErrorHandler::ShowServiceErrorPopup(nullptr, source, message, "None", CurrentGameId());
}

void CompetitiveSlotsManager::RecordBattleReconnectedToAnalytics(bool requiresReload, bool requiresSoftReload, bool isValid) const {
    Report([&](auto& analytics) {
        analytics.RecordBattleReconnected(CurrentGameId(), requiresReload, requiresSoftReload, Phase() == BattlePhase::Over,
                                          SecondsSince(lastDisconnectionTime), isValid);
    });
}

void CompetitiveSlotsManager::OnApplicationPauseChangeEvent(const GameEngineEvent& event) {
    if (!event.IsPaused || (Phase() != BattlePhase::Playing && Phase() != BattlePhase::Away)) return;
    NoteDisconnection("App Backgrounded");
    GameEngine::SetIsRequestReloadOnAppResume(true);
}

void CompetitiveSlotsManager::OnBlockGameEvent() {
    if (CurrentGameId().empty() && !IsFatalError()) return;
    if (const auto socket = TargetMessagingManager()) socket->Disconnect();
    GameEngine::SetIsRequestReloadOnAppResume(true);
    CallAfter(ForcedRestartSeconds, {this, [] { GameEngine::Reload(); }});
}

}
