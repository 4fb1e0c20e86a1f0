#pragma once
#include "engine/core/JsonValue.h"
#include "framework/core/services/IGameService.h"
#include "game/CasinoGamesEnum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Head-to-head battles. Their bets and wins never touch the player's balance.
class IBattles : public virtual IGameService {
public:
    // What a tile opens in the battle room, in place of the launcher.
    virtual void OpenBattleBetPopup(CasinoGamesEnum game) = 0;
    // The highest of the battles' stakes, as a machine counts its bet levels.
    virtual int HighestBetLevel() const = 0;
    virtual bool HasUnfinishedCompetitiveGame() const = 0;

    // The battle that a machine is played in.

    virtual CasinoGamesEnum Game() const = 0;
    virtual bool IsFatalError() const = 0;
    virtual int RemainingSpins() const = 0;
    // The place of the chosen cost among all costs, from 1.
    virtual int BetLevel() const = 0;
    virtual std::int64_t LastTotalAdditionalWins() const = 0;
    // The socket, and on it the battle itself.
    virtual bool IsConnected() const = 0;
    virtual bool IsConnectedToGame() const = 0;
    virtual bool CanSpin() const = 0;

    virtual void OnBaseGameSpin() = 0;
    virtual void OnFreeOrBonusGameSpin(int currentSpin, int totalSpins) = 0;
    virtual void OnSpinMessage(const JsonValue& playerInfo, std::int64_t updateStamp) = 0;
    // The backend has refused a spin of the battle's: asks how the battle stands, and goes on to its machine or to the result.
    virtual void OnSpinRefused() = 0;
    virtual void OnSpinPay(std::int64_t amount) = 0;
    virtual void OnResultRendered() = 0;
    virtual void OnFreeGameStarted(int spins) = 0;
    virtual void OnFreeGameEnded() = 0;
    virtual void OnBonusGameStarted(int spins) = 0;
    virtual void OnBonusGameEnded() = 0;
};

}
