#pragma once
#include "framework/ui/popups/IModalPopupView.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/deeplinks/DeepLinkRecords.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The window for reward links: a spinner, then one reward after the other, or a message why there is none. The coins fly when the player
// has seen the last reward.
class DeepLinksView : public BaseViewComponent {
public:
    void Populate(Ref<PlayerHomeView> lobby);
    void ShowAwardedLinks(const List<Ptr<DeepLinkVO>>& links);
    void ShowBonusAlreadyCollected();
    void ShowRefusal(const List<int>& errorCodes);

private:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

    void ShowOnly(const Ref<SceneObject>& part);
    void OnConfirmButtonClick();
    void ShowNextReward();
    void ShowMessage(ModalPopupOptions keys);

    Ref<PlayerHomeView> homeView;
    List<Ptr<DeepLinkVO>> awardedLinksVOs;
    Ptr<Withheld> coins;
    Ref<IModalPopupView> message;

    Ref<SceneObject> loadingContainer, confirmationContainer, collectedContainer;
    Ref<Label> loadingText, confirmationTitleText, confirmationDescriptionText, confirmationAmountText;
    Ref<Button> confirmationButton, collectedButton;

    FIELDS(DeepLinksView, BaseViewComponent, loadingContainer, confirmationContainer, collectedContainer, loadingText,
           confirmationTitleText, confirmationDescriptionText, confirmationAmountText, confirmationButton, collectedButton)
};

}
