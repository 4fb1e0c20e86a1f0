#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/wilds/SpellHall/SpellHallLogic.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SpellHall {

class SpellHallReelView;

// In a replicating spin, some reels fill with one symbol. First shutters close over all reels. Then a spell wakes the gargoyle above each
// replicating reel. These reels flicker until they all show the symbol. Then the other reels spin again and stop at the result.
class SpellHallMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }

    void PreOnAllReelsStopped() override;
    void PlayInteractiveSpinMusic() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    // Whether the remaining reels can still bring enough scatters for a free game. Several can land on one reel.
    bool IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const override;
    bool ShouldPlayWindUpSound(Ref<BaseReelView> reel) const override;
    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override;
    bool ShouldPlayScatterAnticipationSound(int reelIndex, int scattersFound) const override;

    bool IsReplicating(int reel) const { return feature && feature->ReplicatingReelsIndicesList.Contains(reel); }
    void OnShutterClosed();
    // Chooses the random symbol that the replicating reels show next while they flicker. Only the first call in a frame does so, as the
    // animation of each reel calls this.
    void ChangeMasterSymbol();
    const std::string& MasterSymbolId() const { return masterSymbolId; }
    void OnTeaseCompleted() { onTeased(); }

protected:
    void OnComponentReady() override;

private:
    void OnReplicatingReelsTriggeredEvent(const Ptr<SpellHallEvent>& event);
    void CloseShutters();
    Routine WakeGargoyles();
    void CastAt(const SpellHallReelView& reel);
    void OnAudioPlayEnded(const BaseAudioEvent& event);
    void SpinOtherReels();
    Ref<SpellHallReelView> Reel(int number) const;

    Ptr<SpellHallEvent> feature; // set while a spin is played in which whole reels fill with one symbol
    Delegate<void()> onTeased;
    std::string masterSymbolId;
    bool isWaitingForShutters = false, hasMasterSymbolChanged = false, haveGargoylesWoken = false;

    Ref<Animator> hero;
    Ptr<Template> spell;

    FIELDS(SpellHallMachineView, BaseSlotsMachineView, hero, spell)
};

// A reel with a shutter over it and a gargoyle above. The functions that end in `AnimationCallback` are called by the shutter's animations,
// and change the symbols behind it.
class SpellHallReelView : public BaseReelView {
public:
    void StartReplicatingReelsAnimation();
    void PlayOpenGargoyleAnimation();
    void StartTeaseAnimation();
    void OpenShutters() { shuttersAnimator->SetTrigger("Open"); }
    void CloseGargoyles();
    Vec2 GargoylePosition() const { return gargoylAnimationController->OwnerSceneObject().WorldPosition(); }

    void EnterCompleteAnimationCallback();
    void RequestChangeMasterSymbolAnimationCallback();
    void ChangeAllSymbolsAnimationCallback() { Flicker(0, 1); }
    void ChangeFirstSymbolGroupAnimationCallback() { Flicker(0, 2); }
    void ChangeSecondSymbolGroupAnimationCallback() { Flicker(1, 2); }
    void ReplicateSymbolsAnimationCallback();
    void TeaseCompleteAnimationCallback();

private:
    Ref<SpellHallMachineView> Hall() const { return Cast<SpellHallMachineView>(OwnerMachineView()); }
    bool IsReplicating() const { return Hall() && Hall()->IsReplicating(ReelNumber()); }
    void Flicker(int first, int stride);

    Ref<Animator> shuttersAnimator;
    Ref<SkeletonAnimationControllerComponent> gargoylAnimationController;

    CALLS(SpellHallReelView, EnterCompleteAnimationCallback, RequestChangeMasterSymbolAnimationCallback, ChangeAllSymbolsAnimationCallback,
          ChangeFirstSymbolGroupAnimationCallback, ChangeSecondSymbolGroupAnimationCallback, ReplicateSymbolsAnimationCallback,
          TeaseCompleteAnimationCallback)
    FIELDS(SpellHallReelView, BaseReelView, shuttersAnimator, gargoylAnimationController)
};

}
