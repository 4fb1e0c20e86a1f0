#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Corvane {

class DailyBonusView;

// Counts up the coins of the day, which are known from the calendar, while the backend is asked for them. The player can continue when it
// has answered.
class DailyBonusCollectPopupView : public BaseViewComponent {
public:
    void Populate(Ref<DailyBonusView> parent);
    // Returns true if the player has just collected the calendar's last day, and then forgets it.
    bool TakeIsMaxReward() { return std::exchange(isMaxReward, false); }

protected:
    void OnComponentReady() override;

private:
    void OnBonusClaimedEvent(const DailyBonusEvent& event);
    void OnContinueButtonClick();

    Ref<DailyBonusView> parentView;
    Ptr<BonusCalendarVO> bonusVO;
    Tween winTweener;
    bool isMaxReward = false;

    Ref<Label> loginCountText, rewardText, bonusTitleText;
    Ref<Button> continueButton;
    Ref<SceneObject> waitingSign, confettiContaier;

    FIELDS(DailyBonusCollectPopupView, BaseViewComponent, loginCountText, rewardText, bonusTitleText, continueButton, waitingSign,
           confettiContaier)
};

}
