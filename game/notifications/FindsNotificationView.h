#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Template.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// Something that play has brought and that waits in the lobby.
struct Find {
    std::string spriteId;
    std::int64_t count = 1;
    std::string place; // the name on the button that leads there
};

class FindsEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "FindsNotificationView.ShowNotification";

    explicit FindsEvent(List<Find> finds) : BaseGameEvent(ShowNotification), Finds(std::move(finds)) {}

    List<Find> Finds;
};

// The toast of several finds: how many wait at each place. More places than it has room for have their badges. A new level takes its place
// at once, and it comes again if nobody can have read it.
class FindsNotificationView : public BaseNotificationView<FindsEvent> {
public:
    using Event = FindsEvent;

    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);
    void StandUpright() override;

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && cellTemplate && lineTemplate; }
    void Populate(const Event& event) override;

private:
    static constexpr int MostPlaces = 4, MostBesideLead = 2;

    Routine GiveWayToNewLevel();
    void ShowPlaces(const Ref<SceneObject>& parent, const Ptr<Template>& view) const;

    List<Find> places;

    Ref<SceneObject> row, column, lead;
    Ptr<Template> cellTemplate, lineTemplate;

    FIELDS(FindsNotificationView, BaseNotificationView<FindsEvent>, row, column, lead, cellTemplate, lineTemplate)
};

}
