#pragma once
#include "engine/core/Routine.h"
#include "framework/core/state/BasePlayerStateManager.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/CasinoGamesEnum.h"
#include "game/data/player/PlayerStatsTO.h"

namespace Com::Velquor::Corvane {

class BaseServiceCall;
class PlayerShare;

// The content of the state file. It holds the player's secret, so it is stored encrypted.
struct PlayerStateSerializer : IPlayerStateSerializer {
    // Reads the encrypted form or plain JSON. Throws when the text is neither, or was tampered with.
    static Ptr<PlayerStateSerializer> Parse(std::string_view storedText);

    bool IsValidState() const override;
    void Sync() override;
    std::string Stringify(bool prettyJSON) const override;

    List<Ptr<PlayerStatsTO>> PlayerStats;

    FIELDS(PlayerStateSerializer, void, PlayerStats)
};

// Keeps the player's state on the device and checks it against the backend. Create it after the configuration is loaded.
class PlayerStateManager : public BasePlayerStateManager {
public:
    using StateSyncDelegate = Delegate<void(bool isInSync)>;

    using BasePlayerStateManager::BasePlayerStateManager;

    // False when the stored state and its backup are both unusable.
    bool Init(const std::string& defaultStateJSONPath) override;
    std::string PersistentPlayerStatePath() const override;
    Ptr<IPlayerStateSerializer> GetStateSerializer(std::string_view fromText = {}) const override;
    void SyncStateData(const PlayerStateSerializer& stateSerializer, bool clearExistingData);

    // Compares his balances with the backend's as he leaves a game. If they don't match, and this wasn't known, the game starts again or
    // shows the error popup, and the next start syncs.
    void ValidateStateWithServer(StateSyncDelegate resultCallback, CasinoGamesEnum casinoGame = CasinoGamesEnum::None,
                                 bool syncStats = true, const std::string& competitiveGameId = {});
    // Takes the backend's record in place of the local one.
    void SyncStateWithServer(StateSyncDelegate resultCallback, const std::string& competitiveGameId = {});
    // After a purchase; a mismatch shows the error popup.
    bool ValidateOnPlayerStatsRecieved(const BaseServiceCall& purchase, const PlayerStatsTO& serverStatsTo);
    // True when the linked account is another player.
    bool OnPlayerAccountLinked(const BaseServiceCall& link, const Ptr<PlayerStatsTO>& linkedStatsTo);
    // For the support link, also when the game could not start.
    static std::string TryToGetPlayerIdFromAvailableSources();
    // In the order in which they get a reply.
    const List<Ref<PlayerShare>>& Shares() const { return shares; }

protected:
    void OnCreated() override;
    void OnControllerRegistered(const Ptr<IPlayerStateController>& controller) override;
    void WriteState(bool immediate) override;

private:
    Ptr<PlayerStateSerializer> LoadState(const std::string& defaultStateJSONPath);
    Routine Validate(CasinoGamesEnum casinoGame, bool syncStats, std::string competitiveGameId);
    Routine Sync(std::string competitiveGameId);
    void OnStateServiceFailed(const BaseServiceCall& call);
    void Conclude(bool isInSync);

    StateSyncDelegate syncResultCallback;
    List<Ref<PlayerShare>> shares;
};

}
