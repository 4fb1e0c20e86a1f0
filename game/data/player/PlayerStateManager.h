#pragma once
#include "engine/core/Routine.h"
#include "framework/core/state/BasePlayerStateManager.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/CasinoGamesEnum.h"
#include "game/data/player/PlayerStatsTO.h"

namespace Com::Velquor::Corvane {

class BaseServiceCall;
class FeatureState;

// The content of the file with the player's state. The file is encrypted, as it contains the secret by which the servers know him.
struct PlayerStateSerializer : IPlayerStateSerializer {
    // Reads encrypted text or plain JSON. Throws if the text is neither, or was changed by somebody.
    static Ptr<PlayerStateSerializer> Parse(std::string_view storedText);

    bool IsValidState() const override;
    void Sync() override;
    std::string Stringify(bool prettyJSON) const override;

    List<Ptr<PlayerStatsTO>> PlayerStats;

    FIELDS(PlayerStateSerializer, void, PlayerStats)
};

// Saves the player's state on the device, and compares it with the server's. Create it when the configuration is loaded.
class PlayerStateManager : public BasePlayerStateManager {
public:
    using StateSyncDelegate = Delegate<void(bool isInSync)>;

    using BasePlayerStateManager::BasePlayerStateManager;

    // Loads the player's saved state. Returns false if neither the file nor its backup can be used.
    bool Init(const std::string& defaultStateJSONPath) override;
    std::string PersistentPlayerStatePath() const override;
    Ptr<IPlayerStateSerializer> GetStateSerializer(std::string_view fromText = {}) const override;
    void SyncStateData(const PlayerStateSerializer& stateSerializer, bool clearExistingData);

    // Called when the player leaves a game: compares his balances with the server's. If they differ, the game restarts or shows the error
    // popup, as the setting `AllowSlotsStateOosPopup` says, and its next start takes over the server's balances.
    void ValidateStateWithServer(StateSyncDelegate resultCallback, CasinoGamesEnum casinoGame = CasinoGamesEnum::None,
                                 bool syncStats = true, const std::string& competitiveGameId = {});
    // Replaces the local record by the server's.
    void SyncStateWithServer(StateSyncDelegate resultCallback, const std::string& competitiveGameId = {});
    // Compares the balances after a purchase with the backend's. If they differ, opens the error popup and returns false.
    bool ValidateOnPlayerStatsRecieved(const BaseServiceCall& purchase, const PlayerStatsTO& serverStatsTo);
    // Takes over the data of the player to whom the linked account belongs. Returns true if that is another player than before.
    bool OnPlayerAccountLinked(const BaseServiceCall& link, const Ptr<PlayerStatsTO>& linkedStatsTo);
    // The player's id for the support page, also if the game couldn't start.
    static std::string TryToGetPlayerIdFromAvailableSources();
    // The states of all features, in the order in which they get a reply.
    const List<Ref<FeatureState>>& FeatureStates() const { return states; }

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
    List<Ref<FeatureState>> states;
};

}
