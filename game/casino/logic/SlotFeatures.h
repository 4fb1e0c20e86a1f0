#pragma once
#include "engine/core/JsonValue.h"
#include "framework/core/services/IGameService.h"
#include "game/CasinoGamesEnum.h"
#include "game/casino/logic/ISlotsLogicController.h"

// What a spin tells and asks the features around it. Each is a service that exists only while its feature does.
namespace Com::Velquor::Corvane {

// The head-to-head battle that a machine is played in. Its bets and wins never touch the player's balance.
class ISlotBattle : public virtual IGameService {
public:
    virtual CasinoGamesEnum Game() const = 0;
    virtual bool IsFatalError() const = 0;
    virtual int RemainingSpins() const = 0;
    // From 1: the place of the chosen cost among all costs.
    virtual int BetLevel() const = 0;
    virtual std::int64_t LastTotalAdditionalWins() const = 0;
    // The socket, and on it the battle itself.
    virtual bool IsConnected() const = 0;
    virtual bool IsConnectedToGame() const = 0;
    virtual bool CanSpin() const = 0;

    virtual void OnBaseGameSpin() = 0;
    virtual void OnFreeOrBonusGameSpin(int currentSpin, int totalSpins) = 0;
    virtual void OnSpinMessage(const JsonValue& playerInfo, std::int64_t updateStamp) = 0;
    virtual void OnSpinPay(std::int64_t amount) = 0;
    virtual void OnResultRendered() = 0;
    virtual void OnFreeGameStarted(int spins) = 0;
    virtual void OnFreeGameEnded() = 0;
    virtual void OnBonusGameStarted(int spins) = 0;
    virtual void OnBonusGameEnded() = 0;
};

// The tournaments that spins count toward. An id is empty when none is running.
class ISlotTournaments : public virtual IGameService {
public:
    // Empty while there are no tournaments.
    static Ref<ISlotTournaments> Find();

    virtual std::string TournamentId(bool isInvitational) const = 0;
    virtual std::string MiniTournamentId(const ISlotsLogicController& logic) const = 0;
    virtual std::string MiniTournamentTeam(const ISlotsLogicController& logic) const = 0;
    virtual void UpdateDetails(const JsonValue& miniTournamentDetails, bool hasPlayerContributed) = 0;
    virtual void SetCurrentClanTournament(const JsonValue& clanTournamentInfo) = 0;
};

// The prompt to rate the game, which a big win may bring.
class ISlotRateUs : public virtual IGameService {
public:
    // The popup to load with the machine; empty while no prompt is due.
    virtual std::string BigWinPromptAssetId() const = 0;
};

// Whether bets of this level earn the fragments that become gems.
bool ValidBetLevelForGemCollection(std::int64_t betLevel, bool isHighRoller, bool isCompetitive);

}
