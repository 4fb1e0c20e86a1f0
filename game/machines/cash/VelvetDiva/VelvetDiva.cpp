#include "engine/core/text/Parse.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/VelvetDiva/VelvetDivaSettings.h"
#include "game/machines/cash/VelvetDiva/VelvetDivaSlotDataSTO.h"
#include "game/machines/kit/CashSymbolView.h"
#include "game/machines/kit/MachineChangeViews.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::VelvetDiva {

// A prize of the coin show, for the backend.
struct VelvetDivaBonusRewardWeightsVO : BaseValueObject {
    int Index = 0;

    FIELDS(VelvetDivaBonusRewardWeightsVO, BaseValueObject, Index)
};
CONFIG_TABLE(VelvetDivaBonusRewardWeights, VelvetDivaBonusRewardWeightsVO)

// The diva may set the middle of the reels on fire, which makes it wild.
class VelvetDivaBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    std::string ExtraAnalyticsParam() const override {
        return Data<VelvetDivaSlotDataSTO>()->IsWildFeature ? GameSettings().VelvetDivaExtraAnalyticsFeatureStr()
                                                            : BaseGameLogicController::ExtraAnalyticsParam();
    }

protected:
    void Replace(Shown& shown) const override {
        if (Data<VelvetDivaSlotDataSTO>()->IsWildFeature) shown.At({2, 1}, "VD_WW");
    }
};

class VelvetDivaFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override {
        const int multiplier = Data<VelvetDivaSlotDataSTO>()->HyperBonusMultiplier;
        return multiplier < 1 ? BaseFreeGameLogicController::ExtraAnalyticsParam()
                              : Format(GameSettings().VelvetDivaExtraAnalyticsHBStr(), multiplier);
    }
};

MACHINE(VelvetDiva, VelvetDivaBaseGameLogicController, VelvetDivaFreeGameLogicController)

// Its coins say what they are worth at the bet.
class VelvetDivaReelView : public BaseReelView {
protected:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
        const std::int64_t value = GameSettings().VelvetDivaCoinsDict().Get(std::string(symbolId));
        if (const auto coin = Cast<CashSymbolView>(view); coin && value > 0)
            coin->SetValue(std::to_string(Saturate::Multiply(value, ActiveController()->CurrentSpinBetMultiplier())));
        return view;
    }

    FIELDS(VelvetDivaReelView, BaseReelView)
};

// The free game has a machine of its own, whose three reels bring nothing but coins.
class VelvetDivaMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        fireFeatureGraphic->OwnerSceneObject().SetActive(false);
        Base::OnPopulate();
        intro->onArrival = {this, [this] {
                                ToggleBonusMachine(true);
                                DescribeFreeGame();
                                for (const auto& reel : sets["Free"]) reel->SetReelDisplayedSymbols();
                            }};
    }

    void ShowBaseMachineOnGameStart() override {
        Base::ShowBaseMachineOnGameStart();
        ShowMachines(true, false);
    }

    void StartSpin() override {
        if (IsInFreeGame()) SetRemainingSpinsText(Parse::Int(remainingSpinsText->Text()).value_or(1) - 1);
        Base::StartSpin();
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        const auto data = Data<VelvetDivaSlotDataSTO>();
        if (!data->IsWildFeature) {
            if (data->NumberOfFreeSpins > 0) SetRemainingSpinsText(data->NumberOfFreeSpins);
            return Base::OnSpinResultReadyEvent(event);
        }
        fireFeatureGraphic->OwnerSceneObject().SetActive(true);
        AudioUtils::PlayAudioClip(GameSettings().VelvetDivaFireFeatureSoundId());
        CallAfter(FireSeconds, Hold("the fire", {this, [=, this] { Base::OnSpinResultReadyEvent(event); }}));
    }

    void PreOnAllReelsStopped() override {
        fireFeatureGraphic->OwnerSceneObject().SetActive(false);
        if (IsInFreeGame())
            for (const auto& coin : ResultSymbols<CashSymbolView>(Reels())) coin->Hold();
        Base::PreOnAllReelsStopped();
    }

    void OnFreeGamesSequenceComplete() override {
        sets.Use("Free");
        DescribeFreeGame();
        Base::OnFreeGamesSequenceComplete();
    }

    void OnFeatureCompleteSequenceEnded() override {
        sets.Use("Base");
        ToggleBonusMachine(false);
        Base::OnFeatureCompleteSequenceEnded();
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        ToggleBonusMachine(true);
        ShowMachines(false, true);
        Base::ResumeGameSession(reply);
    }

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        sets.Add("Base", Reels(), reelsContainer, {});
        sets.Add("Free", *FreeGameLogicController(), bonusReelsContainer, {});
        ToggleBonusMachine(false);
    }

private:
    static constexpr float FireSeconds = 2;

    void ToggleBonusMachine(bool isOn) { bonusMachineAnimator->OwnerSceneObject().SetActive(isOn); }
    void DescribeFreeGame() {
        const auto data = Data<VelvetDivaSlotDataSTO>();
        SetRemainingSpinsText(data->NumberOfFreeSpins);
        multiplierBadge->SetActive(data->HyperBonusMultiplier > 1);
        multiplierText->SetText(Format("×{0}", data->HyperBonusMultiplier));
    }
    void SetRemainingSpinsText(int spins) { remainingSpinsText->SetText(ToText(spins)); }
    void ShowMachines(bool isBaseShown, bool isBonusShown) {
        baseMachineAnimator->SetBool("IsVisible", isBaseShown);
        bonusMachineAnimator->SetBool("IsVisible", isBonusShown);
    }

    ReelSets sets{*this};

    Ref<SceneObject> bonusReelsContainer, multiplierBadge;
    Ref<Animator> baseMachineAnimator, bonusMachineAnimator;
    Ref<SkeletonAnimationControllerComponent> fireFeatureGraphic;
    Ref<Label> remainingSpinsText, multiplierText;
    Ref<MachineChangeIntroView> intro;

    FIELDS(VelvetDivaMachineView, BaseSlotsMachineView, bonusReelsContainer, multiplierBadge, baseMachineAnimator, bonusMachineAnimator,
           fireFeatureGraphic, remainingSpinsText, multiplierText, intro)
};

COMPONENT(VelvetDivaMachineView)
COMPONENT(VelvetDivaReelView)

}
