#pragma once
#include "game/machines/cash/FalconDisc/FalconDiscReels.h"

namespace Com::Velquor::Corvane::FalconDisc {

class FalconDiscMachineView;

// The orbs that the player has collected in the free game, in a row. Each of the spins that follow takes one of them and pays its prize.
// That orb (`CurrentOrb`) stands beside the row.
class FalconDiscOrbsStackView : public BaseViewComponent {
public:
    void Populate(Ref<FalconDiscMachineView> machine);

    bool IsEmpty() const { return orbsList.IsEmpty(); }
    // The orb whose prize the present spin pays; empty if there is none.
    const Ref<FalconDiscReelSymbolView>& CurrentOrb() const { return currentOrb; }

    // Lets the orbs fly from the reels to the stack, column by column.
    void StackOrbs(const FalconDiscOrbs& orbs, Delegate<void()> done) { Start(Fetch(InOrder(orbs), std::move(done))); }
    void PopOrb(Delegate<void()> done) { Start(Pop(std::move(done))); }
    void PlayOrbRewardAnimation(Delegate<void()> done) { Start(Award(std::move(done))); }
    // Fills the stack after a resume. The last of `orbs` is the first to leave it.
    void ResumeStackedOrbs(const FalconDiscOrbs& orbs);
    void ResumePopOrb();
    void ResetStack();

private:
    // The orbs lie `ORBS_SPACING` apart, or closer if the row would be longer than `RowWidth`.
    static constexpr float ORBS_SPACING = 120, RowWidth = 780, StackedScale = 0.6f, MoveSeconds = 1;
    // From the top of a stacked orb to its middle, in world units.
    static constexpr Vec2 IntoTheOrb{0, -0.6f};

    static FalconDiscOrbs InOrder(FalconDiscOrbs orbs);
    Routine Fetch(FalconDiscOrbs orbs, Delegate<void()> done);
    Routine Pop(Delegate<void()> done);
    Routine Award(Delegate<void()> done);

    Ref<FalconDiscReelSymbolView> PutOrb(const FalconDiscTransferSymbol& orb);
    void HoldCurrentOrb();
    // Spaces the orbs evenly in their row. Leaves `room` places free in front of the newest one, where the next orb can land.
    void MoveOrbs(int room, float seconds = MoveSeconds);
    void ReturnOrb(Ref<FalconDiscReelSymbolView> orb);
    void ShowPlate() { plateAnimator->SetBool("IsVisible", currentOrb || !orbsList.IsEmpty()); }

    Ref<FalconDiscMachineView> owner;
    List<Ref<FalconDiscReelSymbolView>> orbsList;
    Ref<FalconDiscReelSymbolView> currentOrb;
    Sequence moves;

    Ref<SceneObject> orbsContainer, orbsTarget, currentOrbTarget;
    Ref<Animator> currentOrbAnimator;
    // The plate under the row of collected orbs, visible while there are any.
    Ref<Animator> plateAnimator;
    // Flies from an orb's cell to the stack, where the orb then appears.
    Ref<SceneObject> spark;
    // Shows the coins that the current orb pays.
    Ref<Label> rewardText;

    FIELDS(FalconDiscOrbsStackView, BaseViewComponent, orbsContainer, orbsTarget, currentOrbTarget, currentOrbAnimator, plateAnimator,
           spark, rewardText)
};

// Shows how near the player is to each of the four jackpots. Each orb with a jackpot lights one more of that jackpot's lamps. The last lamp
// wins it.
class FalconDiscJackpotMetersView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    void ToggleAllMetersVisibility(bool isShown);
    void ResetAllMetersState();
    // Lights the jackpot's next lamp, if one is left. Returns the jackpot's name, or an empty text for an unknown one.
    std::string LightNext(std::string_view jackpot);
    // Lights as many lamps as `progress` says: "Grand~2&Mini~1".
    void ResumeMeterState(std::string_view progress);

private:
    // How many of each jackpot's lamps are lit, in the order of `FalconDiscJackpots`.
    std::array<int, FalconDiscJackpots.size()> counts{};

    List<Ref<SceneObject>> meters;
    List<Ref<Animator>> grandAnimators, majorAnimators, minorAnimators, miniAnimators;
    // Moves the jackpots' values apart, to make room for the lamps between them.
    Ref<Animator> column;

    const List<Ref<Animator>>& LampsOf(int meter) const;

    FIELDS(FalconDiscJackpotMetersView, BaseViewComponent, meters, grandAnimators, majorAnimators, minorAnimators, miniAnimators, column)
};

}
