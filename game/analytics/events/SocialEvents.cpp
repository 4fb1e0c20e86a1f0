/*
 * Reports popups, logins, notifications, deep links and gifts. Each method turns its arguments
 * into one event and sends it at once; nothing is stored or batched, and no call depends on an
 * earlier one. Popups share one event name and are told apart by popup_id, as in-game buttons are
 * by button_id.
 */
#include "game/analytics/AnalyticsEvent.h"

namespace Com::Velquor::Corvane {

// The amount is sent on a dismissal too, so it shows what the popup offered and doesn't prove a
// payout.
void CorvaneAnalyticsManager::RecordFacebookIncentivePopup(bool isLoggedIn, std::int64_t amount) {
    Event("in_game_popup_shown")
        .With("popup_id", "facebook_login_promo")
        .With("button_clicked", isLoggedIn ? "login" : "dismiss")
        .With("reward_type", "coins")
        .With("reward_amount", amount)
        .Send();
}

// Each popup has its own words for the two answers, here Okay and close, so a query can't use one
// pair for all popups.
void CorvaneAnalyticsManager::RecordFacebookFollowPopup(bool isAccepted) {
    Event("in_game_popup_shown").With("popup_id", "fb_like_promo").With("button_clicked", isAccepted ? "Okay" : "close").Send();
}

void CorvaneAnalyticsManager::RecordFacebookLikeButtonClick() {
    Event("in_game_button_click").With("button_id", "facebook_like_button").Send();
}

void CorvaneAnalyticsManager::RecordFBIncentiveClaim(std::int64_t amount) {
    Event("fb_incentive_claim").With("reward_amount_1", amount).Send();
}

void CorvaneAnalyticsManager::RecordPushNotificationsPopupClicked(bool isAccepted) {
    Event("in_game_popup_shown").With("popup_id", "enable_push_notification").With("button_clicked", isAccepted ? "OK" : "Closed").Send();
}

// Apple passes on the name and email only when the user first authorizes the app, so later logins
// can come without them. All three are personal data.
void CorvaneAnalyticsManager::RecordAppleLogin(OptionalText firstName, OptionalText lastName, OptionalText email) {
    Event("apple_login")
        .With(AnalyticsNames::AT_AppleFirstName, firstName)
        .With(AnalyticsNames::AT_AppleLastName, lastName)
        .With(AnalyticsNames::AT_AppleEmail, email)
        .Send();
}

// The field add_email holds eventID, not an address; the addresses go into the two fields after
// it.
void CorvaneAnalyticsManager::RecordEmailSubscription(std::string_view eventID, OptionalText existingEmail, std::string_view newEmail) {
    Event("email_subscription")
        .With("add_email", eventID)
        .With(AnalyticsNames::AT_ExistingEmail, existingEmail)
        .With(AnalyticsNames::AT_NewEmail, newEmail)
        .Send();
}

void CorvaneAnalyticsManager::RecordPushNotificationReceived(std::string_view id) {
    Event("push_notification_received").With("push_campaign_id", id).Send();
}

// Uses the same id field as RecordPushNotificationReceived, so clicks can be set against receipts
// for each campaign.
void CorvaneAnalyticsManager::RecordPushNotificationClick(std::string_view id) {
    Event("push_notification_click").With("push_campaign_id", id).Send();
}

// For local notifications push_campaign_id holds the name, while for push notifications it holds
// the id. Both arguments are text, so swapping them compiles.
void CorvaneAnalyticsManager::RecordLocalNotificationReceived(std::string_view id, std::string_view name) {
    Event("local_notification_received").With("notification_id", id).With("push_campaign_id", name).Send();
}

void CorvaneAnalyticsManager::RecordLocalNotificationClick(std::string_view id, std::string_view name) {
    Event("local_notification_click").With("notification_id", id).With("push_campaign_id", name).Send();
}

void CorvaneAnalyticsManager::RecordDeepLinkRewarded(std::string_view deepLinkId, std::string_view rewardType, std::int64_t rewardAmount) {
    Event("deep_link_rewarded")
        .With("deep_link_id", deepLinkId)
        .With("reward_type_1", rewardType)
        .With("reward_amount_1", rewardAmount)
        .Send();
}

// The recipient's name comes before his id here but after it in the event; both are text, so check
// the order when calling.
void CorvaneAnalyticsManager::RecordGiftSendEvent(int count, std::string_view recipientUserName, std::string_view recipientId,
                                                  bool isFbFriend, std::string_view giftType) {
    Event("sent_gift")
        .With("send_gift_count", count)
        .With("recipient_user_id", recipientId)
        .With("recipient_user_name", recipientUserName)
        .With("is_facebook_friends", isFbFriend)
        .With("gift_type", giftType)
        .Send();
}

}
