#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/DustyTrail/DustyTrailSettings.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/kit/collect/TransferLogic.h"

namespace Com::Velquor::Corvane::DustyTrail {

using DustyTrailSlotDataSTO = GoldenSlotDataSTO;

// A mode whose wilds may land with a multiplier, and whose cowboys may land golden.
template <class Mode, Transfers transfers> class DustyTrailLogic : public TransferLogic<Mode, transfers> {
public:
    using TransferLogic<Mode, transfers>::TransferLogic;

protected:
    bool IsPlaceholder(const std::string& id) const override {
        return id == GameSettings().DustyTrailWildMultiplierSymbolIdPrefix() || id == GameSettings().DustyTrailCowboySymbolId();
    }
};

using DustyTrailBaseGameLogicController = DustyTrailLogic<BaseGameLogicController, Transfers::OnlyDrawn>;

// With its last spin it tells analytics how many golden cowboys have come.
class DustyTrailFreeGameLogicController : public DustyTrailLogic<BaseFreeGameLogicController, Transfers::Counted> {
public:
    using DustyTrailLogic::DustyTrailLogic;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<DustyTrailSlotDataSTO>();
        if (data->NumberOfFreeSpins != 0) return DustyTrailLogic::ExtraAnalyticsParam();
        return Format(GameSettings().DustyTrailAnalyticsExtraParam(), data->NumberOfGoldenSymbols);
    }
};

MACHINE(DustyTrail, DustyTrailBaseGameLogicController, DustyTrailFreeGameLogicController)

// The town beside the reels. Its clips say when the cowboy has left town, and when the ride is over.
class DustyTrailTownView : public BaseViewComponent {
public:
    void OnBGLeaveAnimationComplete() { std::exchange(onComplete, {})(); }
    void OnBGReturnAnimationComplete() { std::exchange(onComplete, {})(); }

    Delegate<void()> onComplete;

    CALLS(DustyTrailTownView, OnBGLeaveAnimationComplete, OnBGReturnAnimationComplete)
    FIELDS(DustyTrailTownView, BaseViewComponent)
};

// A cowboy leaves town for the free game, where golden cowboys are collected for their reward, and comes back after it.
class DustyTrailMachineView : public CollectingMachineView {
public:
    bool IsValidComponent() override { return logoBoards.Count() == 4 && Base::IsValidComponent(); }

    void OnPopulate() override {
        Base::OnPopulate();
        if (GameEngine::IsSdPerformance()) return;
        for (const auto& board : logoBoards) board->Play("animation", {}, {}, true);
    }

    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        if (mode == MachineMode::Base) {
            if (!isOutOfTown) AnimateCowboy("Idle");
            return;
        }
        const std::int64_t multiplier = std::max<std::int64_t>(1, Data<DustyTrailSlotDataSTO>()->HyperBonusMultiplier);
        rewardText->SetText(FormatCount(Saturate::Multiply(ActiveController()->PlayerBet(), multiplier)));
        if (!IsResuming() || GameEngine::IsSdPerformance()) return;
        isOutOfTown = true;
        AnimateCowboy("Run");
        ToggleBGAnimationState("Resume", {});
    }

    void StartFreeGameSequence() override {
        if (GameEngine::IsSdPerformance()) return Base::StartFreeGameSequence();
        if (IsInBGTransition()) return;
        isOutOfTown = true;
        AudioUtils::PlayAudioClip(GameSettings().DustyTrailHorseNeighingSoundId());
        AnimateCowboy("Run");
        ToggleBGAnimationState("Leave", Hold("the way out of town", {this, [this] { Base::StartFreeGameSequence(); }}));
    }

    void SwitchToStandardGame() override {
        if (!isOutOfTown) return Base::SwitchToStandardGame();
        if (IsInBGTransition()) return;
        ToggleFreeGamesContainer(false);
        const auto arrive = [this] {
            AnimateCowboy("Idle");
            isOutOfTown = false;
            Base::SwitchToStandardGame();
        };
        ToggleBGAnimationState("Return", Hold("the way back to town", {this, arrive}));
    }

private:
    bool IsInBGTransition() const { return bool(town->onComplete); }

    void ToggleBGAnimationState(const char* trigger, Delegate<void()> done) {
        town->onComplete = std::move(done);
        baseBGAnimator->SetTriggerIfActive(trigger);
        freeBGAnimator->SetTriggerIfActive(trigger);
    }

    // On a slow device the cowboy never leaves town, and nothing moves. But a ride always ends in town, even if the device has become slow
    // meanwhile.
    void AnimateCowboy(const char* animation) {
        if (isOutOfTown || !GameEngine::IsSdPerformance()) cowboySkeleton->Play(animation, {}, {}, true);
    }

    bool isOutOfTown = false;
    Ref<DustyTrailTownView> town;
    Ref<Animator> baseBGAnimator, freeBGAnimator;
    Ref<SkeletonAnimationControllerComponent> cowboySkeleton;
    List<Ref<SkeletonAnimationControllerComponent>> logoBoards;
    // What one golden cowboy pays.
    Ref<Label> rewardText;

    FIELDS(DustyTrailMachineView, CollectingMachineView, town, baseBGAnimator, freeBGAnimator, cowboySkeleton, logoBoards, rewardText)
};

COMPONENT(DustyTrailMachineView)
COMPONENT(DustyTrailTownView)

}
