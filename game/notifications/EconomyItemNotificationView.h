#pragma once
#include "framework/core/economy/BaseStorageItem.h"
#include "game/notifications/FindsNotificationView.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// Dispatched when a spin has brought items besides its coins.
class EconomyItemNotificationEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "EconomyItemNotificationView.ShowNotification";

    explicit EconomyItemNotificationEvent(List<Ptr<BaseStorageItem>> items, std::string place = {})
        : BaseGameEvent(ShowNotification), StorageItems(std::move(items)), Place(std::move(place)) {}

    // The items as lines of a toast that shows several prizes at once (FindsEvent). The text of each line is `Place` or, if that is empty,
    // the name of the item.
    List<Find> Finds() const;

    List<Ptr<BaseStorageItem>> StorageItems;
    std::string Place; // the text on the lobby's button with which the player can use the items
};

// The toast about items that a spin has brought.
class EconomyItemNotificationView : public BaseNotificationView<EconomyItemNotificationEvent> {
public:
    using Event = EconomyItemNotificationEvent;

    // Makes the toast; null if its template isn't available.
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
