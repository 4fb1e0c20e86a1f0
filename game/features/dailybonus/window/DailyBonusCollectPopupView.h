#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Corvane {

class DailyBonusView;

// Counts up the day's coins while the backend is asked for them. The player can go on once it has answered.
class DailyBonusCollectPopupView : public BaseViewComponent {
public:
    void Populate(Ref<DailyBonusView> parent);
    // True once, after the calendar's last day.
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
