#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/emotes/EmotesRecords.h"

namespace Com::Velquor::Corvane {

class BaseTooltip;

// The bubble with the emote that a player in a battle has sent. A further emote replaces it, and is shown for the full time.
class CompetitiveEmoteView : public BaseViewComponent {
public:
    void Populate();
    void Display(const Ptr<EmoteInfoVO>& emote);

private:
    void Dismiss();

    Running timeoutTask;

    Ref<BaseTooltip> textTooltip, imageTooltip;
    Ref<SceneObject> emoteIconParent;

    FIELDS(CompetitiveEmoteView, BaseViewComponent, textTooltip, imageTooltip, emoteIconParent)
};

}
