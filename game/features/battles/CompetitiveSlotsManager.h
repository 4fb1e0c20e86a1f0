#pragma once
#include "engine/core/Routine.h"
#include "engine/core/values/DateTime.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/features/battles/BattlesContract.h"
#include "game/features/battles/CompetitiveSlotsManagerEvent.h"
#include "game/features/emotes/EmoteViews.h"

namespace Com::Velquor::Corvane {

struct CompetitiveGameInfoVO;

// Runs the player's battles: two players spin as often at the same stake, and who has won more takes both winnings. The backend referees
// over the game socket; this side charges and pays the same sums, and finds its way back into a battle that it has lost touch with.
class CompetitiveSlotsManager : public NodeMessagesReceiver, public virtual IBattles, public IEmotesOwner {
public:
    using Event = CompetitiveSlotsManagerEvent;
    using Cost = CompetitiveGameCostInfo;

    Ref<IMessagingManager> TargetMessagingManager() const override;
    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Auxiliary; }
    std::string ServiceReport() const override;
    void Destroy() override;

    // Stakes and games

    const List<Cost>& GamesCost() const { return gamesCost; }
    std::optional<Cost> GetCost(std::int64_t betMultiplier, std::int64_t minBet) const;
    // The record's own figures, without shields, when the settings no longer have its tier.
    Cost CostOf(const CompetitiveGameInfoSTO& game) const;
    static bool IsBetLevelUnlocked(const Cost& tier);
    static bool IsUnlocked(const CompetitiveGameInfoVO& row);
    static List<Ptr<SlotsConfigVO>> AllCompetitiveGamesList();
    // The sprite that stands for the game in a battle; empty for none.
    static std::string GameLogoOf(const Ptr<SlotsConfigVO>& game);

    // The search

    void OpenBattleBetPopup(CasinoGamesEnum game) override;
    bool FindGame(const Cost& cost, const Ptr<SlotsConfigVO>& game, int spins);
    void RequestCancelGame();
    bool IsSearching() const { return isSearching; }
    const Cost& SelectedCost() const { return selectedCost; }
    const Ptr<SlotsConfigVO>& SelectedGame() const { return selectedGame; }
    int SelectedNumberOfSpins() const { return selectedNumberOfSpins; }
    std::int64_t BetAmount() const { return selectedCost.BetPerSpin(); }

    // The battle. All figures are 0 or empty without one.

    const Ptr<CompetitiveGameInfoSTO>& CurrentCompetitiveGameSTO() const { return currentGame; }
    std::string CurrentGameId() const { return currentGame ? currentGame->GameId : ""; }
    Ptr<CompetitivePlayerInfo> PlayerInfo() const { return currentGame ? currentGame->GetCurrentPlayerInfo() : nullptr; }
    Ptr<CompetitivePlayerInfo> OpponentInfo() const { return currentGame ? currentGame->GetOpponentInfo() : nullptr; }
    Ptr<SlotsConfigVO> PlayerSlotsConfigVo() const { return PlayerInfo() ? PlayerInfo()->SlotConfigVo() : nullptr; }
    // What the reels have shown so far; the record has a win as soon as its reply has come.
    std::int64_t CurrentPlayerBalance() const { return currentPlayerBalance; }
    std::int64_t OpponentBalance() const { return OpponentInfo() ? OpponentInfo()->CurrentBalance : 0; }
    std::int64_t TotalPot() const;
    int CurrentNumberOfPlayedSpins() const { return PlayerInfo() ? PlayerInfo()->CurrentSpin : 0; }
    int TotalNumberOfSpins() const { return currentGame ? currentGame->Spins : 0; }
    int RemainingPlayerSpins() const { return PlayerInfo() ? TotalNumberOfSpins() - CurrentNumberOfPlayedSpins() : 0; }
    bool IsPlayerWinning() const;
    // In whole seconds; -1 while he has spins left.
    std::int64_t TimeSinceSpinsEnded() const;

    // The battle to take the player back to, or to show the end of. None while he goes on without it.
    Ptr<CompetitiveGameInfoSTO> UnseenGame();
    // Its server is out of reach. The backend plays the rest for him, and he plays something else until there is a connection or news.
    void GoOnWithoutBattle() { goesOnWithoutBattle = true; }
    bool LoadPlayerGame();
    void SendValidateGameRequest(const Ptr<CompetitiveGameInfoSTO>& game);
    void ReloadCompetitiveCasinoGame();
    // Pays a battle once.
    void StoreMatchWinsIfApplicable();
    // Whether the backend may have taken a stake, or paid a battle out, that is not booked here yet.
    bool IsMoneyUnderWay() const { return isSearching || awaitedStart || (currentGame && !isPaidOut); }
    void ClearCurrentGame();
    void RequestSendEmote(const Ptr<EmoteInfoVO>& emote) override;
    // For a battle that cannot go on: the error popup, and a restart.
    void GiveUp(std::string_view source, std::string_view message);

    // For the machine

    int HighestBetLevel() const override { return gamesCost.Count(); }
    bool HasUnfinishedCompetitiveGame() const override;
    CasinoGamesEnum Game() const override;
    bool IsFatalError() const override { return isFatalError; }
    int RemainingSpins() const override { return RemainingPlayerSpins(); }
    int BetLevel() const override { return gamesCost.IndexOf(selectedCost) + 1; }
    std::int64_t LastTotalAdditionalWins() const override { return PlayerInfo() ? PlayerInfo()->LastTotalAdditionalWins : 0; }
    bool IsConnected() const override;
    bool IsConnectedToGame() const override { return isConnectedToGame && !isDisconnectedFromSockets; }
    bool CanSpin() const override { return RemainingPlayerSpins() >= 1 && isConnectedToGame; }

    void OnBaseGameSpin() override;
    void OnFreeOrBonusGameSpin(int currentSpin, int totalSpins) override;
    void OnSpinMessage(const JsonValue& playerInfo, std::int64_t updateStamp) override;
    void OnSpinRefused() override;
    void OnSpinPay(std::int64_t amount) override;
    void OnResultRendered() override;
    void OnFreeGameStarted(int spins) override { SetFeatureSpins(0, spins); }
    void OnFreeGameEnded() override { SetFeatureSpins(0, 0); }
    void OnBonusGameStarted(int spins) override { SetFeatureSpins(0, spins); }
    void OnBonusGameEnded() override { SetFeatureSpins(0, 0); }

protected:
    void OnCreated() override;

private:
    template <class Data> bool Send(CorvaneSocketsEventsEnum event, Data data = {});
    void Listen(bool isOn);
    void RefreshCurrentCompetitiveGameSto(const Ptr<CompetitiveGameInfoSTO>& game);
    void SetFeatureSpins(int current, int total);
    bool IsBehind(const CompetitiveGameInfoSTO& latest) const;

    void EndSearch(const char* eventType);
    bool HasMissedStart();
    void OnValidatePlayerReadyMessage();
    void OnCancelFindMatchMessage(Ptr<CompetitiveCancelFindGameResponseSTO> message);
    void OnSocketsErrorMessage(Ptr<InboundCompetitiveErrorMessage> message);
    void OnGameStartErrorMsg();

    void OnStartMatchMsg(Ptr<CompetitiveGameInfoSTO> game);
    void OnSpinUpdateMessage(Ptr<CompetitivePlayerInfo> entry);
    void OnMatchCompletedMessage(Ptr<CompetitiveGameInfoSTO> game);
    void OnEmoteReceivedMessage(Ptr<InboundEmoteMessageSTO> message);
    void StartPingTask();
    void PingServer();

    void OnMessagingManagerDisconnectedEvent();
    void OnMessagingManagerConnectedEvent();
    void OnValidateOngoingGameResponseMsg(Ptr<ValidateOngoingGameResponseSTO> message);
    void OnPlayerReconnectedToGameMessage(Ptr<PlayerReconnectedInfoSTO> message);
    void OnApplicationPauseChangeEvent(const GameEngineEvent& event);
    void OnBlockGameEvent();
    void NoteDisconnection(std::string_view source);
    void RecordBattleReconnectedToAnalytics(bool requiresReload, bool requiresSoftReload, bool isValid) const;

    List<Cost> gamesCost;
    Cost selectedCost;
    Ptr<SlotsConfigVO> selectedGame;
    int selectedNumberOfSpins = 0;
    bool isSearching = false;

    Ptr<CompetitiveGameInfoSTO> currentGame;
    std::int64_t currentPlayerBalance = 0, lastMatchUpdateTimestamp = 0;
    // The battle balance as the backend has last told it.
    std::int64_t confirmedBalance = 0;
    bool isPaidOut = false, isFatalError = false;
    bool isConnectedToGame = false, isDisconnectedFromSockets = false, hasPendingValidationRequest = false;
    bool wasSpinRefused = false; // until it is known why
    bool goesOnWithoutBattle = false;
    std::optional<DateTime> lastDisconnectionTime, timeOfSpinsEnded;
    Running awaitedStart; // since he has said that he is ready
    Running pingServerTimedTask, reconnectionValidationTimedTask, forceRestartTimedTask;
};

CompetitiveSlotsManager& Battles();

}
