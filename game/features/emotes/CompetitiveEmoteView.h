#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/emotes/EmotesRecords.h"

namespace Com::Velquor::Corvane {

class BaseTooltip;

// The bubble in which a player of a battle says an emote. Further emotes don't prolong its time.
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
