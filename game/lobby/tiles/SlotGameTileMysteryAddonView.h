#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

struct GameLauncherVO;

// Tells before which amount or time a mystery jackpot must be hit.
class SlotGameTileMysteryAddonView : public BaseViewComponent {
public:
    // Without a row it shows the jackpot of the whole room.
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
