#include "engine/core/text/Text.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/collect/TransferLogic.h"
#include "game/machines/wilds/MooseVintage/MooseVintageSettings.h"
#include "game/machines/wilds/MooseVintage/MooseVintageSlotDataSTO.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/blocks/Lights.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/info/BasePayTableView.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::MooseVintage {

namespace MooseVintageConstants {
constexpr const char* MOOSE_WILD_COUNT_DEFAULT_TEXT = "00";
constexpr int MIN_WILD_SYMBOL_COUNT = 3, PROGRESSIVE_PAY_THRESHOLD_INDEX = -1, PROGRESSIVE_PAY_ANGLE_ANIMATION_HIGH_INDEX = 6;
constexpr int WildRewards = 3, Lamps = 11;
}
using namespace MooseVintageConstants;

// The reels draw the wilds in silver or gold, as the reply says. All of them count as plain wilds.
template <class Mode> class MooseVintageLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsDrawn() && shown.Id() == GameSettings().MooseVintageWildSymbolPrefix())
            DrawTransfer(shown, *this->template Data<TransferSlotDataSTO>());
    }
};

class MooseVintageFreeGameLogicController : public MooseVintageLogic<BaseFreeGameLogicController> {
public:
    using MooseVintageLogic::MooseVintageLogic;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<MooseVintageSlotDataSTO>();
        if (data->NumberOfFreeSpins != 0) return {};
        return Format(data->HyperBonusMultiplier > 0 ? "mv_moose:{0}; HB_Multiplier:{1}" : "mv_moose:{0}", data->NumberOfMooseSymbols,
                      data->HyperBonusMultiplier);
    }
};

MACHINE(MooseVintage, MooseVintageLogic<BaseGameLogicController>, MooseVintageFreeGameLogicController)

// The states of a lamp, which are triggers of its animator.
ENUM(ProgressivePayAnimationState, Idle, Dimmed, Highlighted, AngledHighlighted)

// An old machine with its pay table on the glass. In the free game, every moose that lands lights the next lamp of a ladder, and the last
// lit lamp pays.
class MooseVintageMachineView : public LitMachineView {
public:
    using Lamp = ProgressivePayAnimationState;

    bool IsValidComponent() override {
        return wildRewardAmountTexts.Count() == WildRewards && progressivePayAnimators.Count() == Lamps &&
               progressivePayParticlesParent.Count() == Lamps && Base::IsValidComponent();
    }

    void OnPopulate() override {
        Base::OnPopulate();
        for (const auto& tile : machinePayTableRoot->GetAllInChildren<SimplePayTableTileView>()) tile->Populate();
        PopulateWildPayTable();
    }

    // In the free game, every moose lights the next lamp of a ladder. After the last free spin, shows what the player wins for the last lit
    // lamp.
    void PreOnAllReelsStopped() override {
        if (!IsInFreeGame() || Record()->NumberOfFreeSpins > 0) return Base::PreOnAllReelsStopped();
        CheckProgressivePayAnimationState();
        const int lamp = previousHighlightedProgressiveIndex;
        if (lamp < 0) return Base::PreOnAllReelsStopped();
        const std::int64_t pay = Saturate::Multiply(ActiveController()->PlayerBet(), lampPays.At(lamp));
        lampText->SetText(Format(GetLocalizedString("MooseVintageLampPays"), Record()->NumberOfMooseSymbols, FormatCount(pay)));
        progressivePayAnimators[lamp]->SetTrigger("Pay");
        AudioUtils::PlayAudioClip(GameSettings().MooseVintageMooseMatchSoundId());
        const auto goOn = Hold("the lamp's pay", {this, [this] { Base::PreOnAllReelsStopped(); }});
        const auto callOut = [=, this] { CallOutView::Of(*this)->Tell(GetLocalizedString("MooseVintageTopLamp"), goOn); };
        CallAfter(LampSeconds, lamp == Lamps - 1 ? Delegate<void()>(this, callOut) : goOn);
    }

    void ShowMode(MachineMode mode) override {
        lampText->SetText(GetLocalizedString("MooseVintageFreeHint"));
        UpdateProgressiveAnimation(PROGRESSIVE_PAY_THRESHOLD_INDEX, mode == MachineMode::Free ? Lamp::Dimmed : Lamp::Idle);
        wildSymbolCounterText->SetText(MOOSE_WILD_COUNT_DEFAULT_TEXT);
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        PopulateWildPayTable();
    }

    void OnReelStopped(Ref<BaseReelView> reelView) override {
        for (const auto& symbol : reelView->CurrentResultSymbols())
            if (Text::Contains(symbol->SymbolId(), GameSettings().MooseVintageWildSymbolPrefix()))
                AudioUtils::PlayAudioClip(GameSettings().MooseVintageWildSymbolLandingSoundId());
        Base::OnReelStopped(std::move(reelView));
    }

    void OnAllReelsStopped() override {
        Base::OnAllReelsStopped();
        if (IsInFreeGame()) CheckProgressivePayAnimationState();
    }

    void StartFreeGameSequence() override {
        if (Record()->HyperBonusMultiplier < 1) AudioUtils::PlayAudioClip(GameSettings().MooseVintageMooseMatchSoundId());
        Base::StartFreeGameSequence();
    }

    void OnFreeGamesSequenceComplete() override {
        CheckProgressivePayAnimationState();
        Base::OnFreeGamesSequenceComplete();
    }

    void SwitchToFeatureEnded() override {
        if (const auto particles = progressivePayParticlesParent.At(previousHighlightedProgressiveIndex)) particles->SetActive(false);
        Base::SwitchToFeatureEnded();
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        // The frame's lights go out when a spin starts, and come on again only for a win.
        lights.Add(frameLightAnimators, {nullptr, "Idle", "Win"});
        lights.Add(frameBorderSkeletons);
    }

private:
    static constexpr float LampSeconds = 1.4f;

    Ptr<const MooseVintageSlotDataSTO> Record() const { return Data<MooseVintageSlotDataSTO>(); }

    void PopulateWildPayTable() {
        const auto& multipliers = GameSettings().MooseVintageWildComboRewardMultiplierArray();
        for (int i = 0; i < WildRewards; ++i)
            wildRewardAmountTexts[i]->SetText(
                IntegerExtensions::FormatWithCommas(Saturate::Multiply(BettingView()->CurrentBet(), multipliers.At(i)), true, false, 3));
    }

    void CheckProgressivePayAnimationState() {
        const int moose = std::max(Record()->NumberOfMooseSymbols, 0), index = std::min(moose - MIN_WILD_SYMBOL_COUNT, Lamps - 1);
        wildSymbolCounterText->SetText(moose < 1 ? MOOSE_WILD_COUNT_DEFAULT_TEXT : ToText(moose));
        UpdateProgressiveAnimation(index,
                                   index <= PROGRESSIVE_PAY_ANGLE_ANIMATION_HIGH_INDEX ? Lamp::AngledHighlighted : Lamp::Highlighted);
    }

    // Each lamp stands for the prize for a number of moose. Sets the state of the lamp with this index, and dims the one that was lit
    // before. If the index is below 0, sets the state of all lamps.
    void UpdateProgressiveAnimation(int index, Lamp state) {
        const int previous = std::exchange(previousHighlightedProgressiveIndex, std::max(index, PROGRESSIVE_PAY_THRESHOLD_INDEX));
        if (index <= PROGRESSIVE_PAY_THRESHOLD_INDEX) {
            for (const auto& lamp : progressivePayAnimators) lamp->SetTrigger(NameOf(state));
        } else if (index != previous) {
            progressivePayAnimators[index]->SetTrigger(NameOf(state));
            if (const auto lamp = progressivePayAnimators.At(previous)) lamp->SetTrigger(NameOf(Lamp::Dimmed));
        }
    }

    int previousHighlightedProgressiveIndex = PROGRESSIVE_PAY_THRESHOLD_INDEX;

    Ref<SceneObject> machinePayTableRoot;
    List<Ref<Label>> wildRewardAmountTexts;
    Ref<Label> wildSymbolCounterText, lampText;
    // How much each lamp pays, as a multiple of the bet.
    List<std::int64_t> lampPays;
    List<Ref<Animator>> progressivePayAnimators, frameLightAnimators;
    List<Ref<SceneObject>> progressivePayParticlesParent;
    List<Ref<SkeletonAnimationControllerComponent>> frameBorderSkeletons;

    FIELDS(MooseVintageMachineView, LitMachineView, machinePayTableRoot, wildRewardAmountTexts, wildSymbolCounterText, lampText, lampPays,
           progressivePayAnimators, progressivePayParticlesParent, frameLightAnimators, frameBorderSkeletons)
};

// Shows the spin's wins. If each reel has a wild, the winning lines are shown one by one only until the win meter has counted up.
class MooseVintageResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    // Also shows a text if the wilds are all silver or all gold.
    void ExecuteHighlightAllWinningSymbols() override {
        Base::ExecuteHighlightAllWinningSymbols();
        const auto match = parentMachineView->Data<MooseVintageSlotDataSTO>()->WildMatchInfo.At(0);
        if (!match || match->RewardID > 1) return;
        CallOutView::Of(*parentMachineView)
            ->TellAfterALook(GetLocalizedString(match->RewardID == 0 ? "MooseVintageGoldWilds" : "MooseVintageSilverWilds"));
    }

    void OnWinsTextTweenCompleted() override {
        Base::OnWinsTextTweenCompleted();
        const bool hasWildMatch = !parentMachineView->Data<MooseVintageSlotDataSTO>()->WildMatchInfo.IsEmpty();
        if (hasWildMatch) KillLineDisplayTimedTask();
    }

    FIELDS(MooseVintageResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(MooseVintageMachineView)
COMPONENT(MooseVintageResultsRenderer)

}
