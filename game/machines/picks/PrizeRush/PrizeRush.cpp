#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/picks/PrizeRush/PrizeRushMeters.h"
#include "game/machines/picks/PrizeRush/PrizeRushSettings.h"
#include "game/machines/picks/PrizeRush/PrizeRushSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::PrizeRush {

// The next two tables are part of the configuration's format, but the game doesn't use them, and the content has no rows for them.
struct PrizeRushPlacementWeightVO : BaseValueObject {
    int JackpotNumber = 0;

    FIELDS(PrizeRushPlacementWeightVO, BaseValueObject, JackpotNumber)
};
CONFIG_TABLE(PrizeRushPlacementWeights, PrizeRushPlacementWeightVO)

struct PrizeRushRevealWeightVO : BaseValueObject {
    std::string SymbolId;

    FIELDS(PrizeRushRevealWeightVO, BaseValueObject, SymbolId)
};
CONFIG_TABLE(PrizeRushRevealWeights, PrizeRushRevealWeightVO)

// The logic of a mode whose strips have a placeholder, the reveal symbol. All placeholders that land in a spin show the same symbol and
// count as it.
template <class Mode> class PrizeRushLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsSwap())
            shown.Symbol(GameSettings().PrizeRushRevealSymbolId(), this->template Data<PrizeRushSlotDataSTO>()->RevealSymbolId);
    }
};

using PrizeRushBaseGameLogicController = PrizeRushLogic<BaseGameLogicController>;
using PrizeRushFreeGameLogicController = PrizeRushLogic<BaseFreeGameLogicController>;
MACHINE(PrizeRush, PrizeRushBaseGameLogicController, PrizeRushFreeGameLogicController)

// A reel over which cups, the jackpot symbols, may appear and stick while it turns. They leave when the next spin starts.
class PrizeRushReelView : public BaseReelView {
public:
    static constexpr float StickSeconds = 0.3f, ReleaseSeconds = 0.2f;
    // The cups appear one by one. These are the pauses from one reel's first cup to the next reel's, and from one cup to the next on the
    // same reel.
    static constexpr float ReelPauseSeconds = 0.2f, CupPauseSeconds = 0.1f;

    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        if (!Covers().IsEmpty()) HideStuckSymbols();
        Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    }

    void SetSpinResult(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        ReleaseStuckSymbols();
        for (const Rules::Cell cell : Rules::CellText::Read(ActiveController()->Data<PrizeRushSlotDataSTO>()->JackpotPlacementMap))
            if (cell.col == ReelNumber()) Covers().Stick(cell.row, GameSettings().PrizeRushJackpotSymbolId());
        if (!Covers().IsEmpty()) ShowStuckSymbols();
        Base::SetSpinResult(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    }

    // If the player has stopped the reel before all its cups (the jackpot symbols) have appeared, shows them at once.
    void OnBounceSequenceDone() override {
        motion.Complete();
        Base::OnBounceSequenceDone();
    }

private:
    void ShowStuckSymbols() {
        const Sequence entrance = Sequence::New(this);
        float start = float(ReelNumber()) * ReelPauseSeconds;
        for (const auto& view : Covers().Views()) {
            view->OwnerSceneObject().SetScale({0, 0});
            entrance.Insert(start, Tween::Scale(view->RectTransform(), 1, StickSeconds).Ease(Ease::OutBack));
            entrance.InsertCallback(start, {this, [] { AudioUtils::PlayAudioClip("PRR_Symbols_BN_Land"); }});
            start += CupPauseSeconds;
        }
        motion = entrance;
    }

    void HideStuckSymbols() {
        motion.Kill();
        const Sequence exit = Sequence::New(this);
        for (const auto& view : Covers().Views()) {
            view->ClearCollectionHighlight();
            view->ToggleHighlight(false);
            view->ToggleAnimation(false);
            exit.Insert(0, Tween::Scale(view->RectTransform(), 0, ReleaseSeconds).Ease(Ease::InQuad));
        }
        motion = exit.AppendCallback({this, &PrizeRushReelView::ReleaseStuckSymbols});
    }

    // Removes all cups from the reel at once, even if they are still shrinking.
    void ReleaseStuckSymbols() {
        std::exchange(motion, {}).Kill();
        Covers().Release();
    }

    Tween motion;

    FIELDS(PrizeRushReelView, BaseReelView)
};

// If enough cups have landed to win, highlights all of them, also those that stick over the reels.
class PrizeRushResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        const auto data = parentMachineView->ActiveController()->Data<PrizeRushSlotDataSTO>();
        const auto jackpot = GameEngine::GetVO<SlotSymbolVO>(GameSettings().PrizeRushJackpotSymbolId());
        if (data->ProgressivesWins > 0 || data->TotalAdditionalPay > 0)
            for (const auto& reel : CurrentReels())
                for (const auto& view : reel->GetDisplayedSymbols(jackpot)) {
                    view->ToggleHighlight(true);
                    view->ToggleAnimation(true);
                }
        Base::HighlightAllWinningSymbols(playSounds);
    }

    FIELDS(PrizeRushResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// The machine's view. Three or four cups, the jackpot symbols, win coins. Five to ten win one of the six jackpots.
class PrizeRushMachineView : public BaseSlotsMachineView {
public:
    void DispatchJackpotWonEvent() override {
        Base::DispatchJackpotWonEvent();
        const auto meters = Cast<PrizeRushProgressivesValuesDisplayView>(ProgressivesView());
        meters->PlayWinSounds(meters->GetJackpotIndex(Data()->ProgressiveVoId));
    }

    void OnAllReelsStopped() override {
        if (IsInStandardGame() && Data()->TotalAdditionalPay > 0) AudioUtils::PlayAudioClip("PRR_Symbols_BN");
        Base::OnAllReelsStopped();
    }

    FIELDS(PrizeRushMachineView, BaseSlotsMachineView)
};

COMPONENT(PrizeRushReelView)
COMPONENT(PrizeRushResultsRenderer)
COMPONENT(PrizeRushMachineView)

}
