#pragma once
#include "engine/core/Routine.h"
#include "engine/core/values/DateTime.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/features/battles/BattlesContract.h"
#include "game/features/battles/BattlesState.h"
#include "game/features/battles/CompetitiveSlotsManagerEvent.h"
#include "game/features/emotes/EmoteViews.h"

namespace Com::Velquor::Corvane {

struct CompetitiveGameInfoVO;

// Runs the player's battles: two players spin equally often at the same stake, and the one who wins more gets the winnings of both. The
// backend decides the battle over the game socket. This class charges the stake here too, and rejoins the battle after a lost connection.
// `BattlesState` holds the battle itself.
class CompetitiveSlotsManager : public NodeMessagesReceiver, public virtual IBattles, public IEmotesOwner {
public:
    using Event = CompetitiveSlotsManagerEvent;
    using Cost = CompetitiveGameCostInfo;

    Ref<IMessagingManager> TargetMessagingManager() const override;
    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Auxiliary; }
    std::string ServiceReport() const override;
    void Destroy() override;

    // The stakes, and the machines on which battles are played

    const List<Cost>& GamesCost() const { return gamesCost; }
    std::optional<Cost> GetCost(std::int64_t betMultiplier, std::int64_t minBet) const;
    // Returns the stake of a battle. If the settings no longer list it, returns a stake with the battle's bet, but without shields, which
    // are the points of the battle tournament.
    Cost CostOf(const CompetitiveGameInfoSTO& game) const;
    static bool IsBetLevelUnlocked(const Cost& tier);
    static bool IsUnlocked(const CompetitiveGameInfoVO& row);
    // The sprite that shows the machine's logo in battles; empty if it has none.
    static std::string GameLogoOf(const Ptr<SlotsConfigVO>& game);

    // The search for an opponent

    void OpenBattleBetPopup(CasinoGamesEnum game) override;
    bool FindGame(const Cost& cost, const Ptr<SlotsConfigVO>& game, int spins);
    void RequestCancelGame();
    bool IsSearching() const { return Phase() == BattlePhase::Searching || Phase() == BattlePhase::Starting; }
    const Cost& SelectedCost() const { return selectedCost; }
    const Ptr<SlotsConfigVO>& SelectedGame() const { return selectedGame; }
    int SelectedNumberOfSpins() const { return selectedNumberOfSpins; }
    std::int64_t BetAmount() const { return selectedCost.BetPerSpin(); }

    // The current battle. If there is none, numbers are 0 and objects are null.

    BattlePhase Phase() const { return state->Phase(); }
    const Ptr<CompetitiveGameInfoSTO>& CurrentCompetitiveGameSTO() const { return state->PendingCompetitiveGameInfo(); }
    std::string CurrentGameId() const { return CurrentCompetitiveGameSTO() ? CurrentCompetitiveGameSTO()->GameId : ""; }
    Ptr<CompetitivePlayerInfo> PlayerInfo() const;
    Ptr<CompetitivePlayerInfo> OpponentInfo() const;
    Ptr<SlotsConfigVO> PlayerSlotsConfigVo() const { return PlayerInfo() ? PlayerInfo()->SlotConfigVo() : nullptr; }
    // What the player has won on the reels so far. His record, `PlayerInfo()`, already includes the win of a spin that is still turning.
    std::int64_t CurrentPlayerBalance() const { return currentPlayerBalance; }
    std::int64_t OpponentBalance() const { return OpponentInfo() ? OpponentInfo()->CurrentBalance : 0; }
    std::int64_t TotalPot() const;
    int CurrentNumberOfPlayedSpins() const { return PlayerInfo() ? PlayerInfo()->CurrentSpin : 0; }
    int TotalNumberOfSpins() const { return CurrentCompetitiveGameSTO() ? CurrentCompetitiveGameSTO()->Spins : 0; }
    int RemainingPlayerSpins() const { return PlayerInfo() ? TotalNumberOfSpins() - CurrentNumberOfPlayedSpins() : 0; }
    bool IsPlayerWinning() const;

    bool LoadPlayerGame();
    // Asks the backend to let the player back into his battle, until he is in it or it is over.
    void SendValidateGameRequest();
    // Lets the player play elsewhere while his battle can't be reached. The backend plays the rest of his spins for him.
    void GoOnWithoutBattle() { state->Enter(BattlePhase::Left); }
    void ReloadCompetitiveCasinoGame();
    // Forgets the last battle. Call this when the player has seen its result, as the lobby would otherwise show it to him again.
    void ClearCurrentGame();
    void RequestSendEmote(const Ptr<EmoteInfoVO>& emote) override;
    // Shows an error popup that restarts the game, as the battle can't go on.
    void Fail(std::string_view source, std::string_view message);

    // What the machine uses during the battle

    int HighestBetLevel() const override { return gamesCost.Count(); }
    bool HasUnfinishedCompetitiveGame() const override { return CurrentNumberOfPlayedSpins() > 0; }
    CasinoGamesEnum Game() const override;
    bool IsFatalError() const override { return Phase() == BattlePhase::Failed; }
    int RemainingSpins() const override { return RemainingPlayerSpins(); }
    int BetLevel() const override { return gamesCost.IndexOf(selectedCost) + 1; }
    std::int64_t LastTotalAdditionalWins() const override { return PlayerInfo() ? PlayerInfo()->LastTotalAdditionalWins : 0; }
    bool IsConnected() const override;
    bool IsConnectedToGame() const override { return Phase() == BattlePhase::Playing; }
    bool CanSpin() const override { return IsConnectedToGame() && RemainingPlayerSpins() >= 1; }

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
    void RefreshCurrentCompetitiveGameSto();
    void SetFeatureSpins(int current, int total);
    bool HasMissedSpins(const CompetitiveGameInfoSTO& latest) const;

    void EndSearch(const char* eventType);
    bool FailStart();
    void OnValidatePlayerReadyMessage();
    void OnCancelFindMatchMessage(Ptr<CompetitiveCancelFindGameResponseSTO> message);
    void OnSocketsErrorMessage(Ptr<InboundCompetitiveErrorMessage> message);
    void OnGameStartErrorMsg();

    void OnStartMatchMsg(Ptr<CompetitiveGameInfoSTO> game);
    void OnSpinUpdateMessage(Ptr<CompetitivePlayerInfo> entry);
    void OnMatchCompletedMessage(Ptr<CompetitiveGameInfoSTO> game);
    void OnEmoteReceivedMessage(Ptr<InboundEmoteMessageSTO> message);

    void SpeakAfter(double seconds);
    void Speak();
    void LoseTouch(std::string_view source);
    void OnMessagingManagerDisconnectedEvent();
    void OnMessagingManagerConnectedEvent();
    void OnValidateOngoingGameResponseMsg(Ptr<ValidateOngoingGameResponseSTO> message);
    void OnPlayerReconnectedToGameMessage(Ptr<PlayerReconnectedInfoSTO> message);
    void OnApplicationPauseChangeEvent(const GameEngineEvent& event);
    void OnBlockGameEvent();
    void NoteDisconnection(std::string_view source);
    void RecordBattleReconnectedToAnalytics(bool requiresReload, bool requiresSoftReload, bool isValid) const;

    Ref<BattlesState> state;
    List<Cost> gamesCost;
    // The stake, machine and number of spins: first as the player has chosen them for his next battle, and then those of the battle itself.
    Cost selectedCost;
    Ptr<SlotsConfigVO> selectedGame;
    int selectedNumberOfSpins = 0;

    std::int64_t currentPlayerBalance = 0, lastMatchUpdateTimestamp = 0;
    std::optional<DateTime> lastDisconnectionTime;
    Running nextWord;
};

CompetitiveSlotsManager& Battles();

}
