#pragma once
#include "framework/core/economy/BaseStorageItem.h"
#include "game/notifications/FindsNotificationView.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// The items that a spin brought besides its coins.
class EconomyItemNotificationEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "EconomyItemNotificationView.ShowNotification";

    explicit EconomyItemNotificationEvent(List<Ptr<BaseStorageItem>> items, std::string place = {})
        : BaseGameEvent(ShowNotification), StorageItems(std::move(items)), Place(std::move(place)) {}

    // An item without a place in the lobby is listed under its own name.
    List<Find> Finds() const;

    List<Ptr<BaseStorageItem>> StorageItems;
    std::string Place; // the name on the lobby's button that leads to where they are used
};

// The toast of collected items.
class EconomyItemNotificationView : public BaseNotificationView<EconomyItemNotificationEvent> {
public:
    using Event = EconomyItemNotificationEvent;

    // Empty when its template cannot be had.
    static Ref<BaseViewComponent> CreateView(const Event& event, Delegate<void()> onDisappear);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && economyItemTemplate; }
    void Populate(const Event& event) override;

private:
    Ref<Label> titleText, descriptionText;
    Ref<SceneObject> economyItemParent;
    Ptr<Template> economyItemTemplate;

    FIELDS(EconomyItemNotificationView, BaseNotificationView<EconomyItemNotificationEvent>, titleText, descriptionText, economyItemParent,
           economyItemTemplate)
};

}
