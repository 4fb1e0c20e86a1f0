#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

struct GameLauncherVO;

// Shows on a game's tile when its mystery jackpot will be won at the latest: at a certain time, or when it has reached a certain amount.
class SlotGameTileMysteryAddonView : public BaseViewComponent {
public:
    // Shows the mystery jackpot of the machine in `row`. If `row` is null, shows the one that can be won at all machines of `source`.
    void Populate(Ptr<GameLauncherVO> row, MysteryProgressiveDataSource source);

private:
    void Refresh();
    void ShowCondition(bool isShown);
    void UpdateTimeText();

    Ptr<GameLauncherVO> launcherVO;
    MysteryProgressiveDataSource dataSource = MysteryProgressiveDataSource::Lobby;
    Ptr<MysteryProgressiveConfigTO> mysteryProgressiveConfig;

    Ref<Label> jackpotText, mustHitBy;
    List<Ref<SceneObject>> additionalVisualTransforms;

    OPTIONAL(additionalVisualTransforms)
    FIELDS(SlotGameTileMysteryAddonView, BaseViewComponent, jackpotText, mustHitBy, additionalVisualTransforms)
};

}
