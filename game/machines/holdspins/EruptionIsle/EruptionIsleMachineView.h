#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleReels.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Stages.h"

namespace Com::Velquor::Corvane::EruptionIsle {

class EruptionIsleBaseGameLogicController;

// Four meters, one for each of the free games, which are named after gems. A meter shows how many free spins its game would have if the
// player won it now.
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

// Says what the wilds do in the present free game. There are four free games, each named after a gem. `rules` has a text for each, in the
// order of `EruptionIsleGemTypeEnum`.
class EruptionIsleGemRules : public BaseViewComponent {
public:
    void ShowRule(EruptionIsleGemTypeEnum gem) {
        for (int i = 0; i < rules.Count(); ++i) rules[i]->SetActive(i + 1 == int(gem));
    }

private:
    List<Ref<SceneObject>> rules;

    FIELDS(EruptionIsleGemRules, BaseViewComponent, rules)
};

// Volcanoes on the reels send lava to a large volcano beside them, and gems to four meters. When the large volcano erupts, a wheel chooses
// the gem of a free game. Lava balls win Lock N Win: spins without a bet, in which they stay on the reels and join into blocks.
class EruptionIsleMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    // The gem that the wheel has chosen for the present free game. `None` outside a free game.
    EruptionIsleGemTypeEnum CurrentFreeGameGem() const;
    void StartFreeGameSequence() override;
    void OnFeatureCompleteSequenceEnded() override;

    // The functions for the spins of Lock N Win. They are defined in EruptionIsleLockNWin.cpp.

    // Whether symbols are dimmed, so that only the lava stands out. That is so during Lock N Win.
    bool ShouldDimSymbols() const { return shouldDimSymbols; }
    void StartSpin() override;
    // The lava balls that are held on the reels, and the blocks into which some have joined: from left to right, and on each reel from the
    // top.
    List<Ref<EruptionIsleReelSymbolView>> CurrentBlockSymbols() const { return currentBlockSymbols; }
    const Ref<Animator>& CollectionFxAnimator() const { return collectionFxAnimator; }
    Ref<SceneObject> CollectionTarget() const { return &WinNumberText()->OwnerSceneObject(); }
    // Celebrates all that the player has won in Lock N Win, jackpots included.
    void CelebrateJackpot(Delegate<void()> done);
    void OnFeatureSequenceComplete();
    // Whether the spin's coins are added to the top bar right after it. Those of the last spin of Lock N Win aren't:
    // `OnFeatureSequenceComplete` adds them after the closing message.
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
    bool shouldDimSymbols = false;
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
