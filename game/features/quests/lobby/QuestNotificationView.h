#pragma once
#include "game/features/quests/QuestEntity.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

class AnimatedPipView;

// The toast when a task is finished: its reward can be collected, or is in the inbox.
class QuestNotificationView : public BaseNotificationView<QuestEntityEvent> {
public:
    // Creates the toast. Returns null if its template can't be loaded.
    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);

protected:
    void Populate(const QuestEntityEvent& event) override;
    std::string SoundEffect() const override;

private:
    Ref<Image> questImage;

    FIELDS(QuestNotificationView, BaseNotificationView<QuestEntityEvent>, questImage)
};

// Tells the player that he has finished a task in a chain, which is a row of tasks that follow each other. Shows the chain's progress and
// the next task.
class ChainedQuestNotificationView : public QuestNotificationView {
protected:
    void Populate(const QuestEntityEvent& event) override;

private:
    Ref<SceneObject> completedSequenceTransformed, nextTaskTransform;
    Ref<Label> nextTaskDescription;
    Ref<AnimatedPipView> animatedPipView;

    FIELDS(ChainedQuestNotificationView, QuestNotificationView, completedSequenceTransformed, nextTaskTransform, nextTaskDescription,
           animatedPipView)
};

}
