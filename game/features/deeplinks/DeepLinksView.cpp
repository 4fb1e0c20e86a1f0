/*
 * Leads the player through the outcome of his reward links. `Populate` must come first, as it sets
 * the home view, which closes the window later, and shows the spinner until an outcome is known.
 * Awards, refusals and bonuses that are already collected all end in `ShowNextReward`: each press
 * of a button or closed message takes the next link from the list, and an empty list closes the
 * window.
 */
#include "game/features/deeplinks/DeepLinksView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/deeplinks/DeepLinksSettings.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(DeepLinksView)

namespace {

// Falls back to `otherKey` if the link has no key, or a key without a localized text.
std::string TextOr(const std::string& key, const char* otherKey) {
    return BaseViewComponent::GetLocalizedString(!key.empty() && BaseViewComponent::HasLocalizedString(key) ? key : otherKey);
}

// A link with an amount is shown as a reward even if its id is one of the email ids.
bool OnlyConfirmsEmail(const DeepLinkVO& link) {
    const auto settings = GameSettings<DeepLinksSettings>();
    return link.RewardAmount1 == 0 && (link.LinkId == settings.EmailSubscriptionDeeplinkChangeEmailDeeplinkId() ||
                                       link.LinkId == settings.EmailSubscriptionDeeplinkConfirmEmailDeeplinkId());
}

}

void DeepLinksView::OnComponentReady() {
    confirmationButton->SetOnClick({this, &DeepLinksView::OnConfirmButtonClick});
    collectedButton->SetOnClick({this, &DeepLinksView::OnConfirmButtonClick});
}

void DeepLinksView::OnComponentDestroyed() {
    // The box is opened apart from this window, and its callback uses the window, so it must not
    // outlive it.
    if (message) message->Destroy();
}

void DeepLinksView::Populate(Ref<PlayerHomeView> lobby) {
    homeView = std::move(lobby);
    loadingText->SetText(GetLocalizedString("DeepLinksProcessing"));
    ShowOnly(loadingContainer);
}

// Shows one of the window's three parts, and hides the others. If `part` is visible already, it is hidden first, so that its opening
// animation plays again.
void DeepLinksView::ShowOnly(const Ref<SceneObject>& part) {
    for (const Ref<SceneObject>& other : {loadingContainer, confirmationContainer, collectedContainer}) other->SetActive(false);
    // `ShowMessage` passes null to hide all three parts behind its box.
    if (part) part->SetActive(true);
}

void DeepLinksView::ShowAwardedLinks(const List<Ptr<DeepLinkVO>>& links) {
    awardedLinksVOs = links;
    const std::string coinsId = GameSettings().RegularCurrencyId();
    // Sums only the regular coins: links with 500 and 200 give one flight of 700 at the end. Other
    // reward types are shown, but not added.
    coins = Create<Withheld>(coinsId, 0);
    for (const Ptr<DeepLinkVO>& link : links)
        if (link->RewardType1 == coinsId) coins->Add(link->RewardAmount1);
    ShowNextReward();
}

void DeepLinksView::ShowBonusAlreadyCollected() { ShowOnly(collectedContainer); }

void DeepLinksView::ShowRefusal(const List<int>& errorCodes) {
    // Any other code, or none, counts as not found. The key begins both texts, as in
    // "DeepLinksExpiredTitle" and "DeepLinksExpiredText".
    const std::string key = errorCodes.Contains(ServicesErrorCodes::DEEPLINK_EXPIRED) ? "DeepLinksExpired" : "DeepLinksNotFound";
    ShowMessage({.title = key + "Title", .content = key + "Text", .confirmText = "DeepLinksCollectedButton"});
}

void DeepLinksView::OnConfirmButtonClick() {
    AudioUtils::PlayHappyButtonSound();
    ShowNextReward();
}

void DeepLinksView::ShowNextReward() {
    if (awardedLinksVOs.IsEmpty()) {
        // `coins` is null if `ShowAwardedLinks` was never called, as after a refusal.
        if (coins && coins->Amount() > 0) GameEngine::GetService<DooberManager>()->FlyReward(coins);
        return homeView->CloseWindow("DeepLinks");
    }

    const Ptr<DeepLinkVO> link = awardedLinksVOs.TakeAt(0);
    GameEngine::LogEntry("deeplink id:{0}; amount:{1}", link->LinkId, link->RewardAmount1);
    if (OnlyConfirmsEmail(*link))
        return ShowMessage({.title = "EmailSubscriptionUpdateHeader",
                            .content = "EmailSubscriptionUpdateMsg",
                            .confirmText = "EmailSubscriptionUpdateContinue"});

    const std::string amount = FormatCount(link->RewardAmount1);
    confirmationTitleText->SetText(TextOr(link->Title, "DeepLinksConfirmedTitle"));
    confirmationDescriptionText->SetText(Format(TextOr(link->Description, "DeepLinksYouHaveBeenAwarded"), amount));
    confirmationAmountText->SetText(amount);
    AudioUtils::PlayAudioClip(GameSettings<DeepLinksSettings>().DeepLinkCollectionSoundId());
    ShowOnly(confirmationContainer);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordDeepLinkRewarded(link->LinkId, link->RewardType1, link->RewardAmount1);
}

void DeepLinksView::ShowMessage(ModalPopupOptions keys) {
    ShowOnly(nullptr);
    // Clears `message` first, as `ShowNextReward` may open another box and store it there.
    keys.resultCallback = {this, [this] { message = nullptr, ShowNextReward(); }};
    message = ShowMessageBox(std::move(keys));
    // Without a box no callback would come, and the window would stay open with nothing in it.
    if (!message) ShowNextReward();
}

}
