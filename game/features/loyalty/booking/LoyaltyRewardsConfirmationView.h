#pragma once
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor {
class Toggle;
}

namespace Com::Velquor::Corvane {

// Shows the booking before it is made. The button to book works once the terms are accepted.
class LoyaltyRewardsConfirmationView : public BaseViewComponent {
public:
    void Populate(const Ptr<LoyaltyRewardsTileVO>& tile);

private:
    void OnTermsToggled(bool isOn);
    void OnPurchaseButtonClick();

    Ptr<LoyaltyRewardsTileVO> currentTileVo;

    Ref<Label> nameText, emailText, phoneText, addressText, itemText, costText, resortFeeText, checkInText, checkInDateText,
        checkOutDateText, numberOfBuffetsText, agreeText;
    List<Ref<SceneObject>> checkOutTransforms, buffetTransforms;
    Ref<Button> termsButton, purchaseButton;
    Ref<Toggle> termsToggle;

    FIELDS(LoyaltyRewardsConfirmationView, BaseViewComponent, nameText, emailText, phoneText, addressText, itemText, costText,
           resortFeeText, checkInText, checkInDateText, checkOutDateText, numberOfBuffetsText, agreeText, checkOutTransforms,
           buffetTransforms, termsButton, purchaseButton, termsToggle)
};

}
