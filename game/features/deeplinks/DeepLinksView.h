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

// What a link brings: a spinner, then its rewards one after another, or the notice why there are none. The coins fly when the last reward
// has been seen.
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
