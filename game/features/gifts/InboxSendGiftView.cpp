#include "game/features/gifts/InboxSendGiftView.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/features/gifts/GiftServices.h"
#include "game/features/gifts/GiftsSettings.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/inbox/InboxContract.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

COMPONENT(InboxSendGiftView)

void InboxSendGiftView::Populate(Ref<IInboxList> owner, Ptr<FriendInfo> recipient, Delegate<void()> whenSent) {
    ownerList = std::move(owner);
    friendInfo = std::move(recipient);
    onSent = std::move(whenSent);
    userName->SetText(friendInfo->PlayerCallSign);
    SendOnClick(sendCoin, GiftType::COINS);
    coinsText->SetText(Format(GetLocalizedString("SendGiftsCoins"), FormatCount(GameSettings<GiftsSettings>().GiftCoins())));
    SendOnClick(sendScratcher, GiftType::SCRATCHER);

    profilePicture->LoadProfileImage(ProfileImageUrlOf(Parse::Long(friendInfo->FacebookId).value_or(0), friendInfo->PlayerImage));
    PopulateHolidayGift();
}

void InboxSendGiftView::PopulateHolidayGift() {
    const auto* holidays = GameEngine::FindService<IHolidayGifts>();
    const Ptr<IStorageItem> item = holidays ? holidays->GetGiftStorageItem() : nullptr;
    economyItemTimer->Hide();
    sendEconomyItem->OwnerSceneObject().SetActive(bool(item));
    if (!item) return;

    SendOnClick(sendEconomyItem, GiftType::HOLIDAY_EVENT_ECONOMY_ITEM);
    const std::string name = Text::ToUpper(GetLocalizedString(GameEngine::GetVO<EconomyItemVO>(item->StorageItemId())->Title));
    itemText->SetText(Format(GetLocalizedString("SendGiftsItem"), name, FormatCount(item->AmountToStore())));
    economyItemTemplate->Instantiate<BaseStorageItemView>(economyItemParent)->Populate(item, {}, {.iconOnly = true});
    UpdateGiftCooldownTimer();
}

void InboxSendGiftView::UpdateGiftCooldownTimer() {
    const auto* holidays = GameEngine::FindService<IHolidayGifts>();
    if (!holidays || holidays->CanSendGiftAt() <= ServerTime::UtcNow()) return;
    sendEconomyItem->SetInteractable(false);
    economyItemTimer->Show();
    economyItemTimer->Populate(holidays->CanSendGiftAt());
}

void InboxSendGiftView::SendOnClick(const Ref<Button>& button, const char* giftType) {
    button->SetOnClick({this, [this, giftType] { AudioUtils::PlayHappyButtonSound(), Start(Send(giftType)); }});
}

Routine InboxSendGiftView::Send(std::string giftType) {
    for (const Ref<Button>& button : {sendCoin, sendScratcher, sendEconomyItem}) button->SetInteractable(false);
    const List<std::string> recipients{friendInfo->PlayerId};
    ownerList->ToggleLoader(true, "default");
    auto send = SendRandomGiftService(recipients, giftType, {.hasSpinner = false});
    co_await send;
    ownerList->ToggleLoader(false, "default");
    if (send) OnGiftSuccess(giftType);
    else OnGiftFail();
}

void InboxSendGiftView::OnGiftSuccess(const std::string& giftType) {
    const std::int64_t now = ServerTime::UtcNow().UnixMilliseconds();
    friendInfo->LastGiftSendTime = now;
    if (auto* holidays = GameEngine::FindService<IHolidayGifts>(); holidays && giftType == GiftType::HOLIDAY_EVENT_ECONOMY_ITEM)
        holidays->SetLastHolidayGiftSentTime(now);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordGiftSendEvent(1, friendInfo->PlayerCallSign, friendInfo->PlayerId, !friendInfo->FacebookId.empty(), giftType);
    std::exchange(onSent, {})();
    Hide(true);
}

void InboxSendGiftView::OnGiftFail() {
    sendCoin->SetInteractable(true);
    sendScratcher->SetInteractable(true);
    GameEngine::LogError("Failed to award gift");
}

}
