#pragma once
#include "engine/core/Delegate.h"
#include "game/CasinoGameLoadEnum.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

class BaseCasinoGameController;
class BaseSlotsHomeView;
class IMachineScreen;

// An old name of BaseCasinoGameController. Nothing uses it.
using ICasinoGameController = BaseCasinoGameController;
using CasinoGameDelegate = Delegate<void(Ref<BaseCasinoGameController>)>;

// Loads, starts and unloads one game. There is one object for each game, which is used for all visits.
class BaseCasinoGameController : public Object {
public:
    explicit BaseCasinoGameController(CasinoGamesEnum gameType) : gameType(gameType) {}

    CasinoGamesEnum GameType() const { return gameType; }
    virtual bool IsVertical() const { return false; }
    virtual bool IsMultiplayer() const { return false; }
    const Ref<IMachineScreen>& Screen() const { return homeView; }
    Ref<BaseSlotsHomeView> HomeView() const;

    // Loads the game, and then calls either `onSuccess` or `onFail`, once.
    virtual void Load(std::int64_t minimumBet, std::int64_t multiplier, std::string_view battleId, CasinoGameLoadSource loadSource,
                      CasinoGameDelegate onSuccess, CasinoGameDelegate onFail);
    virtual void StartGame() = 0;
    virtual void Unload() = 0;
    // Returns to the lobby.
    virtual void Exit();

    // About the latest call of `Load`. The times are in milliseconds.
    const std::string& CompetitiveGameId() const { return competitiveGameId; }
    CasinoGameLoadSource Source() const { return source; }
    std::int64_t AssetsLoadTime() const { return assetsLoadTime; }
    bool IsAssetsCached() const { return isAssetsCached; }
    std::int64_t ServerResponseTime() const { return serverResponseTime; }

protected:
    virtual void ExecuteLoadLogic() = 0;
    virtual void InvokeCallbacks(bool isSuccess);
    bool IsLoadPending() const { return isLoadPending; }
    // Calls `step`. If it throws, the load fails. The loading screen would stay for ever if the error were only logged.
    template <class Step> void LoadStep(Step step) {
        if (!Guarded(step)) InvokeCallbacks(false);
    }

    std::int64_t minBet = 0, startingBetMultiplier = 0;
    // How many milliseconds it took to load the assets, and to get the server's reply. While one of these is still under way, its number is
    // the time at which it began.
    std::int64_t assetsLoadTime = 0, serverResponseTime = 0;
    bool isAssetsCached = false;
    Ref<IMachineScreen> homeView;

private:
    CasinoGamesEnum gameType;
    CasinoGameDelegate onLoadSuccess, onLoadFail;
    bool isLoadPending = false;
    CasinoGameLoadSource source = CasinoGameLoadSource::None;
    std::string competitiveGameId;
};

}
