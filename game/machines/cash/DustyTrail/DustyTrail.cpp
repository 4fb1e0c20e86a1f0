#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/DustyTrail/DustyTrailSettings.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/kit/collect/TransferLogic.h"

namespace Com::Velquor::Corvane::DustyTrail {

using DustyTrailSlotDataSTO = GoldenSlotDataSTO;

// The logic of the base game and of the free game. Wilds may have a multiplier, and cowboys may be golden. The free game collects golden
// cowboys for a reward.
template <class Mode, Transfers transfers> class DustyTrailLogic : public TransferLogic<Mode, transfers> {
public:
    using TransferLogic<Mode, transfers>::TransferLogic;

protected:
    bool IsPlaceholder(const std::string& id) const override {
        return id == GameSettings().DustyTrailWildMultiplierSymbolIdPrefix() || id == GameSettings().DustyTrailCowboySymbolId();
    }
};

using DustyTrailBaseGameLogicController = DustyTrailLogic<BaseGameLogicController, Transfers::OnlyDrawn>;

// After the last free spin, tells analytics how many golden cowboys have landed.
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

// The town beside the reels. Its animation clips call these functions as soon as the cowboy has left town, or has come back.
class DustyTrailTownView : public BaseViewComponent {
public:
    void OnBGLeaveAnimationComplete() { std::exchange(onComplete, {})(); }
    void OnBGReturnAnimationComplete() { std::exchange(onComplete, {})(); }

    Delegate<void()> onComplete;

    CALLS(DustyTrailTownView, OnBGLeaveAnimationComplete, OnBGReturnAnimationComplete)
    FIELDS(DustyTrailTownView, BaseViewComponent)
};

// A cowboy rides out of town before the free game, and back afterwards. In the free game, golden cowboys are collected for a reward.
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

    // On a slow device the cowboy stays in town and isn't animated. But a cowboy who is already out of town must still ride back, even if
    // the device has become slow meanwhile.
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
