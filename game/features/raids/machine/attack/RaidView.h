#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/machine/attack/RaidChest.h"

namespace Com::Velquor::Corvane {

// The attack screen. The first chest that the player taps asks the server, which decides all openings at once; each tap plays the next.
class RaidView : public BaseViewComponent {
public:
    // Both are called for each enemy, also for one who takes another's place.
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
    // What the sequence waits for.
    Delegate<void(Ref<RaidChest>)> onChestTapped;
    Delegate<void()> onStolen, onBlockShown;

    Ref<Button> friendsButton, revengeButton;
    Ref<Label> attemptsText, availableText, userNameText;
    List<Ref<RaidChest>> chests;
    Ref<SceneObject> blockTransform;
    // The overlay's clip plays here, so that it can tell this view of its end.
    Ref<Animator> animator;

    CALLS(RaidView, OnBlockAnimationComplete)
    FIELDS(RaidView, BaseViewComponent, friendsButton, revengeButton, attemptsText, availableText, userNameText, chests, blockTransform,
           animator)
};

}
