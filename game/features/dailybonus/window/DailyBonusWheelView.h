#pragma once
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/dailybonus/wheel/BonusWheel.h"

namespace Com::Velquor::Corvane {

class DailyBonusView;

// The wheel of the daily bonus, for days on which the player gets spins. He starts each spin, but the backend has already decided where the
// wheel stops.
class DailyBonusWheelView : public BaseViewComponent {
public:
    void Populate(Ref<DailyBonusView> parent);

protected:
    void OnComponentReady() override { spinButton->SetOnClick({this, &DailyBonusWheelView::OnSpinButtonClick}); }

private:
    void OnSpinButtonClick();
    void OfferButton();
    Routine Spin(Ptr<BonusWheelVO> result);

    Ref<DailyBonusView> parentView;
    List<Ptr<BonusWheelVO>> spinsLeft;

    Ref<BonusWheel> wheel;
    Ref<Button> spinButton;
    Ref<Label> spinButtonText, spinsLeftText, wonAmountText;
    Ref<SceneObject> winResultContainer;

    FIELDS(DailyBonusWheelView, BaseViewComponent, wheel, spinButton, spinButtonText, spinsLeftText, wonAmountText, winResultContainer)
};

}
