#include "game/features/social/prompts/FacebookFollowPopupView.h"

#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(FacebookFollowPopupView)

void FacebookFollowPopupView::Populate(Delegate<void(bool)> onAnswer) {
    followButton->SetOnClick({this, [this, onAnswer] { AudioUtils::PlayHappyButtonSound(), onAnswer(true), Destroy(); }});
    SetOnClose({this, [onAnswer] { onAnswer(false); }});
}

}
