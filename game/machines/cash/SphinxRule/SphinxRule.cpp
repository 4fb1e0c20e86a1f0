#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/SphinxRule/SphinxRulePot.h"
#include "game/machines/cash/SphinxRule/SphinxRuleReels.h"
#include "game/machines/cash/SphinxRule/SphinxRuleSettings.h"
#include "game/machines/cash/SphinxRule/SphinxRuleSlotDataSTO.h"
#include "game/machines/kit/FreeHint.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/respins/RespinSequenceViews.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::SphinxRule {

MACHINE(SphinxRule, BaseFreeGameLogicController)

// In the free game each wild hides either coins, which fly to the win meter, or a star. The stars fill five pots, one after the other. A
// full pot opens and pays its prize.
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
        currentMeterPoints = Data<SphinxRuleSlotDataSTO>()->MeterPoints;
        Base::StartSpin();
    }

    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Base) {
            for (const auto& lamp : meterSkeletonArray) {
                lamp->SetSkin("locked");
                lamp->Play("Idle");
            }
            // Shows plain wilds again in place of those that have revealed coins or a star.
            for (const auto& symbol : ResultSymbols<SphinxRuleReelSymbolView>(Reels())) symbol->ResetSymbolState();
            return progressBar->Show(0.0f);
        }
        frameSkeleton->EnableSkeletonObjects(true);
        for (int i = 0; i < std::min(GameSettings().SphinxRuleMeterPointsList().Count(), Lamps); ++i)
            meterSkeletonArray[i]->SetSkin(ToText(i + 1));
        currentMeterPoints = IsResuming() ? Data<SphinxRuleSlotDataSTO>()->MeterPoints : 0;
        if (currentMeterPoints > 0) UpdateAccumulator(0);
        ShowNextPot();
    }

    std::string IncrementLoopId() const override { return IsInFreeGame() ? GameSettings().SphinxRuleIncrementLoopSoundId() : ""; }

    bool ShouldConvertWilds() const { return IsInFreeGame() && !Data<SphinxRuleSlotDataSTO>()->TransferSymbolsList.IsEmpty(); }
    // What the free game's last pot pays, while a coin shower celebrates that. 0 at all other times.
    std::int64_t LastPotCoins() const { return lastPotCoins; }

    void ExecuteCollection(Delegate<void()> done) {
        const auto& wilds = Data<SphinxRuleSlotDataSTO>()->TransferSymbolsList;
        if (wilds.Any([&](const auto& wild) { return !wild || !WildAt(*wild); })) {
            GameEngine::LogWarning("The reply lists a wild that is none.");
            return done();
        }
        Start(Collect(wilds, Hold("the wilds' collection", done)));
    }

    Ref<SphinxRuleReelSymbolView> SymbolAt(Cell cell) const {
        const SymbolViews symbols = Reels().HasIndex(cell.col) ? Reels()[cell.col]->CurrentResultSymbols() : SymbolViews();
        return Cast<SphinxRuleReelSymbolView>(symbols.At(cell.row));
    }

private:
    // How long a wild takes to turn over, how long the player can read its coins, and how long these fly.
    static constexpr float TurnSeconds = 0.3f, ReadSeconds = 0.25f, FlightSeconds = 0.5f;
    // Where the message about the last pot appears, in world units from the pot.
    static constexpr Vec2 BelowThePot{0, -2.1f};
    // How long a wild waits, for suspense, before it turns over and shows whether it hides a star. It does so if the pot beside the reels
    // needs only one more star. `LastAskSeconds` is for the last pot.
    static constexpr float AskSeconds = 0.8f, LastAskSeconds = 1.2f;

    using Wild = SphinxRuleTransferSymbol;
    using Layer = SphinxRuleWildAnimationEnum;

    Ref<SphinxRuleReelSymbolView> WildAt(const Wild& wild) const {
        const auto symbol = SymbolAt({wild.Col, wild.Row});
        return symbol && symbol->IsWild() ? symbol : nullptr;
    }
    static bool IsStar(const Ptr<Wild>& wild) { return wild->Type == GameSettings().SphinxRuleCashpotItemId(); }

    Routine Collect(List<Ptr<Wild>> wilds, Delegate<void()> done) {
        // Stars fill pots. If they fill the last pot in this spin, collects the coins first, so that the opening of that pot is the last
        // thing that the player sees.
        if (currentMeterPoints + wilds.Count(IsStar) >= MeterCap()) std::ranges::stable_partition(wilds, std::not_fn(IsStar));
        for (const auto& wild : wilds) {
            const auto symbol = WildAt(*wild);
            symbol->ToggleAnimation(false);
            symbol->ToggleHighlight(false);
            const bool isStar = IsStar(wild);
            const bool comesTooLate = isStar && currentMeterPoints >= MeterCap();
            if (comesTooLate || (!isStar && wild->Type != GameSettings().SphinxRuleCashId())) continue;
            NoteProgress();
            if (pot->WantsOneStar()) {
                symbol->UseRenderTarget(Layer::Asked);
                co_await Seconds{pot->IsLast() ? LastAskSeconds : AskSeconds};
            }
            Routine collection = isStar ? CollectStar(symbol) : CollectCoins(symbol, wild->Value);
            co_await collection;
            symbol->ToggleDim(true);
        }
        co_await Seconds{FlightSeconds};
        Tween::KillAllOf(creditCollectionVfxAnimator->OwnerSceneObject(), true); // lets the last coins land before the whole win is counted
        done();
    }

    Routine CollectCoins(Ref<SphinxRuleReelSymbolView> symbol, std::int64_t value) {
        symbol->SetValueText(FormatCount(value));
        symbol->UseRenderTarget(Layer::WildCredit);
        co_await Seconds{TurnSeconds + ReadSeconds};
        const Ref<SceneObject> effect = &creditCollectionVfxAnimator->OwnerSceneObject();
        effect->SetActive(false);
        effect->SetWorldPosition(symbol->ValueTextPosition());
        effect->SetActive(true);
        const auto arrive = [=, this] {
            effect->SetActive(false);
            ResultsRenderer()->Bring(value, 0.4f);
        };
        Tween::MoveWorld(effect, creditCollectionTarget->WorldPosition(), FlightSeconds).Ease(Ease::InQuad).OnComplete({this, arrive});
        symbol->UseRenderTarget(Layer::Emptied);
    }

    Routine CollectStar(Ref<SphinxRuleReelSymbolView> symbol) {
        symbol->UseRenderTarget(Layer::WildCashpot);
        co_await Seconds{TurnSeconds};
        ++currentMeterPoints;
        symbol->AnimateCashpotStar(pot->NextPlace(), FlightSeconds);
        symbol->UseRenderTarget(Layer::Emptied);
        co_await Seconds{FlightSeconds};
        symbol->HideCashpotStar();
        GameEngine::DispatchEvent(BaseRespinCompletedSequenceView::OnPrizeCounted);
        pot->TakeStar();
        UpdateAccumulator(currentMeterPoints - 1);
        if (!pot->IsFull()) co_return;
        co_await Seconds{FlightSeconds};
        Routine opening = OpenPot();
        co_await opening;
    }

    // If the pot's coins make the win so large that a coin shower celebrates it, only the coin shower counts them.
    Routine OpenPot() {
        NoteProgress();
        const Vec2 place = potStage->WorldPosition();
        const std::int64_t coins = pot->Coins();
        const bool isGreat = ResultsRenderer()->MakesGreat(coins);
        Routine way = pot->ComeForward(place);
        co_await way;
        if (pot->IsLast()) CallOutView::Of(*this)->Tell(GetLocalizedString("SphinxRuleSolved"), place + BelowThePot);
        Routine opening = pot->Open(!isGreat);
        co_await opening;
        if (isGreat) {
            lastPotCoins = pot->IsLast() ? coins : 0;
            Routine count = ResultsRenderer()->BringPart(coins, 0);
            co_await count;
            lastPotCoins = 0;
        } else {
            ResultsRenderer()->Bring(coins, pot->PourSeconds());
            Routine pouring = pot->Pour();
            co_await pouring;
        }
        ShowNextPot();
    }

    static int MeterCap() { return GameSettings().SphinxRuleMeterCap(); }

    void ShowNextPot() {
        pot->Show(currentMeterPoints, ActiveController()->PendingPlayerBet());
        TellFreeHint(*this, currentMeterPoints < MeterCap() ? "SphinxRuleAimsFreeHint" : "SphinxRuleOnlyCoins");
    }

    // Shows on the meter how many stars the player has collected. Each pot on it opens at a certain number of stars: lights those that have
    // opened since he had `before` stars.
    void UpdateAccumulator(int before) {
        const auto& thresholds = GameSettings().SphinxRuleMeterPointsList();
        for (int i = 0; i < std::min(thresholds.Count(), Lamps); ++i)
            if (before < thresholds[i] && thresholds[i] <= currentMeterPoints) meterSkeletonArray[i]->Play("Win");
        progressBar->Raise(float(std::min(currentMeterPoints, MeterCap())));
    }

    int currentMeterPoints = 0;
    std::int64_t lastPotCoins = 0;

    Ref<SkeletonAnimationControllerComponent> frameSkeleton;
    Ref<Meter> progressBar;
    List<Ref<SkeletonAnimationControllerComponent>> meterSkeletonArray;
    Ref<SceneObject> creditCollectionTarget;
    Ref<Animator> creditCollectionVfxAnimator;
    Ref<SphinxRulePotView> pot;
    // The place in front of the reels to which a full pot moves.
    Ref<SceneObject> potStage;

    FIELDS(SphinxRuleMachineView, BaseSlotsMachineView, frameSkeleton, progressBar, meterSkeletonArray, creditCollectionTarget,
           creditCollectionVfxAnimator, pot, potStage)
};

// The full-screen celebration of a large win. If this spin has opened the last of the free game's five pots, a line below the sum says so.
class SphinxRuleShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

protected:
    WonJackpots JackpotsOfThisSpin() const override {
        const std::int64_t coins = Cast<SphinxRuleMachineView>(homeView->SlotMachineView())->LastPotCoins();
        if (coins == 0) return BaseCoinShowerController::JackpotsOfThisSpin();
        return {.coins = coins, .name = GameEngine::GetLocalizedString("SphinxRuleWithLastPot"), .isTitle = false};
    }
};

// Lets a scarab run along each winning line that has a wild, on all these lines at once, before their wins are counted. What the wilds
// bring comes after that.
class SphinxRuleResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void OnNewSpin() override {
        ClearLines();
        Base::OnNewSpin();
    }

    void OnSpinStopped() override {
        if (Machine().ShouldConvertWilds()) Withhold(Machine().TotalAdditionalPay());
        Base::OnSpinStopped();
    }

protected:
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override {
        return Create<SphinxRuleShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
    }

    void ExecuteCollectionSequence() override {
        const SlotPayResults results = CurrentPayResult();
        if (results.IsEmpty() || IsHurried()) return Base::ExecuteCollectionSequence();
        ClearLines();
        const Delegate<void()> goOn = ForThisStep({this, [this] { Base::ExecuteCollectionSequence(); }});
        for (const auto& result : results) {
            const bool isLast = result == results.Last();
            if (HasWild(*result)) RunAlong(*result, isLast ? goOn : Delegate<void()>());
            else if (isLast) goOn();
        }
    }

    // Adds what the wilds win. This step is used for it because it comes right after the lines' wins.
    void ExecuteMiniTournamentWins() override {
        SphinxRuleMachineView& machine = Machine();
        if (!machine.ShouldConvertWilds()) return Base::ExecuteMiniTournamentWins();
        // The wilds turn over one by one and give their coins and stars. Meanwhile only they are bright. Afterwards all winning symbols are
        // highlighted again.
        ClearLines();
        ClearAllSymbolsHighlights();
        for (const auto& symbol : ResultSymbols<SphinxRuleReelSymbolView>(CurrentReels())) symbol->ToggleDim(!symbol->IsWild());
        machine.ExecuteCollection(ForThisStep({this, [this] {
                                                   UndimSymbols();
                                                   HighlightAllWinningSymbols(false);
                                                   Withhold(0);
                                                   TellWin(ForThisStep({this, [this] { Base::ExecuteMiniTournamentWins(); }}));
                                               }}));
    }

private:
    static constexpr float MoveSeconds = 0.3f, BadgeSeconds = 0.1f, RestSeconds = 0.2f, EndSeconds = 0.5f;
    // Where the scarab runs, in world units from a symbol's centre: below it, and at the end of the line also to its right.
    static constexpr Vec2 BelowTheSymbol{0, -0.8f}, BesideTheSymbol{0.75f, 0};

    SphinxRuleMachineView& Machine() const { return *Cast<SphinxRuleMachineView>(parentMachineView); }

    // Whether the winning part of the line has a wild. Each wild doubles the line's win.
    bool HasWild(const SlotPayResult& result) const {
        for (int col = 0; result.LineVO && col < result.MatchCount; ++col)
            if (const auto symbol = Machine().SymbolAt({col, result.LineVO->Reels.At(col)}); symbol && symbol->IsWild()) return true;
        return false;
    }

    // Lets a scarab run along the line. Each symbol that it passes gets a badge with the multiplier so far.
    void RunAlong(const SlotPayResult& result, Delegate<void()> done) {
        const Ref<SceneObject> runner = linesVfxTemplate->Instantiate(linesVfxContainer);
        linesVfxInstanceList.Add(runner);
        const Sequence steps = Sequence::New(this);
        runs.Add(steps);
        int multiplier = 1;
        for (int col = 0; col < result.MatchCount; ++col) {
            const int row = result.LineVO->Reels.At(col);
            const auto symbol = Machine().SymbolAt({col, row});
            if (symbol->IsWild()) multiplier *= 2;
            if (col == 0) {
                runner->SetWorldPosition(linesStartPositions[row]->WorldPosition());
            } else {
                const Vec2 centre = Machine().Reels()[col]->GetImageWorldRect(row).Center();
                const Vec2 target = centre + BelowTheSymbol + (col == result.MatchCount - 1 ? BesideTheSymbol : Vec2{});
                // Lets the scarab run to the next symbol. That symbol gets its badge shortly before the scarab arrives.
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
