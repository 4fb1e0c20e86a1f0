#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/wilds/SpellHall/SpellHallLogic.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SpellHall {

class SpellHallReelView;

// In a replicating spin, shutters close over all reels, and a spell wakes the gargoyle above each chosen reel. The chosen reels flicker and
// fill with one symbol. Then the other reels spin to their result.
class SpellHallMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }

    void PreOnAllReelsStopped() override;
    void PlayInteractiveSpinMusic() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    // Scatters come in stacks here, and a free game takes eight.
    bool IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const override;
    bool ShouldPlayWindUpSound(Ref<IReelView> reel) const override;
    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override;
    bool ShouldPlayScatterAnticipationSound(int reelIndex, int scattersFound) const override;

    // Called by the reels
    bool IsReplicating(int reel) const { return feature && feature->ReplicatingReelsIndicesList.Contains(reel); }
    void OnShutterClosed();
    // All reels flicker with the same symbol, so it changes once a frame at most.
    void ChangeMasterSymbol();
    const std::string& MasterSymbolId() const { return masterSymbolId; }
    void OnTeaseCompleted() { onTeased(); }

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    void OnReplicatingReelsTriggeredEvent(const Ptr<SpellHallEvent>& event);
    void CloseShutters();
    Routine WakeGargoyles();
    void CastAt(const SpellHallReelView& reel);
    void OnAudioPlayEnded(const BaseAudioEvent& event);
    void SpinOtherReels();
    Ref<SpellHallReelView> Reel(int number) const;

    Ptr<SpellHallEvent> feature; // until its reels have stopped
    Delegate<void()> onTeased;
    std::string masterSymbolId;
    bool isWaitingForShutters = false, hasMasterSymbolChanged = false, haveGargoylesWoken = false;

    Ref<Animator> hero;
    Ptr<Template> spell;

    FIELDS(SpellHallMachineView, BaseSlotsMachineView, hero, spell)
};

// A reel with a shutter and a gargoyle. The shutter's animations call the functions that change the symbols behind it.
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
