#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/machine/attack/RaidChest.h"

namespace Com::Velquor::Corvane {

// The screen on which the player opens an enemy's chests. At the first tap, the server decides what the player finds, and in which order.
// So it doesn't matter which chest he taps.
class RaidView : public BaseViewComponent {
public:
    // To show an enemy, call `Populate` and then `StartStealSequence`. If the player then chooses another enemy, call both again.
    void Populate(const EnemyUserInfo& enemy, bool isUserSelected, Ref<Animator> machineAnimator, Ref<SceneObject> popups);
    void StartStealSequence();

private:
    Routine StealSequence();
    Routine ShowResult();
    void ListenToSteal(bool isOn);
    void OnRaidSteal(const RaidsEvent& event);
    void OnChestClicked(Ref<RaidChest> chest) { tappedChests.Add(std::move(chest)); }
    void OnBlockAnimationComplete();

    void OnFriendsButtonClicked();
    Routine ListFriends();
    void OnRevengeButtonClicked();
    void TogglePickTargetButtons(bool visible);
    void ToggleChestInteractive(bool value);
    void SetRemainingChests(int openedCount);
    void UpdateRaidedCoins(std::int64_t coins);

    Ref<Animator> raidAnimator;
    Ref<SceneObject> popupParent;
    EnemyUserInfo displayedEnemyUserInfo;
    std::int64_t totalCoinsRaided = 0;
    Ptr<StealResponse> stealResponse;
    Running sequence;
    List<Ref<RaidChest>> tappedChests; // `StealSequence` opens them in this order
    // Called when the backend has replied, and when the animation of a shield that has protected a chest has ended.
    Delegate<void()> onStolen, onBlockShown;

    Ref<Button> friendsButton, revengeButton;
    Ref<Label> attemptsText, availableText, userNameText;
    List<Ref<RaidChest>> chests;
    Ref<SceneObject> blockTransform;
    // The animator must be on this view's own object: its animation calls `OnBlockAnimationComplete` there when it ends.
    Ref<Animator> animator;

    CALLS(RaidView, OnBlockAnimationComplete)
    FIELDS(RaidView, BaseViewComponent, friendsButton, revengeButton, attemptsText, availableText, userNameText, chests, blockTransform,
           animator)
};

}
