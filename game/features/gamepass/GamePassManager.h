#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/features/gamepass/GamePassContract.h"
#include "game/features/gamepass/GamePassSheetRecords.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

class MenuTileInfo;

// The products of the game pass. `Levels` unlocks some levels at once. `Combo` contains `Premium` and `Levels`.
ENUM(GamePassProductType, None, Premium, Levels, Combo)

struct GamePassAvailableRewardsEvent : BaseGameEvent {
    explicit GamePassAvailableRewardsEvent(Ptr<Backend::AvailableRewardsResponse> reply)
        : BaseGameEvent(GamePassEvents::OnGetAvailableRewards), AvailableRewardsResponse(std::move(reply)) {}

    Ptr<Backend::AvailableRewardsResponse> AvailableRewardsResponse;
};

// The game pass on the client, registered only if the settings enable it. It never changes the player's record: each reply of the backend
// brings the new one.
class GamePassManager : public Object, public virtual IGameService {
public:
    Ptr<GamePassConfigTO> ActiveConfigTO() const;
    Ptr<PlayerGamePassTO> ActivePlayerTO() const;
    // What the player has reached in the game pass, and the rewards that follow from it. Nothing if he has no record or no game pass runs.
    static std::optional<GamePassSheet> Sheet();
    // How many rewards the player can claim.
    static std::int64_t UnclaimedRewards();
    bool IsSeasonActive() const { return ActiveConfigTO() && ActiveConfigTO()->Time().IsActive(); }

    static Ptr<StoreProductVO> GetProductVO(GamePassProductType productType);
    Ptr<MenuTileInfo> ActiveMenuTileInfo() const;

    // `RequestAvailableRewards` fetches the rewards that the player can claim, and `ClaimAllRewards` claims them. Both show the spinner,
    // and an error popup if they fail.
    void RequestAvailableRewards(Delegate<void(Ptr<AvailableRewardsResponse>)> callback);
    void ClaimAllRewards() { Start(Claim()); }

    std::string ServiceReport() const override;
    void Destroy() override {}

private:
    Routine AskForRewards();
    Routine Claim();

    Delegate<void(Ptr<AvailableRewardsResponse>)> onAvailableRewards;
};

// The game pass's manager. Throws if the game pass isn't enabled.
GamePassManager& GamePass();

}
