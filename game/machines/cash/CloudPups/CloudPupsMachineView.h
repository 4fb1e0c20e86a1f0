#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/cash/CloudPups/CloudPupsMegahat.h"
#include "game/machines/cash/CloudPups/CloudPupsReels.h"

namespace Com::Velquor::Corvane::CloudPups {

using Houses = List<Ptr<CloudPupsTransferSymbol>>;

// A wheel chooses who builds in the free game: houses that stay on the reels, and grow from rope to wood and gold. At its end a wolf
// blows them down and lays their coins bare.
class CloudPupsMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void OnFreeGamesSequenceComplete() override;
    // The machine has no jackpots of its own, but a reply may bring one, and a purchase one in place of the free game. It is counted
    // before the player can leave.
    bool BlockCriticalButtons() const override { return (IsShowingWinnings() && HasJackpotWins()) || Base::BlockCriticalButtons(); }

    Ptr<const CloudPupsSlotDataSTO> Record() const { return Data<CloudPupsSlotDataSTO>(); }
    bool ShouldSpinWheel() const { return IsInStandardGame() && Record()->WheelIndex >= 0; }
    // Also shows which free game the wheel has chosen.
    void StartWheelSpin(Delegate<void()> done);
    void ToggleReelsContainer(bool isVisible) { reelsContainer->SetActive(isVisible); }
    void ShowMegahat();
    void ToggleLightBar(bool isLit) { lightBarAnimator->SetBool("LightBarToggle", isLit); }
    bool IsLastFreeSpin() const { return IsInFreeGame() && FreeGameLogicController()->IsLastSpin(); }

protected:
    void StartBought(int option) override;

private:
    static constexpr int WheelTurns = 4;
    static constexpr float WheelSeconds = 5, DegreesPerWedge = 36, IdleDegreesPerSecond = 20;

    // Empty outside the reels.
    Ref<CloudPupsHouseView> HouseAt(Cell cell) const;
    List<Ref<CloudPupsHouseView>> AllHouses() const;
    // The reply's houses that have a place on the reels.
    Houses ListedHouses() const;
    Ref<BaseReelSymbolComponent> SymbolIn(const CloudPupsTransferSymbol& house) const;

    void EndJackpot();
    void RestWheel();
    Routine SpinWheel(Delegate<void()> done);
    // Sets what all saws do while they are animated.
    void SwitchSymbolAnimation(const char* animation);

    // The openings: CloudPupsOpenings.cpp
    Routine OpenFreeGame(Delegate<void()> done);
    Routine TurnSawsIntoHats();
    Routine SendSaws();
    Routine DropMegahat();
    void SwapSymbolsForHyperBonus();
    std::string GetRandomNonWinSymbolId() const;

    Routine UpdateStickySymbols(Delegate<void()> done);
    Routine BuildFrame(Ref<CloudPupsHouseView> house, int level);
    Routine WaitForBuilders(Ref<CloudPupsHouseView> house);
    Routine FlyHat(Cell from, Cell to);
    Routine CollectRents();
    Routine CollectHouses(Delegate<void()> done);

    SymbolViews sawnSymbols;

    Ref<Wheel> wheel;
    // "IsForward" while the wheel has the screen, "IsVisible" unless the wolf has its place.
    Ref<Animator> wheelStage;
    // Has a card for each free game, by its mode.
    Ref<Animator> featureIntro;
    Ref<CloudPupsMegahatIntroView> megahatIntroView;
    Ref<Skeleton4AnimationControllerComponent> wolfSkeleton;
    Ref<SceneObject> gate, poofVfx;
    // Saws and hats fly in it.
    Ref<SceneObject> extraSymbolsContainer, flyingHat;
    Ptr<Template> sawTemplate;
    Ref<Animator> lightBarAnimator;

    FIELDS(CloudPupsMachineView, BaseSlotsMachineView, wheel, wheelStage, featureIntro, megahatIntroView, wolfSkeleton, gate, poofVfx,
           extraSymbolsContainer, flyingHat, sawTemplate, lightBarAnimator)
};

}
