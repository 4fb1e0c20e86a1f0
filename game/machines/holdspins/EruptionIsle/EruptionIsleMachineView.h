#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleReels.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Stages.h"

namespace Com::Velquor::Corvane::EruptionIsle {

class EruptionIsleBaseGameLogicController;

// For each gem, the free spins that it has gathered.
class EruptionIsleGemMetersView : public BaseViewComponent {
public:
    void UpdateGemMeters(const EruptionIsleProgressInfo& progress);
    void UpdateMeter(EruptionIsleGemTypeEnum gem, const EruptionIsleProgressInfo& progress);

protected:
    void OnComponentReady() override;

private:
    Ref<Meter> MeterOf(EruptionIsleGemTypeEnum gem) const;

    Ref<Meter> sapphireMeter, opalMeter, rubyMeter, jadeiteMeter;

    FIELDS(EruptionIsleGemMetersView, BaseViewComponent, sapphireMeter, opalMeter, rubyMeter, jadeiteMeter)
};

// Tells what the wilds of a gem's free game do. It shows one of `rules`, which are in the order of the gems.
class EruptionIsleGemRules : public BaseViewComponent {
public:
    void ShowRule(EruptionIsleGemTypeEnum gem) {
        for (int i = 0; i < rules.Count(); ++i) rules[i]->SetActive(i + 1 == int(gem));
    }

private:
    List<Ref<SceneObject>> rules;

    FIELDS(EruptionIsleGemRules, BaseViewComponent, rules)
};

// Volcanoes on the reels feed a large one beside them and throw gems into four meters. Its eruption turns a wheel for the gem of the
// free game. Lava balls start Lock N Win: spins without a bet in which they stay, and set into blocks.
class EruptionIsleMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    // The free game

    // The gem whose wilds the free game has; none outside a free game.
    EruptionIsleGemTypeEnum CurrentFreeGameGem() const;
    void StartFreeGameSequence() override;
    void OnFeatureCompleteSequenceEnded() override;

    // Lock N Win: EruptionIsleLockNWin.cpp

    // True from the spin that has won it until its blocks are collected.
    bool IsInLockNWin() const;
    bool ShouldDimSymbols() const;
    void StartSpin() override;
    // The blocks from the left, on each reel from the top.
    List<Ref<EruptionIsleReelSymbolView>> CurrentBlockSymbols() const { return currentBlockSymbols; }
    const Ref<Animator>& CollectionFxAnimator() const { return collectionFxAnimator; }
    Ref<SceneObject> CollectionTarget() const { return &WinNumberText()->OwnerSceneObject(); }
    // Celebrates the whole win of the blocks, jackpot included.
    void CelebrateJackpot(Delegate<void()> done);
    void OnFeatureSequenceComplete();
    // The coins of Lock N Win fly to the counter when it is over.
    bool ShouldRackMainWins() const override { return !Run().IsOver() && Base::ShouldRackMainWins(); }

private:
    using Done = Delegate<void()>;

    Ptr<const EruptionIsleSlotDataSTO> Record() const { return Data<EruptionIsleSlotDataSTO>(); }
    Ref<EruptionIsleBaseGameLogicController> EruptionIsleBGController() const;

    Routine ExecuteGemsCollection(Done done);
    void AnimateVolcanoTrail(Vec2 start, float duration);
    Ref<SceneObject> GetGemCollectionImage(EruptionIsleGemTypeEnum gem) const;
    Ref<SceneObject> GetGemTarget(EruptionIsleGemTypeEnum gem) const;
    void UpdateGemMeters();
    int VolcanoState() const;
    void UpdateVolcanoState();
    void ResetVolcanoState();

    Routine StartWheelAnimation(Done done);
    SymbolViews StickGemWilds(const EruptionIsleSlotDataSTO& data, EruptionIsleGemTypeEnum gem) const;
    Routine ExecuteWildsAnimation(Done done);

    Routine SetupLockNWin(Done done);
    void ShowLockNWin();
    void UpdateLockNWinSpinsCounter(int spins);
    Routine SetLavaIntoBlocks(Done done);
    void UpdateBlockSymbols();
    void ClearBlockSymbols();
    void ToggleAllSymbolsDimmer(bool isOn);
    void StartFeatureOutroSequence(Done done);

    Stages stages;
    int currentVolcanoState = -1;
    List<Ref<EruptionIsleReelSymbolView>> currentBlockSymbols;
    bool isFeatureOutroComplete = false;
    Done onFeatureCollected;

    Ref<EruptionIsleGemMetersView> gemMetersView;
    Ref<EruptionIsleGemRules> gemRules;
    Ref<Wheel> wheelView;
    Ref<Animator> wheelViewAnimator;
    Ref<BaseSkeletonAnimationControllerComponent> wheelSkeleton;
    Ref<SceneObject> lavaBall, lavaBallTarget;
    Ref<SceneObject> sapphireImage, sapphireTarget, opalImage, opalTarget, rubyImage, rubyTarget, jadeiteImage, jadeiteTarget;
    List<Ref<SceneObject>> volcanoStates;
    Ref<BaseSkeletonAnimationControllerComponent> volcanoSkeleton;
    Ref<Animator> lockNWinIntroAnimator;
    Ref<BaseSlotGameUISequenceView> featureOutroSequence;
    Ref<SceneObject> blockSymbolsContainer;
    Ref<Label> lockNWinSpinsText;
    Ref<SceneObject> featureSpinCounterContainer;
    Ref<Animator> collectionFxAnimator;

    FIELDS(EruptionIsleMachineView, BaseSlotsMachineView, gemMetersView, gemRules, wheelView, wheelViewAnimator, wheelSkeleton, lavaBall,
           lavaBallTarget, sapphireImage, sapphireTarget, opalImage, opalTarget, rubyImage, rubyTarget, jadeiteImage, jadeiteTarget,
           volcanoStates, volcanoSkeleton, lockNWinIntroAnimator, featureOutroSequence, blockSymbolsContainer, lockNWinSpinsText,
           featureSpinCounterContainer, collectionFxAnimator)
};

}
