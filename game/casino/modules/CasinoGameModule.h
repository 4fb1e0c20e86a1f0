#pragma once
#include "framework/core/modules/BaseGameModule.h"
#include "game/CasinoGameLoadEnum.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor {
struct Type;
}

namespace Com::Velquor::Corvane {

class BaseCasinoGameController;

// The module that is current while the player is at a slot machine. When he leaves, the next module begins only after his balances have
// been compared with the server's.
class CasinoGameModule : public BaseGameModule {
public:
    static constexpr const char* ModuleNameString = "CasinoGameModule";
    static constexpr const char* GenericLoadingScreenAssetId = "GenericSlotsLoadingScreen";

    // The coins that the player has bet and won since he opened this machine.
    static inline std::int64_t TotalSpent = 0, TotalEarned = 0;

    // The id of the game's loading screen. With `checkIfLoaded`, returns the id of the general loading screen instead if the game's own
    // must still be downloaded.
    static std::string GameLoadingScreenAssetId(CasinoGamesEnum game, bool checkIfLoaded);
    // The class of the machine's SlotData; null if the game isn't a slot machine.
    static const Type* GetGameInfoStoType(CasinoGamesEnum game);

    CasinoGameModule() : BaseGameModule(ModuleNameString) {}

    CasinoGamesEnum CurrentGameEnum() const { return targetGame; }
    void SetGame(CasinoGamesEnum game) { targetGame = game; }
    void SetBetMultiplier(std::int64_t multiplier) { targetBetMultiplier = multiplier; }

    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    // Loads the machine of the present battle anew, without a visit to the lobby. Call it if the backend has counted spins of the battle
    // that the machine hasn't shown.
    void ReloadCompetitiveGame(Delegate<void(bool)> onResult);

    std::string CompetitiveGameId;
    std::int64_t MinBet = 0;
    CasinoGameLoadSource Source = CasinoGameLoadSource::None;

private:
    void JoinRoom();
    void OnConnectedToServer();
    void OnJoinRoomSuccess();
    void LoadTargetCasinoGame();
    void OnCasinoGameLoaded(Ref<BaseCasinoGameController> controller);
    void OnCasinoGameLoadFail();
    void OnSyncStateResult(bool isSynced);

    CasinoGamesEnum targetGame = CasinoGamesEnum::None;
    std::int64_t targetBetMultiplier = 0;
    Delegate<void(bool)> onReloadCallback;
    std::int64_t transitionInStartTime = 0;
};

}
