#pragma once
#include "engine/scene/Template.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// The items that a spin brought besides its coins.
class EconomyItemNotificationEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "EconomyItemNotificationView.ShowNotification";

    explicit EconomyItemNotificationEvent(List<Ptr<BaseStorageItem>> items)
        : BaseGameEvent(ShowNotification), StorageItems(std::move(items)) {}

    List<Ptr<BaseStorageItem>> StorageItems;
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
