#pragma once
#include "game/machines/cash/FalconDisc/FalconDiscReels.h"

namespace Com::Velquor::Corvane::FalconDisc {

class FalconDiscMachineView;

// The orbs that the falcon has still to play, in a row with the newest in front, and the one that it plays now. Each of its shows runs
// at its own pace, whatever the machine's.
class FalconDiscOrbsStackView : public BaseViewComponent {
public:
    void Populate(Ref<FalconDiscMachineView> machine);

    bool IsEmpty() const { return orbsList.IsEmpty(); }
    // The one being played, if any.
    const Ref<FalconDiscReelSymbolView>& CurrentOrb() const { return currentOrb; }

    // From the reels, column by column.
    void StackOrbs(const FalconDiscOrbs& orbs, Delegate<void()> done) { Start(Fetch(InOrder(orbs), std::move(done))); }
    void PopOrb(Delegate<void()> done) { Start(Pop(std::move(done))); }
    void PlayOrbRewardAnimation(Delegate<void()> done) { Start(Award(std::move(done))); }
    // Shows the orbs as they lay, the next one last.
    void ResumeStackedOrbs(const FalconDiscOrbs& orbs);
    void ResumePopOrb();
    void ResetStack();

private:
    // They lie side by side, and closer when there are more than the row has room for.
    static constexpr float ORBS_SPACING = 120, RowWidth = 780, StackedScale = 0.6f, MoveSeconds = 1;
    // In world units, from the top of an orb in the stack.
    static constexpr Vec2 IntoTheOrb{0, -0.6f};

    static FalconDiscOrbs InOrder(FalconDiscOrbs orbs);
    Routine Fetch(FalconDiscOrbs orbs, Delegate<void()> done);
    Routine Pop(Delegate<void()> done);
    Routine Award(Delegate<void()> done);

    Ref<FalconDiscReelSymbolView> PutOrb(const FalconDiscTransferSymbol& orb);
    void HoldCurrentOrb();
    // Moves the orbs to their places behind the newest one, `room` places further to make room for the next.
    void MoveOrbs(int room, float seconds = MoveSeconds);
    void ReturnOrb(Ref<FalconDiscReelSymbolView> orb);
    void ShowPlate() { plateAnimator->SetBool("IsVisible", currentOrb || !orbsList.IsEmpty()); }

    Ref<FalconDiscMachineView> owner;
    List<Ref<FalconDiscReelSymbolView>> orbsList;
    Ref<FalconDiscReelSymbolView> currentOrb;
    Sequence moves;

    Ref<SceneObject> orbsContainer, orbsTarget, currentOrbTarget;
    Ref<Animator> currentOrbAnimator;
    // What lies under the row while there is one.
    Ref<Animator> plateAnimator;
    // Flies ahead of an orb, from its reel.
    Ref<SceneObject> spark;
    // Says what a credit orb has paid.
    Ref<Label> rewardText;

    FIELDS(FalconDiscOrbsStackView, BaseViewComponent, orbsContainer, orbsTarget, currentOrbTarget, currentOrbAnimator, plateAnimator,
           spark, rewardText)
};

// The lamps of the four jackpots. Each jackpot orb that is played lights the next one of its own.
class FalconDiscJackpotMetersView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    void ToggleAllMetersVisibility(bool isShown);
    void ResetAllMetersState();
    // Lights the jackpot's next lamp. Beyond the last lamp there is only the count. Answers the jackpot's name, which is empty for an
    // unknown one.
    std::string LightNext(std::string_view jackpot);
    // Shows the lamps of a text such as "Grand~2&Mini~1".
    void ResumeMeterState(std::string_view progress);

private:
    // By the order of FalconDiscJackpots.
    std::array<int, FalconDiscJackpots.size()> counts{};

    List<Ref<SceneObject>> meters;
    List<Ref<Animator>> grandAnimators, majorAnimators, minorAnimators, miniAnimators;
    // Makes room for the lamps between the jackpots' values.
    Ref<Animator> column;

    const List<Ref<Animator>>& LampsOf(int meter) const;

    FIELDS(FalconDiscJackpotMetersView, BaseViewComponent, meters, grandAnimators, majorAnimators, minorAnimators, miniAnimators, column)
};

}
