#pragma once
#include "engine/scene/Template.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// Something that the player has got at a machine, and that he can use in the lobby.
struct Find {
    std::string spriteId;
    std::int64_t count = 1;
    std::string place; // the text on the lobby's button with which he can use it
};

class FindsEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "FindsNotificationView.ShowNotification";

    explicit FindsEvent(List<Find> finds) : BaseGameEvent(ShowNotification), Finds(std::move(finds)) {}

    List<Find> Finds;
};

// The toast that lists what the player has got at a machine for use in the lobby. Each line says how many things it is, and which button of
// the lobby leads to them.
class FindsNotificationView : public BaseNotificationView<FindsEvent> {
public:
    using Event = FindsEvent;

    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && lineTemplate; }
    void Populate(const Event& event) override;

private:
    static constexpr int MostPlaces = 4;

    Ref<SceneObject> column;
    Ptr<Template> lineTemplate;

    FIELDS(FindsNotificationView, BaseNotificationView<FindsEvent>, column, lineTemplate)
};

}
