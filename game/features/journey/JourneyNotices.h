#pragma once
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/journey/JourneyRecords.h"
#include "game/notifications/BaseNotificationView.h"

// The toast that the player sees when he has completed a location of his journey, and the badge that counts the locations with unclaimed
// rewards.
namespace Com::Velquor::Corvane {

// Both functions show a picture in `image`. If there is no such picture, `image` stays as it is. An empty `medalId` hides it.
void ShowJourneyKeyArt(const Ref<Image>& image, const std::string& gameId);
void ShowJourneyMedal(const Ref<Image>& image, const std::string& medalId);

struct JourneyLocationEvent : BaseGameEvent, virtual INotificationEvent {
    static constexpr const char* ShowNotification = "JourneyLocationNotificationView.ShowNotification";

    explicit JourneyLocationEvent(Ptr<Backend::JourneyLocationInfo> completed)
        : BaseGameEvent(ShowNotification), JourneyLocationInfo(std::move(completed)) {}

    Ptr<Backend::JourneyLocationInfo> JourneyLocationInfo;
};

// The toast for a location that the player has completed.
class JourneyLocationNotificationView : public BaseNotificationView<JourneyLocationEvent> {
public:
    using Event = JourneyLocationEvent;

    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);

protected:
    void Populate(const Event& event) override;

private:
    Ref<Animator> taskAnimator;
    Ref<Image> keyImage;
    List<Ref<Image>> medalImages;
    Ref<SceneObject> defaultTask, finalTask;

    FIELDS(JourneyLocationNotificationView, BaseNotificationView<JourneyLocationEvent>, taskAnimator, keyImage, medalImages, defaultTask,
           finalTask)
};

// A badge that shows how many locations have unclaimed rewards.
class JourneyNotificationBadgeView : public BaseViewComponent {
protected:
    void OnComponentReady() override;

private:
    void RefreshCount();

    Ref<Label> text;
    Ref<SceneObject> notification;

    FIELDS(JourneyNotificationBadgeView, BaseViewComponent, text, notification)
};

}
