#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/core/config/RowNamed.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/pick/JackpotPick.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneSettings.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneSlotDataSTO.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneWheelView.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane::QuetzalStone {

// The next five tables are part of the configuration's format, but the game doesn't use them, and the content has no rows for them.
PLAIN_ROW(QuetzalStoneBcVO, BaseValueObject)
PLAIN_ROW(QuetzalStoneMatrixVO, BaseValueObject)
PLAIN_ROW(QuetzalStonePrizeTypeVO, BaseValueObject)
PLAIN_ROW(QuetzalStoneWinLevelVO, BaseValueObject)
PLAIN_ROW(QuetzalStoneJPRevealWeightVO, BaseValueObject)
CONFIG_TABLE(QuetzalStoneBCs, QuetzalStoneBcVO)
CONFIG_TABLE(QuetzalStoneMatrix, QuetzalStoneMatrixVO)
CONFIG_TABLE(QuetzalStonePrizeTypes, QuetzalStonePrizeTypeVO)
CONFIG_TABLE(QuetzalStoneWinLevels, QuetzalStoneWinLevelVO)
CONFIG_TABLE(QuetzalStoneJPRevealWeights, QuetzalStoneJPRevealWeightVO)

// Counts the wilds that the wheel adds to the reels. The player sees them only after the wheel has turned, but they count as soon as the
// reply has come.
template <class Mode> class QuetzalStoneLogic : public Mode {
public:
    using Mode::Mode;

    bool IsWildSymbol(const Ptr<SlotSymbolVO>& symbolVO, int col, int row) const override {
        const auto data = this->template Data<QuetzalStoneSlotDataSTO>();
        return (data && Text::Contains(data->WildIndices, Format("{0}@{1},", col, row))) || Mode::IsWildSymbol(symbolVO, col, row);
    }

    std::string ExtraAnalyticsParam() const override {
        if (!GameSettings().QuetzalStoneLogWheel()) return Mode::ExtraAnalyticsParam();
        const auto data = this->template Data<QuetzalStoneSlotDataSTO>();
        const auto wedge = data ? RowNamed<QuetzalStoneWheelWedgeVO>(data->WheelWedgeVoId) : nullptr;
        return wedge ? Format("{0}={1}", wedge->PrizeType, wedge->Amount) : "N";
    }
};

using QuetzalStoneBaseGameLogicController = QuetzalStoneLogic<BaseGameLogicController>;
using QuetzalStoneFreeGameLogicController = QuetzalStoneLogic<BaseFreeGameLogicController>;
MACHINE(QuetzalStone, QuetzalStoneBaseGameLogicController, QuetzalStoneFreeGameLogicController)

// The view of the machine, which has a prize wheel beside its reels. The wheel turns after a spin whose reply has a `WheelWedgeVoId`. The
// spin's wins already contain the prize.
class QuetzalStoneMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        wheelView->Populate(this);
        featureView->SetOwnerMachine(*this);
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        wheelView->RefreshWedges();
    }

    void StartSpin() override {
        wheelView->Dim();
        featureView->CachePreviousProgressives();
        Base::StartSpin();
    }

    void PreOnAllReelsStopped() override {
        if (Record()->WheelWedgeVoId.empty()) return Base::PreOnAllReelsStopped();
        Start(TurnWheel(Hold("the wheel", {this, [this] { Base::PreOnAllReelsStopped(); }},
                             Record()->IsFeatureGameStarted ? Waits::ForPlayer : Waits::ForAnimation)));
    }

    void SwitchToFeatureEnded() override {
        wheelView->Dim();
        Base::SwitchToFeatureEnded();
    }

private:
    static constexpr double PauseSeconds = 1;

    Ptr<const QuetzalStoneSlotDataSTO> Record() const { return Data<QuetzalStoneSlotDataSTO>(); }

    Routine TurnWheel(Delegate<void()> endSpin) {
        Answer<> landed, shown;
        wheelView->StartSpin(Record()->WheelWedgeVoId, landed);
        co_await landed;
        if (Record()->IsFeatureGameStarted) featureView->Run(Record()->JackpotWinsArray, true, shown);
        else SwapWildSymbol(shown);
        co_await shown;
        // After extra wilds, waits a little before the spin ends. After the game in which the player picks a jackpot it doesn't wait, so
        // that the jackpot is celebrated as soon as the reels are back in view.
        if (!Record()->IsFeatureGameStarted) co_await Seconds{PauseSeconds};
        endSpin();
    }

    // Shows the extra wilds one after the other, from the first reel to the last.
    void SwapWildSymbol(const Delegate<void()>& done) {
        const Sequence steps = Sequence::New(this);
        const std::string wild = ActiveSlotsConfigVO()->WildSymbolsVOs().First()->Id;
        const List<Cell> cells = Rules::CellText::Read(Record()->WildIndices);
        scale.Begin(cells.Count());
        NoteProgress();
        for (const auto& reel : Reels())
            for (const Cell cell : cells) {
                if (cell.col != reel->ReelNumber() || cell.row >= reel->NumberOfDisplayedSymbols()) continue;
                steps.AppendInterval(0.5f).AppendCallback({this, [=, this] {
                                                               burstVfxTransform->SetWorldPosition(
                                                                   reel->GetImageWorldRect(cell.row).Center());
                                                               burstVfxTransform->SetActive(true);
                                                           }});
                steps.AppendInterval(0.25f).AppendCallback({this, [=] { reel->SwapSymbol(cell.row + 1, wild, true)->PlayLanding(); }});
                steps.AppendInterval(0.25f).AppendCallback({this, [this] {
                                                                burstVfxTransform->SetActive(false);
                                                                scale.Next();
                                                            }});
            }
        steps.AppendCallback(done);
    }

    RisingScale scale;

    Ref<QuetzalStoneWheelView> wheelView;
    Ref<JackpotPick> featureView;
    Ref<SceneObject> burstVfxTransform;

    FIELDS(QuetzalStoneMachineView, BaseSlotsMachineView, wheelView, featureView, burstVfxTransform)
};

COMPONENT(QuetzalStoneMachineView)

}
