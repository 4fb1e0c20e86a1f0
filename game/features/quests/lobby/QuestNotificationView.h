#pragma once
#include "game/features/quests/QuestEntity.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

class AnimatedPipView;

// The toast of a task that is ready to collect, or whose reward has gone to the inbox.
class QuestNotificationView : public BaseNotificationView<QuestEntityEvent> {
public:
    // Empty when its template cannot be had.
    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);

protected:
    void Populate(const QuestEntityEvent& event) override;
    std::string SoundEffect() const override;

private:
    Ref<Image> questImage;

    FIELDS(QuestNotificationView, BaseNotificationView<QuestEntityEvent>, questImage)
};

// The toast of a task in a chain: it tells how far the chain has come, and what is next.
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
