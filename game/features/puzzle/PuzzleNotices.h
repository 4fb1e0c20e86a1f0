#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/features/puzzle/PuzzleRecords.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

struct PuzzleMilestoneEvent : BaseGameEvent, virtual INotificationEvent {
    static constexpr const char* ShowNotification = "PuzzleNotificationView.ShowNotification";

    explicit PuzzleMilestoneEvent(Ptr<Backend::PuzzleMilestoneVO> reached)
        : BaseGameEvent(ShowNotification), PuzzleMilestoneVO(std::move(reached)) {}

    Ptr<Backend::PuzzleMilestoneVO> PuzzleMilestoneVO;
};

// The toast for a milestone that the player has reached.
class PuzzleNotificationView : public BaseNotificationView<PuzzleMilestoneEvent> {
public:
    using Event = PuzzleMilestoneEvent;

    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);

protected:
    void Populate(const Event& event) override;

private:
    Ref<Label> puzzleText;

    FIELDS(PuzzleNotificationView, BaseNotificationView<PuzzleMilestoneEvent>, puzzleText)
};

// A badge with the number of milestones to claim, of pieces to place, or of both.
class PuzzleNotificationBadgeView : public BaseViewComponent {
protected:
    void OnComponentReady() override;

private:
    void RefreshCount();

    int lastCount = 0;

    Ref<Label> text;
    Ref<Animator> animator;
    Ref<SceneObject> notification;
    bool includeMilestones = false, includePuzzlePieces = false;

    FIELDS(PuzzleNotificationBadgeView, BaseViewComponent, text, animator, notification, includeMilestones, includePuzzlePieces)
};

}
