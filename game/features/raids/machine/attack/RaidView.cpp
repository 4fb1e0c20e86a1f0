#include "game/features/raids/machine/attack/RaidView.h"

#include "engine/core/values/Saturate.h"
#include "engine/ui/graphics/Image.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/features/raids/machine/RaidPopups.h"
#include "game/features/raids/machine/attack/RaidsPlayerList.h"
#include "game/features/social/SocialContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// Shows how many coins the player has stolen, and how they were multiplied.
class RaidStealResultPopup : public BaseWindowView {
public:
    void Populate(const StealResponse& steal) {
        continueButton->SetOnClick({this, [this] { Close(); }});
        usernameText->SetText(steal.enemyUserInfo.playerName);
        totalAmountStolenBeforeMultiplier->SetText(FormatCount(steal.totalReward));
        totalAmountStolen->SetText(FormatCount(steal.totalRewardAfterMultipliers));
        energyMultiplier->SetText(ToText(steal.betMultiplier));
        vipMultiplier->SetText(ToText(steal.vipBoost));
        if (steal.totalReward > 0) return;
        title->SetText(GetLocalizedString("RaidsNoLootTitle"));
        buttonText->SetText(GetLocalizedString("Okay"));
        ImageExtension::LoadSprite(chest, "raidChestEmpty");
    }

private:
    Ref<Label> usernameText, totalAmountStolen, totalAmountStolenBeforeMultiplier, energyMultiplier, vipMultiplier, title, buttonText;
    Ref<Button> continueButton;
    Ref<Image> chest;

    FIELDS(RaidStealResultPopup, BaseWindowView, usernameText, totalAmountStolen, totalAmountStolenBeforeMultiplier, energyMultiplier,
           vipMultiplier, title, buttonText, continueButton, chest)
};

COMPONENT(RaidStealResultPopup)
COMPONENT(RaidView)

void RaidView::Populate(const EnemyUserInfo& enemy, bool isUserSelected, Ref<Animator> machineAnimator, Ref<SceneObject> popups) {
    raidAnimator = std::move(machineAnimator);
    popupParent = std::move(popups);
    friendsButton->SetOnClick({this, &RaidView::OnFriendsButtonClicked});
    revengeButton->SetOnClick({this, &RaidView::OnRevengeButtonClicked});
    revengeButton->SetInteractable(!isUserSelected && !Raids().RevengeList().IsEmpty());
    blockTransform->SetActive(false);
    for (const Ref<RaidChest>& chest : chests) chest->Populate({this, &RaidView::OnChestClicked});

    displayedEnemyUserInfo = enemy;
    totalCoinsRaided = 0;
    userNameText->SetText(enemy.playerName);
    SetRemainingChests(0);
    GameEngine::DebugMsg("SetEnemyUserInfo: enemyUserInfo.raidCoins: {0}, totalCoinsRaided: {1}", enemy.raidCoins, totalCoinsRaided);
    UpdateRaidedCoins(0);
}

void RaidView::StartStealSequence() {
    for (const Ref<RaidChest>& chest : chests) chest->ResetState();
    tappedChests.Clear();
    sequence.Stop();
    sequence = Start(StealSequence());
}

Routine RaidView::StealSequence() {
    raidAnimator->SetBool("IsRaiding", true);
    TogglePickTargetButtons(true);
    ToggleChestInteractive(true);
    while (tappedChests.IsEmpty()) co_await NextFrame{};

    TogglePickTargetButtons(false);
    Answer<> stolen;
    onStolen = stolen;
    ListenToSteal(true);
    Raids().InvokeSteal();
    co_await stolen;

    const int openings = std::min(stealResponse->Openings(), chests.Count());
    for (int opening = 0; opening < openings; ++opening) {
        while (!tappedChests.HasIndex(opening)) co_await NextFrame{};
        const int status = stealResponse->chestStatus[opening];
        if (Answer<> shown; status == StealResponse::BLOCKED) {
            onBlockShown = shown;
            blockTransform->SetActive(true);
            animator->SetTrigger("Block");
            AudioUtils::PlayAudioClip("RaidsBlocked");
            co_await shown;
        }
        const std::int64_t coins = stealResponse->pickedChests[opening].amount;
        tappedChests[opening]->SetAnimationState(status, coins);
        SetRemainingChests(opening + 1);
        if (status == StealResponse::OPENED) CallAfter(0.5, {this, [this, coins] { UpdateRaidedCoins(coins); }});
    }

    ToggleChestInteractive(false);
    Routine result = ShowResult();
    co_await result;
}

Routine RaidView::ShowResult() {
    co_await Seconds{3};
    const auto popup = OpenRaidPopup<RaidStealResultPopup>("RaidsSuccessModal", popupParent);
    popup->Populate(*stealResponse);
    Answer<> closed;
    popup->SetOnClose(closed);
    co_await closed;

    raidAnimator->SetBool("IsRaiding", false);
    co_await Seconds{2};
    Raids().OnStealSequenceCompleted(stealResponse);
}

void RaidView::ListenToSteal(bool isOn) { ToggleListener(isOn, RaidsEvents::OnRaidSteal, {this, &RaidView::OnRaidSteal}); }

void RaidView::OnRaidSteal(const RaidsEvent& event) {
    ListenToSteal(false);
    stealResponse = event.StealResponse;
    RaidsManager::Store(GameSettings<RaidsSettings>().RaidAttackCurrencyId(), -1);
    std::exchange(onStolen, {})();
}

void RaidView::OnBlockAnimationComplete() {
    blockTransform->SetActive(false);
    std::exchange(onBlockShown, {})();
}

void RaidView::ToggleChestInteractive(bool value) {
    for (const Ref<RaidChest>& chest : chests) chest->ToggleInteractive(value);
}

void RaidView::SetRemainingChests(int openedCount) {
    const std::int64_t remaining = std::max<std::int64_t>(GameSettings<RaidsSettings>().RaidStealChestCountMax() - openedCount, 0);
    attemptsText->SetText(Format(GetLocalizedString(remaining == 1 ? "RaidsAttempt" : "RaidsAttempts"), remaining));
}

void RaidView::UpdateRaidedCoins(std::int64_t coins) {
    totalCoinsRaided = Saturate::Add(totalCoinsRaided, coins);
    const std::int64_t held = std::max<std::int64_t>(displayedEnemyUserInfo.raidCoins, 0);
    availableText->SetText(
        Format(GetLocalizedString("RaidsAvailable"), FormatCount(held - std::clamp<std::int64_t>(totalCoinsRaided, 0, held))));
    GameEngine::DebugMsg("UpdateRaidedCoins: newCoinsRaided: {0}, displayedEnemyUserInfo.raidCoins: {1}, totalCoinsRaided: {2}", coins,
                         held, totalCoinsRaided);
}

void RaidView::TogglePickTargetButtons(bool visible) {
    friendsButton->OwnerSceneObject().SetActive(visible && GameSettings<RaidsSettings>().AllowRaidsFromFriends() &&
                                                GameEngine::HasService<IFriends>());
    revengeButton->OwnerSceneObject().SetActive(visible);
}

void RaidView::OnFriendsButtonClicked() {
    if (GameEngine::GetService<IFriends>()->HasFriendsPermission()) return void(Start(ListFriends()));
    const auto onSignIn = [this](bool isSuccess) {
        if (isSuccess) OnFriendsButtonClicked();
    };
    GameEngine::GetService<ISocialSignIn>()->ShowSignIn("FacebookRequired", {this, onSignIn}, {}, {});
}

Routine RaidView::ListFriends() {
    const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner("");
    Answer<bool> answered;
    GameEngine::GetService<IFriends>()->GetFriendsInfo(answered);
    co_await answered;
    OpenRaidPopup<RaidsPlayerList>("RaidsPlayerList", popupParent)->Populate(GameEngine::GetService<IFriends>()->Friends());
}

void RaidView::OnRevengeButtonClicked() { OpenRaidPopup<RaidsPlayerList>("RaidsPlayerList", popupParent)->Populate(Raids().RevengeList()); }

}
