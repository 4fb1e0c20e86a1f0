#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/machine/attack/RaidChest.h"

namespace Com::Velquor::Corvane {

// The screen on which the player opens an enemy's chests. With the first tap, the server decides the content of all chests, whichever he
// taps. Each further tap shows the next content.
class RaidView : public BaseViewComponent {
public:
    // Call both for each enemy, even if the player chooses another one instead.
    void Populate(const EnemyUserInfo& enemy, bool isUserSelected, Ref<Animator> machineAnimator, Ref<SceneObject> popups);
    void StartStealSequence();

protected:
    void OnComponentDestroyed() override { ListenToSteal(false); }

private:
    Routine StealSequence();
    Routine ShowResult();
    void ListenToSteal(bool isOn);
    void OnRaidSteal(const RaidsEvent& event);
    void AwaitChest(Delegate<void(Ref<RaidChest>)> onTapped);
    void OnChestClicked(Ref<RaidChest> chest);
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
    // `StealSequence` waits for these.
    Delegate<void(Ref<RaidChest>)> onChestTapped;
    Delegate<void()> onStolen, onBlockShown;

    Ref<Button> friendsButton, revengeButton;
    Ref<Label> attemptsText, availableText, userNameText;
    List<Ref<RaidChest>> chests;
    Ref<SceneObject> blockTransform;
    // The animator is on this object, so that the end of its animation can call `OnBlockAnimationComplete`.
    Ref<Animator> animator;

    CALLS(RaidView, OnBlockAnimationComplete)
    FIELDS(RaidView, BaseViewComponent, friendsButton, revengeButton, attemptsText, availableText, userNameText, chests, blockTransform,
           animator)
};

}
