#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/SphinxRule/SphinxRuleReels.h"
#include "game/machines/cash/SphinxRule/SphinxRuleSettings.h"
#include "game/machines/cash/SphinxRule/SphinxRuleSlotDataSTO.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::SphinxRule {

MACHINE(SphinxRule, BaseFreeGameLogicController)

// In the free game each wild turns into coins, which fly to the win box, or into a pot, whose star flies to a meter of five prizes.
class SphinxRuleMachineView : public BaseSlotsMachineView {
public:
    static constexpr int Lamps = 5;

    bool IsValidComponent() override { return meterSkeletonArray.Count() == Lamps && Base::IsValidComponent(); }

    void ShowBaseMachineOnGameStart() override {
        frameSkeleton->EnableSkeletonObjects(false);
        frameSkeleton->EnableSkeletonObjects(true);
        Base::ShowBaseMachineOnGameStart();
    }

    void StartSpin() override {
        rackedWinnings = {};
        currentAccumulatedWins = ActiveController()->AccumulatedWinnings();
        currentMeterPoints = Data<SphinxRuleSlotDataSTO>()->MeterPoints;
        Base::StartSpin();
    }

    // A button that went grey with the reply would tell of the wilds before the reels do.
    void PreOnAllReelsStopped() override {
        SetIsForcedDisabledSpinButton(ShouldConvertWilds());
        Base::PreOnAllReelsStopped();
    }

    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Base) {
            for (const auto& lamp : meterSkeletonArray) {
                lamp->SetSkin("locked");
                lamp->Play("Idle");
            }
            // The base game knows no coins or pots in place of wilds.
            for (const auto& symbol : ResultSymbols<SphinxRuleReelSymbolView>(Reels())) symbol->ResetSymbolState();
            return progressBar->Show(0.0f);
        }
        frameSkeleton->EnableSkeletonObjects(true);
        for (int i = 0; i < std::min(GameSettings().SphinxRuleMeterPointsList().Count(), Lamps); ++i)
            meterSkeletonArray[i]->SetSkin(ToText(i + 1));
        if (IsResuming()) UpdateAccumulator(std::min(Data<SphinxRuleSlotDataSTO>()->MeterPoints, MeterCap()));
    }

    // A popup may open before the base game begins, and lies over its locked pots.
    void OnFeatureCompleteSequenceEnded() override {
        ApplyMode(MachineMode::Base);
        Base::OnFeatureCompleteSequenceEnded();
    }

    std::string IncrementLoopId() const override { return IsInFreeGame() ? GameSettings().SphinxRuleIncrementLoopSoundId() : ""; }

    bool ShouldConvertWilds() const { return IsInFreeGame() && !Data<SphinxRuleSlotDataSTO>()->TransferSymbolsList.IsEmpty(); }
    // What the win box has got from the wilds; empty until they are collected.
    const std::optional<std::int64_t>& RackedWinnings() const { return rackedWinnings; }

    void ExecuteCollection(Delegate<void()> done) {
        const auto& wilds = Data<SphinxRuleSlotDataSTO>()->TransferSymbolsList;
        if (wilds.Any([&](const auto& wild) { return !wild || !WildAt(*wild); })) {
            GameEngine::LogWarning("The reply lists a wild that is none.");
            return EndCollection(done);
        }
        Start(Collect(wilds, Hold("the wilds' collection", {this, [=, this] { EndCollection(done); }})));
    }

    Ref<SphinxRuleReelSymbolView> SymbolAt(Cell cell) const {
        const SymbolViews symbols = Reels().HasIndex(cell.col) ? Reels()[cell.col]->CurrentResultSymbols() : SymbolViews();
        return Cast<SphinxRuleReelSymbolView>(symbols.At(cell.row));
    }

private:
    static constexpr float TransformSeconds = 1, FlightSeconds = 1;

    using Wild = SphinxRuleTransferSymbol;
    using Layer = SphinxRuleWildAnimationEnum;

    Ref<SphinxRuleReelSymbolView> WildAt(const Wild& wild) const {
        const auto symbol = SymbolAt({wild.Col, wild.Row});
        return symbol && symbol->IsWild() ? symbol : nullptr;
    }

    Routine Collect(List<Ptr<Wild>> wilds, Delegate<void()> done) {
        for (const auto& wild : wilds) {
            NoteProgress();
            const auto symbol = WildAt(*wild);
            symbol->ToggleAnimation(false);
            symbol->ToggleHighlight(false);
            const bool isCredit = wild->Type == GameSettings().SphinxRuleCashId();
            if (!isCredit && wild->Type != GameSettings().SphinxRuleCashpotItemId()) continue;
            Routine collection = isCredit ? CollectCredit(symbol, wild->Value) : CollectCashpot(symbol);
            co_await collection;
        }
        done();
    }

    Routine CollectCredit(Ref<SphinxRuleReelSymbolView> symbol, std::int64_t value) {
        symbol->UseRenderTarget(Layer::WildCreditTransform);
        symbol->SetValueText(FormatCount(value));
        co_await Seconds{TransformSeconds};
        const Ref<SceneObject> effect = &creditCollectionVfxAnimator->OwnerSceneObject();
        effect->SetWorldPosition(symbol->ValueTextPosition());
        effect->SetActive(true);
        Tween::MoveWorld(effect, creditCollectionTarget->WorldPosition(), FlightSeconds).Ease(Ease::InQuad);
        symbol->SetValueText("");
        co_await Seconds{FlightSeconds};
        currentAccumulatedWins = Saturate::Add(currentAccumulatedWins, value);
        ResultsRenderer()->SetWinsTextTo(currentAccumulatedWins, 1000);
        effect->SetActive(false);
        symbol->UseRenderTarget(Layer::WildCredit);
    }

    Routine CollectCashpot(Ref<SphinxRuleReelSymbolView> symbol) {
        const bool counts = ++currentMeterPoints <= MeterCap();
        symbol->UseRenderTarget(Layer::WildCashpotTransform);
        co_await Seconds{TransformSeconds};
        if (counts) symbol->AnimateCashpotStar(cashpotCollectionTarget->WorldPosition(), FlightSeconds);
        symbol->UseRenderTarget(Layer::WildCashpot);
        co_await Seconds{FlightSeconds};
        symbol->HideCashpotStar();
        if (counts) UpdateAccumulator(currentMeterPoints);
    }

    void EndCollection(const Delegate<void()>& done) {
        rackedWinnings = currentAccumulatedWins;
        SetIsForcedDisabledSpinButton(false);
        ToggleSpinButtonInteraction(true);
        done();
    }

    // Beyond it the meter stands still.
    static int MeterCap() { return GameSettings().SphinxRuleMeterCap(); }

    void UpdateAccumulator(int points) {
        const auto& thresholds = GameSettings().SphinxRuleMeterPointsList();
        for (int i = 0; i < std::min(thresholds.Count(), Lamps); ++i)
            if (points >= thresholds[i]) meterSkeletonArray[i]->Play("Win");
        progressBar->Raise(float(points));
    }

    int currentMeterPoints = 0;
    std::int64_t currentAccumulatedWins = 0;
    std::optional<std::int64_t> rackedWinnings;

    Ref<SkeletonAnimationControllerComponent> frameSkeleton;
    Ref<Meter> progressBar;
    List<Ref<SkeletonAnimationControllerComponent>> meterSkeletonArray;
    Ref<SceneObject> creditCollectionTarget, cashpotCollectionTarget;
    Ref<Animator> creditCollectionVfxAnimator;

    FIELDS(SphinxRuleMachineView, BaseSlotsMachineView, frameSkeleton, progressBar, meterSkeletonArray, creditCollectionTarget,
           cashpotCollectionTarget, creditCollectionVfxAnimator)
};

// A scarab runs along each line that a wild multiplies. The last win of the list decides when the results go on.
class SphinxRuleResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    std::int64_t PreviousSpinAccumulatedWinnings() const override {
        return Machine().RackedWinnings().value_or(Base::PreviousSpinAccumulatedWinnings());
    }

    void OnNewSpin() override {
        ClearLines();
        Base::OnNewSpin();
    }

protected:
    void ExecuteCollectionSequence() override {
        const SlotPayResults results = CurrentPayResult();
        if (results.IsEmpty()) return Base::ExecuteCollectionSequence();
        ClearLines();
        const Delegate<void()> goOn = ForThisStep({this, [this] { Base::ExecuteCollectionSequence(); }});
        for (const auto& result : results) {
            const bool isLast = result == results.Last();
            if (const int multiplier = MultiplierOf(*result); multiplier > 1)
                RunAlong(*result, multiplier, isLast ? goOn : Delegate<void()>());
            else if (isLast) goOn();
        }
    }

    void ExecuteMatchesWins() override {
        SphinxRuleMachineView& machine = Machine();
        if (!machine.ShouldConvertWilds() || machine.RackedWinnings()) return Base::ExecuteMatchesWins();
        machine.ExecuteCollection(ForThisStep({this, &SphinxRuleResultsRenderer::ExecuteMatchesWins}));
    }

private:
    static constexpr float MoveSeconds = 0.5f, BadgeSeconds = 0.15f, RestSeconds = 0.5f, EndSeconds = 1;
    // In world units from a symbol's centre; at the end of a line also to the right.
    static constexpr Vec2 BelowTheSymbol{0, -0.8f}, BesideTheSymbol{0.75f, 0};

    SphinxRuleMachineView& Machine() const { return *Cast<SphinxRuleMachineView>(parentMachineView); }

    // Each wild on the line doubles it.
    int MultiplierOf(const SlotPayResult& result) const {
        int multiplier = 1;
        if (!result.LineVO) return multiplier;
        for (int col = 0; col < result.MatchCount; ++col)
            if (const auto symbol = Machine().SymbolAt({col, result.LineVO->Reels.At(col)}); symbol && symbol->IsWild()) multiplier *= 2;
        return multiplier;
    }

    void RunAlong(const SlotPayResult& result, int multiplier, Delegate<void()> done) {
        const Ref<SceneObject> runner = linesVfxTemplate->Instantiate(linesVfxContainer);
        linesVfxInstanceList.Add(runner);
        const Sequence steps = Sequence::New(this);
        runs.Add(steps);
        for (int col = 0; col < result.MatchCount; ++col) {
            const int row = result.LineVO->Reels.At(col);
            const auto symbol = Machine().SymbolAt({col, row});
            if (col == 0) {
                runner->SetWorldPosition(linesStartPositions[row]->WorldPosition());
            } else {
                const Vec2 centre = Machine().Reels()[col]->GetImageWorldRect(row).Center();
                const Vec2 target = centre + BelowTheSymbol + (col == result.MatchCount - 1 ? BesideTheSymbol : Vec2{});
                // The badge appears as the scarab comes near.
                steps.AppendCallback({this, [=] { Tween::MoveWorld(runner, target, MoveSeconds).Ease(Ease::Linear); }});
            }
            steps.AppendInterval(BadgeSeconds);
            steps.AppendCallback({this, [=] { symbol->ShowPayLineMultiplier(multiplier); }});
            steps.AppendInterval(RestSeconds);
        }
        steps.AppendInterval(EndSeconds);
        if (!done) return;
        steps.AppendCallback(done);
        steps.AppendInterval(EndSeconds);
        steps.AppendCallback({this, &SphinxRuleResultsRenderer::DestroyRunners});
    }

    void DestroyRunners() {
        for (const auto& runner : linesVfxInstanceList)
            if (runner) runner->Destroy();
        linesVfxInstanceList.Clear();
    }

    void ClearLines() {
        for (Sequence& run : runs) run.Kill();
        runs.Clear();
        DestroyRunners();
        for (const auto& symbol : ResultSymbols<SphinxRuleReelSymbolView>(CurrentReels())) symbol->ShowPayLineMultiplier(1);
    }

    List<Ref<SceneObject>> linesVfxInstanceList;
    List<Sequence> runs;

    Ref<SceneObject> linesVfxContainer;
    Ptr<Template> linesVfxTemplate;
    List<Ref<SceneObject>> linesStartPositions;

    FIELDS(SphinxRuleResultsRenderer, BaseSlotSymbolsResultRenderer, linesVfxContainer, linesVfxTemplate, linesStartPositions)
};

COMPONENT(SphinxRuleMachineView)
COMPONENT(SphinxRuleResultsRenderer)

}
