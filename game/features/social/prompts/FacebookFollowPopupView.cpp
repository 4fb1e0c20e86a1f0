#include "game/features/social/prompts/FacebookFollowPopupView.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/features/deeplinks/DeepLinksContract.h"

namespace Com::Velquor::Corvane {

COMPONENT(FacebookFollowPopupView)

void FacebookFollowPopupView::Populate(Delegate<void(bool)> onAnswer) {
    followButton->SetOnClick({this, [this, onAnswer] { AudioUtils::PlayHappyButtonSound(), onAnswer(true), Destroy(); }});
    SetOnClose({this, [onAnswer] { onAnswer(false); }});
    Listen(true);
}

void FacebookFollowPopupView::Listen(bool isOn) {
    ToggleListener(isOn, DeepLinkEvents::OnDeepLinkAboutToProcess, {this, &BaseViewComponent::Destroy});
}

}
