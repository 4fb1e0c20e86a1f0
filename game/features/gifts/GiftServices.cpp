#include "game/features/gifts/GiftServices.h"

#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

DateTime EligibleForGiftAt(const FriendInfo& friendInfo) {
    return DateTimeExtensions::FromUtcMsToDate(friendInfo.LastGiftSendTime) + GameSettings().GiftingTimeSpanInterval();
}

bool CanSendGift(const FriendInfo& friendInfo) { return EligibleForGiftAt(friendInfo) < ServerTime::UtcNow(); }

}
