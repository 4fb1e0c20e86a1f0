#pragma once
#include "engine/core/JsonValue.h"
#include "framework/core/services/IGameService.h"
#include "game/CasinoGamesEnum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Battles between two players. The stake is paid at the start, the winnings at the end. Spins in between don't change the player's coins.
class IBattles : public virtual IGameService {
public:
    // Opens the popup in which the player picks a stake for a battle at `game`.
    virtual void OpenBattleBetPopup(CasinoGamesEnum game) = 0;
    // The highest value that `BetLevel()` can have, which is the number of stakes.
    virtual int HighestBetLevel() const = 0;
    virtual bool HasUnfinishedCompetitiveGame() const = 0;

    // These functions are about the battle that the player is in.

    virtual CasinoGamesEnum Game() const = 0;
    virtual bool IsFatalError() const = 0;
    virtual int RemainingSpins() const = 0;
    // The number of the battle's stake in the list of all stakes, counted from 1.
    virtual int BetLevel() const = 0;
    virtual std::int64_t LastTotalAdditionalWins() const = 0;
    // `IsConnected`: whether the game socket is open. `IsConnectedToGame`: whether the player is also taking part in his battle over it.
    virtual bool IsConnected() const = 0;
    virtual bool IsConnectedToGame() const = 0;
    virtual bool CanSpin() const = 0;

    virtual void OnBaseGameSpin() = 0;
    virtual void OnFreeOrBonusGameSpin(int currentSpin, int totalSpins) = 0;
    virtual void OnSpinMessage(const JsonValue& playerInfo, std::int64_t updateStamp) = 0;
    // Called when the backend has refused a spin of the battle. Fetches the battle's state, then reloads the machine or shows the result.
    virtual void OnSpinRefused() = 0;
    virtual void OnSpinPay(std::int64_t amount) = 0;
    virtual void OnResultRendered() = 0;
    virtual void OnFreeGameStarted(int spins) = 0;
    virtual void OnFreeGameEnded() = 0;
    virtual void OnBonusGameStarted(int spins) = 0;
    virtual void OnBonusGameEnded() = 0;
};

}
