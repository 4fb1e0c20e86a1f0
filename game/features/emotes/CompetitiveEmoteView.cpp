#include "game/features/emotes/CompetitiveEmoteView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/features/emotes/EmoteViews.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(CompetitiveEmoteView)

void CompetitiveEmoteView::Populate() {
    for (const Ref<BaseTooltip>& tooltip : {textTooltip, imageTooltip}) tooltip->Populate({}, {}, false);
}

void CompetitiveEmoteView::Display(const Ptr<EmoteInfoVO>& emote) {
    timeoutTask.Stop();
    Populate();
    emoteIconParent->RemoveAllChildren();
    if (emote->Type() == EmoteTypeEnum::Image) {
        EmoteIconView::ShowIn(emoteIconParent, emote);
        imageTooltip->ToggleTooltip(true);
    } else if (emote->Type() == EmoteTypeEnum::Text) {
        textTooltip->ToggleTooltip(true, GetLocalizedString(emote->Text));
    }
    AudioUtils::PlayAudioClip(emote->SoundId);
    timeoutTask = CallAfter(GameSettings().GenericAutoDismissPopupTimeMS() / 1000.0, {this, &CompetitiveEmoteView::Dismiss});
}

void CompetitiveEmoteView::Dismiss() {
    for (const Ref<BaseTooltip>& tooltip : {textTooltip, imageTooltip}) tooltip->ToggleTooltip(false);
}

}
