#include "engine/core/text/Parse.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/VelvetDiva/VelvetDivaSettings.h"
#include "game/machines/cash/VelvetDiva/VelvetDivaSlotDataSTO.h"
#include "game/machines/kit/CashSymbolView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::VelvetDiva {

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
struct VelvetDivaBonusRewardWeightsVO : BaseValueObject {
    int Index = 0;

    FIELDS(VelvetDivaBonusRewardWeightsVO, BaseValueObject, Index)
};
CONFIG_TABLE(VelvetDivaBonusRewardWeights, VelvetDivaBonusRewardWeightsVO)

// The logic of the base game, in which the diva may set the middle cell on fire and so make it wild.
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

// Tells analytics by how much a bought free game multiplies its wins.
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

// A reel whose coins show what they pay at the present bet. Before the first spin, roses replace the coins, which would look like a win.
class VelvetDivaReelView : public BaseReelView {
public:
    void SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) override {
        Base::SetReelDisplayedSymbols(index, symbolsSet);
        if (index >= 0) return;
        for (int i = 0; i < CurrentDisplayedSymbolsList().Count(); ++i)
            if (Cast<CashSymbolView>(CurrentDisplayedSymbolsList()[i])) SwapSymbol(i, "VD_Rose", true);
    }

protected:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        const std::int64_t value = GameSettings().VelvetDivaCoinsDict().Get(std::string(symbolId));
        const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
        if (const auto coin = Cast<CashSymbolView>(view); coin && value > 0)
            coin->SetValue(std::to_string(Saturate::Multiply(value, ActiveController()->CurrentSpinBetMultiplier())));
        return view;
    }

    FIELDS(VelvetDivaReelView, BaseReelView)
};

// The free game has three reels of its own, on which only coins land.
class VelvetDivaMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode mode) override {
        sets.Use(mode);
        if (mode == MachineMode::Base) return;
        const auto data = Data<VelvetDivaSlotDataSTO>();
        SetRemainingSpinsText(data->NumberOfFreeSpins);
        multiplierBadge->SetActive(data->HyperBonusMultiplier > 1);
        multiplierText->SetText(Format("×{0}", data->HyperBonusMultiplier));
        for (const auto& reel : Reels()) reel->SetReelDisplayedSymbols();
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

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        sets.Add("Base", Reels(), reelsContainer, baseMachine);
        sets.Add("Free", *FreeGameLogicController(), bonusReelsContainer, bonusMachine);
    }

private:
    static constexpr float FireSeconds = 2;

    void SetRemainingSpinsText(int spins) { remainingSpinsText->SetText(ToText(spins)); }

    ReelSets sets{*this};

    Ref<SceneObject> baseMachine, bonusMachine, bonusReelsContainer, multiplierBadge;
    Ref<SkeletonAnimationControllerComponent> fireFeatureGraphic;
    Ref<Label> remainingSpinsText, multiplierText;

    FIELDS(VelvetDivaMachineView, BaseSlotsMachineView, baseMachine, bonusMachine, bonusReelsContainer, multiplierBadge, fireFeatureGraphic,
           remainingSpinsText, multiplierText)
};

COMPONENT(VelvetDivaMachineView)
COMPONENT(VelvetDivaReelView)

}
