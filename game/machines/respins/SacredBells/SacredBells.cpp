#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/SacredBells/SacredBellsSettings.h"
#include "game/machines/respins/SacredBells/SacredBellsViews.h"

namespace Com::Velquor::Corvane::SacredBells {

// Tells analytics what the player has won for the respins: a booster, a second grid or an additional respin.
class SacredBellsBaseGameLogicController : public BaseRespinBaseGameLogicController {
public:
    using BaseRespinBaseGameLogicController::BaseRespinBaseGameLogicController;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<SacredBellsSlotDataSTO>();
        return data && data->IsRespin ? GetAnalyticsRespinMode(*data) : BaseRespinBaseGameLogicController::ExtraAnalyticsParam();
    }

private:
    static std::string GetAnalyticsRespinMode(const SacredBellsSlotDataSTO& data) {
        using Constants = SacredBellsConstants;
        std::string mode;
        if (data.HasBooster) mode += Constants::ULTRA_FEATURE_DISPLAY_NAME + std::string(",");
        if (data.HasDoubleMachines) mode += Constants::DOUBLE_FEATURE_DISPLAY_NAME + std::string(",");
        if (data.HasExtraRespin) mode += Constants::EXTRA_SPIN_FEATURE_DISPLAY_NAME + std::string(",");
        return mode;
    }
};

MACHINE(SacredBells, SacredBellsBaseGameLogicController)

// The message before the respins. It shows what the player has won for them: extras, such as a second grid, and by how many percent the
// bells pay more.
class SacredBellsFreeIntroSequence : public BaseRespinAwardedSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t respins) override {
        const auto data = owner->Data<SacredBellsSlotDataSTO>();
        extraSpinIcon->SetActive(data->HasExtraRespin);
        boosterIcon->SetActive(data->HasBooster);
        doubleMachineIcon->SetActive(data->HasDoubleMachines);
        percentageText->SetText(ToText(data->RespinWinPercentage));
        share->SetActive(data->RespinWinPercentage > 0);
        Base::StartSequence(owner, respins);
    }

protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        if (Machine()->NumberOfGrids() < 2) return rows;
        rows.Add({Step::Message, At(0), {this, [this] { Machine()->ToggleSingleMachine(false); }}});
        rows.Add({Step::Finish, At(0), {this, [this] { Machine()->OpenGrids(); }}});
        return rows;
    }

private:
    Ref<SacredBellsMachineView> Machine() const { return Cast<SacredBellsMachineView>(RespinMachineView); }

    Ref<SceneObject> extraSpinIcon, boosterIcon, doubleMachineIcon, share;
    Ref<Label> percentageText;

    FIELDS(SacredBellsFreeIntroSequence, BaseRespinAwardedSequenceView, extraSpinIcon, boosterIcon, doubleMachineIcon, share,
           percentageText)
};

COMPONENT(SacredBellsFreeIntroSequence)

// Collects the respins' wins grid by grid: first the bells, then the percentage that the meters add to their sum, then the prize for a full
// grid.
class SacredBellsFreeOutroSequence : public BaseRespinCompletedSequenceView {
protected:
    RespinCells CurrentIndependentReelsList() const override { return Machine()->CellsOf(Machine()->CollectedGrid()).OwnCells(); }

    void StartCollectionSequence() override {
        GridView()->ToggleTotal(true);
        Base::StartCollectionSequence();
        // Each bell or prize that is added to the total plays a higher note, and sooner than the one before. The second grid goes on at the
        // speed that the first one has reached.
        const auto bells = Machine()->Record();
        const int grid = Machine()->CollectedGrid();
        scale.Begin(bells->BellsHeld(grid) + (bells->RespinWinPercentage > 0) + IsGridFull(), RisingScale::Few,
                    grid > 0 ? bells->BellsHeld(grid - 1) : 0);
    }

    // Only the first grid's total includes what was won before the bells are collected.
    std::int64_t WonBeforeCollection() const override { return Machine()->CollectedGrid() > 0 ? 0 : Base::WonBeforeCollection(); }

    void OnAllSymbolsCollected() override {
        const std::int64_t bells = currentCollectedValue - WonBeforeCollection();
        const std::int64_t share = Saturate::Multiply(bells, Machine()->Record()->RespinWinPercentage) / 100;
        PlayAdditionalCollection(*GridView()->PercentageText(), share, {this, &SacredBellsFreeOutroSequence::OnShareCollected});
    }

    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        if (Machine()->NumberOfGrids() > 1) rows.Add({Step::Message, At(0), {this, [this] { Machine()->ToggleDoubleMachine(false); }}});
        return rows;
    }

    void ExecuteOnSequenceCompleteLogic() override {
        if (Machine()->NumberOfGrids() > 1) Machine()->ClearDoubleMachine();
        Base::ExecuteOnSequenceCompleteLogic();
    }

private:
    Ref<SacredBellsMachineView> Machine() const { return Cast<SacredBellsMachineView>(RespinMachineView); }
    Ref<SacredBellsGridView> GridView() const { return Machine()->GridView(Machine()->CollectedGrid()); }
    bool IsGridFull() const {
        return Machine()->Record()->BellsHeld(Machine()->CollectedGrid()) == Machine()->MaximumNumberOfRespinSymbols();
    }

    // Lets the value fly from `origin` to the total, and adds it there. Does nothing if it is 0.
    void PlayAdditionalCollection(const Label& origin, std::int64_t value, const Delegate<void()>& done) {
        targetCollectedValue = Saturate::Add(currentCollectedValue, value);
        if (value == 0) return done();
        AudioUtils::PlayAudioClip(CollectSoundId());
        const auto count = [this, done] {
            CelebratePrize();
            CountToTarget(done);
        };
        FlyToTotal(origin.OwnerSceneObject(), {this, count});
    }

    void OnShareCollected() {
        currentCollectedValue = targetCollectedValue;
        if (!IsGridFull()) return OnGridCollected();
        PlayAdditionalCollection(*GridView()->CashBonusText(), Machine()->Record()->FullGridPrize,
                                 {this, &SacredBellsFreeOutroSequence::OnGridCollected});
    }

    void OnGridCollected() {
        if (Machine()->CollectedGrid() + 1 == Machine()->NumberOfGrids()) return NextStep();
        Machine()->SetCollectedGrid(Machine()->CollectedGrid() + 1);
        StartCollectionSequence();
    }

    FIELDS(SacredBellsFreeOutroSequence, BaseRespinCompletedSequenceView)
};

COMPONENT(SacredBellsFreeOutroSequence)

// The popup that sells respins. When it opens, the first offer is already chosen.
class SacredBellsHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    void Populate(Ref<BaseSlotsMachineView> machine) override {
        Base::Populate(std::move(machine));
        OnTileClick(buttons.First());
    }

    FIELDS(SacredBellsHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(SacredBellsHyperBonusPopupView)

}
