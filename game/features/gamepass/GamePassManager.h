#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/features/gamepass/GamePassContract.h"
#include "game/features/gamepass/GamePassSheetRecords.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

class MenuTileInfo;

// The premium track, a number of levels, and both.
ENUM(GamePassProductType, None, Premium, Levels, Combo)

struct GamePassAvailableRewardsEvent : BaseGameEvent {
    explicit GamePassAvailableRewardsEvent(Ptr<Backend::AvailableRewardsResponse> reply)
        : BaseGameEvent(GamePassEvents::OnGetAvailableRewards), AvailableRewardsResponse(std::move(reply)) {}

    Ptr<Backend::AvailableRewardsResponse> AvailableRewardsResponse;
};

// The game pass. It exists only while the pass is switched on, and never changes the player's record: every batch reply brings that anew.
class GamePassManager : public Object, public virtual IGameService {
public:
    Ptr<GamePassConfigTO> ActiveConfigTO() const;
    Ptr<PlayerGamePassTO> ActivePlayerTO() const;
    // What follows from the record as it is now. Nothing without one, and nothing without a manager.
    static std::optional<GamePassSheet> Sheet();
    bool IsSeasonActive() const { return ActiveConfigTO() && ActiveConfigTO()->Time().IsActive(); }

    // Throws for `None`.
    static Ptr<StoreProductVO> GetProductVO(GamePassProductType productType);
    Ptr<MenuTileInfo> ActiveMenuTileInfo() const;

    // Both run behind the spinner, and end in the error popup when they fail. Only the latest callback is called.
    void RequestAvailableRewards(Delegate<void(Ptr<AvailableRewardsResponse>)> callback);
    void ClaimAllRewards() { Start(Claim()); }

    std::string ServiceReport() const override;
    void Destroy() override {}

private:
    Routine AskForRewards();
    Routine Claim();

    Delegate<void(Ptr<AvailableRewardsResponse>)> onAvailableRewards;
};

// Throws while the pass is switched off.
GamePassManager& GamePass();

}
