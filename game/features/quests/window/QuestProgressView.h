#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
class Template;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

class QuestEntity;

// The strip above a quest's tasks: the time left, and a progress bar with a checkpoint for each chain and each task outside chains.
class QuestProgressView : public BaseViewComponent {
public:
    void Populate(const QuestEntity& quest);
    void UpdateProgress(const QuestEntity& quest);

private:
    Ref<BaseCountdownTimer> timer;
    Ref<Label> endsInText;
    Ref<SceneObject> checkpointParent;
    Ptr<Template> checkpointTemplate;
    Ref<BaseProgressBar> progressBar;

    FIELDS(QuestProgressView, BaseViewComponent, timer, endsInText, checkpointParent, checkpointTemplate, progressBar)
};

}
