#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/cash/CloudPups/CloudPupsMegahat.h"
#include "game/machines/cash/CloudPups/CloudPupsReels.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane::CloudPups {

using Houses = List<Ptr<CloudPupsTransferSymbol>>;

// A wheel chooses one of four free games. In each, pups build houses that stay on the reels and grow from rope to wood and gold. At the end
// a wolf blows the houses down, and their coins are paid.
class CloudPupsMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void OnFreeGamesSequenceComplete() override;
    // Whether the player can't leave the machine yet. Here he also can't while the win meter counts a jackpot.
    bool BlockCriticalButtons() const override { return (IsShowingWinnings() && HasJackpotWins()) || Base::BlockCriticalButtons(); }

    Ptr<const CloudPupsSlotDataSTO> Record() const { return Data<CloudPupsSlotDataSTO>(); }
    bool ShouldSpinWheel() const { return IsInStandardGame() && Record()->WheelIndex >= 0; }
    // Turns the wheel, and then shows which free game it has chosen.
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

    // The view of the house in a cell, which is there even before the house is built. Null for a cell outside the reels.
    Ref<CloudPupsHouseView> HouseAt(Cell cell) const;
    List<Ref<CloudPupsHouseView>> AllHouses() const;
    // The houses that the pups have built, as the reply lists them. Leaves out houses outside the reels, and logs an error for each.
    Houses ListedHouses() const;
    Ref<BaseReelSymbolComponent> SymbolIn(const CloudPupsTransferSymbol& house) const;

    void EndJackpot();
    void RestWheel();
    Routine SpinWheel(Delegate<void()> done);
    // Sets the animation that all saws play. The saws are this machine's scatters.
    void SwitchSymbolAnimation(const char* animation);

    // The functions from here to GetRandomNonWinSymbolId are defined in CloudPupsOpenings.cpp.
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
    RisingScale buildings; // the notes for houses that are built or paid one after the other, each higher than the last

    Ref<Wheel> wheel;
    // The animator that moves the wheel. If "IsForward" is true, the wheel stands in front of the reels. If "IsVisible" is false, the wolf
    // stands in its place.
    Ref<Animator> wheelStage;
    // Shows the free game that the wheel has chosen. Has a child for each value of `FreeGameMode`, with the value as its name.
    Ref<Animator> featureIntro;
    Ref<CloudPupsMegahatIntroView> megahatIntroView;
    Ref<Skeleton4AnimationControllerComponent> wolfSkeleton;
    Ref<SceneObject> gate, poofVfx;
    // `extraSymbolsContainer` is the parent of the saws that run along the rows. Some houses let the pups build in another cell, too:
    // `flyingHat` flies there.
    Ref<SceneObject> extraSymbolsContainer, flyingHat;
    Ptr<Template> sawTemplate;
    Ref<Animator> lightBarAnimator;

    FIELDS(CloudPupsMachineView, BaseSlotsMachineView, wheel, wheelStage, featureIntro, megahatIntroView, wolfSkeleton, gate, poofVfx,
           extraSymbolsContainer, flyingHat, sawTemplate, lightBarAnimator)
};

}
