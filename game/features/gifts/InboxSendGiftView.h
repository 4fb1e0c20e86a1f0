#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/gifts/GiftRecords.h"

namespace Com::Velquor::Corvane {

class IInboxList;
class PlayerProfileImageView;

// A friend in the gifts tab of the inbox, with a button for each kind of gift. The row disappears once the player has sent one.
class InboxSendGiftView : public BaseViewComponent {
public:
    static constexpr const char* AssetId = "InboxMessageSendGift";

    void Populate(Ref<IInboxList> owner, Ptr<FriendInfo> recipient, Delegate<void()> whenSent);
    // If the player must wait before he can send another item of the holiday event, disables the button for it and shows the time left.
    void UpdateGiftCooldownTimer();

private:
    void PopulateHolidayGift();
    void SendOnClick(const Ref<Button>& button, const char* giftType);
    Routine Send(std::string giftType);
    void OnGiftSuccess(const std::string& giftType);
    void OnGiftFail();

    Ref<IInboxList> ownerList;
    Ptr<FriendInfo> friendInfo;
    Delegate<void()> onSent;

    Ref<PlayerProfileImageView> profilePicture;
    Ref<Label> userName, coinsText, itemText;
    Ref<BaseCountdownTimer> economyItemTimer;
    Ref<Button> sendCoin, sendScratcher, sendEconomyItem;
    Ref<SceneObject> economyItemParent;
    Ptr<Template> economyItemTemplate;

    FIELDS(InboxSendGiftView, BaseViewComponent, profilePicture, userName, coinsText, itemText, economyItemTimer, sendCoin, sendScratcher,
           sendEconomyItem, economyItemParent, economyItemTemplate)
};

}
