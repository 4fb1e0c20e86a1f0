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

// The strip above a quest's tasks, with the time left and a progress bar. The bar has a checkpoint for each single task and for each chain
// of tasks that are done one after the other.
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
