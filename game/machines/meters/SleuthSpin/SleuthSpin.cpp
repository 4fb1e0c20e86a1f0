#include "engine/core/text/Text.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/SleuthSpin/SleuthSpinGlasses.h"
#include "game/machines/meters/SleuthSpin/SleuthSpinSettings.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/info/BasePayTableView.h"

namespace Com::Velquor::Corvane::SleuthSpin {

CONFIG_TABLE(SleuthCORValuesWeights, SleuthCORValuesWeightVO)

// Each of the two free games, the sleuth's and the sidekick's, is won by a scatter of its own. The strips only have the sleuth's, SQ_T1.
// Unless the reply sets `HFS`, the sidekick's, SQ_T2, takes its place.
template <class Mode> class SleuthSpinLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        constexpr bool isBase = std::derived_from<Mode, BaseGameLogicController>;
        if (!this->template Data<SleuthSpinSlotDataSTO>()->HFS && (isBase || shown.IsDrawn())) shown.Symbol("SQ_T1", "SQ_T2");
    }
};

MACHINE(SleuthSpin, SleuthSpinLogic<BaseGameLogicController>, SleuthSpinLogic<BaseFreeGameLogicController>)

// The counter of one of the two free games, the sleuth's or the sidekick's. It shows the number of free spins, and a ring that fills until
// another free spin is added.
class SleuthSpinKindView : public BaseViewComponent {
public:
    void Refresh(int spins, int increment, int steps, bool isResult) {
        progress->Raise(float(increment) / float(std::max(steps, 1)));
        spinsText->SetText(FormatCount(spins));
        if (isResult && spins > shownSpins) skeleton->Play("Win");
        shownSpins = spins;
    }
    void Reset(int initialSpins) { Refresh(initialSpins, 0, 1, false); }
    // During a free game, dims the counter, which only the base game raises. Also dims the title, unless this is the free game that is
    // being played (`isRunning`).
    void ToggleTitle(bool isInFreeGame, bool isRunning) {
        counter->SetAlpha(isInFreeGame ? DimmedAlpha : 1);
        title->SetAlpha(isInFreeGame && !isRunning ? DimmedAlpha : 1);
    }

private:
    static constexpr float DimmedAlpha = 0.2f;

    int shownSpins = 0;

    Ref<Meter> progress;
    Ref<Label> spinsText;
    Ref<SkeletonAnimationControllerComponent> skeleton;
    Ref<CanvasGroup> counter, title;

    FIELDS(SleuthSpinKindView, BaseViewComponent, progress, spinsText, skeleton, counter, title)
};

// One of the multipliers above the reels, with the number of clue symbols that must land for it.
class SleuthSpinMultiplierTileView : public BaseViewComponent {
public:
    void Populate(int clues, const std::string& multiplier) {
        cluesText->SetText(ToText(clues));
        multiplierText->SetText(multiplier + "X");
        ShowAnimation("Idle");
    }
    void ShowAnimation(const std::string& name) { multiplierSkeleton->Play(name); }

private:
    Ref<SkeletonAnimationControllerComponent> multiplierSkeleton;
    Ref<Label> cluesText, multiplierText;

    FIELDS(SleuthSpinMultiplierTileView, BaseViewComponent, multiplierSkeleton, cluesText, multiplierText)
};

// Magnifying glasses move over the reels. A glass pays if there is a clue symbol below it. There are two free games, the sleuth's and the
// sidekick's. A counter for each says how many spins it has.
class SleuthSpinMachineView : public BaseSlotsMachineView {
public:
    static constexpr int Tiles = 5;

    bool IsValidComponent() override { return multipliersTiles.Count() == Tiles && Base::IsValidComponent(); }

    void OnPopulate() override {
        Base::OnPopulate();
        for (int i = 0; i < Tiles; ++i) multipliersTiles[i]->Populate(firstClues + i, Multipliers().At(i));
    }

    // Shows the machine in another mode. Two counters say how many spins the sleuth's and the sidekick's free game will have. When one of
    // these games starts, its counter goes back to the lowest number. A bought free game doesn't use the counter up.
    void ShowMode(MachineMode mode) override {
        ShowState();
        if (mode == MachineMode::Free && !Record()->IsHyperBonus) ResetTriggeredKind();
        ToggleTitles(mode == MachineMode::Free);
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        ShowState();
    }

    void OnStartSpinRequestSuccessEvent(const Ptr<IGameEvent>& event) override {
        Base::OnStartSpinRequestSuccessEvent(event);
        glasses->RemoveWinners();
    }

    void SetReelsSpinData() override {
        Base::SetReelsSpinData();
        if (!IsInFreeGame()) RefreshCounters(true);
        glasses->Update(CurrentCORPosition(), Worth());
    }

    List<Position> WinningGlasses() const {
        return CurrentCORPosition().Where(
            [&](const Position& position) { return position.IsWin && glasses->GetMagnifyingGlass(position.Id); });
    }

    void ShowGlassWins(Delegate<void()> showLines) {
        const List<Position> winners = WinningGlasses();
        if (winners.IsEmpty()) return showLines();

        // First shows what the magnifying glasses on the reels have won, and the winning lines only after that: each glass ends by stopping
        // the animation of its symbol, which may be on a line.
        const auto done = Join(winners.Count(), Hold("the glasses", {this, [=, this] { OnCorWinAnimationComplete(showLines); }}));
        ShowMultiplierAnimation("TrailInitiation");
        for (const Position& winner : winners) {
            const auto reel = Reels().At(winner.Col);
            glasses->GetMagnifyingGlass(winner.Id)->PlayWin(Record()->CorMultiplier,
                                                            reel ? reel->CurrentResultSymbols().At(winner.Row) : nullptr, done);
        }
    }

    void StartFreeGameSequence() override {
        glasses->Clear();
        Base::StartFreeGameSequence();
    }

    // As the closing message of the free game opens, removes the magnifying glasses from its reels. `ShowMode` then brings back those of
    // the base game.
    void SwitchToFeatureEnded() override {
        glasses->Clear();
        Base::SwitchToFeatureEnded();
    }

    std::string AnimatorFreeGameTriggerName() const override { return Record()->HFS ? "TriggerFreeGameSleuth" : "TriggerFreeGameSidekick"; }

private:
    Ptr<const SleuthSpinSlotDataSTO> Record() const { return Data<SleuthSpinSlotDataSTO>(); }

    Ptr<SleuthSpinStateEntry> CurrentStateEntry() const {
        return PerBet::Find(
            ActiveController()->Newest<SleuthSpinSlotDataSTO>()->ProgressMap.StateEntriesList, *ActiveController(),
            SleuthSpinStateEntry{.FS1Spins = GameSettings().SleuthFS1InitialSpins(), .FS2Spins = GameSettings().SleuthFS2InitialSpins()});
    }

    void ShowState() {
        RefreshCounters(false);
        glasses->Rebuild(CurrentCORPosition(), Worth());
    }

    void RefreshCounters(bool isResult) {
        const auto entry = CurrentStateEntry();
        sleuth->Refresh(entry->FS1Spins, entry->FS1Increment, GameSettings().SleuthFS1IncrementSteps(), isResult);
        sidekick->Refresh(entry->FS2Spins, entry->FS2Increment, GameSettings().SleuthFS2IncrementSteps(), isResult);
    }

    void ToggleTitles(bool isInFreeGame) {
        sleuth->ToggleTitle(isInFreeGame, Record()->HFS);
        sidekick->ToggleTitle(isInFreeGame, !Record()->HFS);
    }

    void ResetTriggeredKind() {
        if (Record()->HFS) sleuth->Reset(GameSettings().SleuthFS1InitialSpins());
        else sidekick->Reset(GameSettings().SleuthFS2InitialSpins());
    }

    List<Position> CurrentCORPosition() const { return IsInFreeGame() ? Record()->FreeGameCor : CurrentStateEntry()->CORPosition; }

    // Returns a function that says how many coins a magnifying glass pays at the chosen bet. In the free game, that also depends on the
    // reel over which it lies.
    SleuthSpinGlassesView::Worth Worth() const {
        const std::int64_t bet = ActiveController()->PendingPlayerBetMultiplier();
        List<std::int64_t> byCol;
        if (IsInFreeGame())
            byCol = Record()->HFS ? GameSettings().SleuthFS1CorMultipliersList() : GameSettings().SleuthFS2CorMultipliersList();
        return [=](const Position& position) {
            return Saturate::Multiply(Saturate::Multiply(position.Value, bet), byCol.At(position.Col, 1));
        };
    }

    static List<std::string> Multipliers() { return Text::Split(GameSettings().SleuthSpinMultipliersStr(), '&'); }

    // Plays the animation on the tile with this spin's multiplier, and on all tiles before it.
    void ShowMultiplierAnimation(const std::string& name) {
        const int last = Record()->CorMultiplier < 2 ? -1 : Multipliers().IndexOf(ToText(Record()->CorMultiplier));
        for (int i = 0; i <= std::min(last, Tiles - 1); ++i) multipliersTiles[i]->ShowAnimation(name);
    }

    void OnCorWinAnimationComplete(const Delegate<void()>& showLines) {
        for (const auto& glass : glasses->All())
            if (glass->IsWin()) glass->HideValue();
        ShowMultiplierAnimation("Idle");
        showLines();
    }

    int firstClues = 0;

    Ref<SleuthSpinKindView> sleuth, sidekick;
    List<Ref<SleuthSpinMultiplierTileView>> multipliersTiles;
    Ref<SleuthSpinGlassesView> glasses;

    FIELDS(SleuthSpinMachineView, BaseSlotsMachineView, firstClues, sleuth, sidekick, multipliersTiles, glasses)
};

// Shows the results of a spin: first what the magnifying glasses over the reels have won, and then the winning lines. After that,
// highlights the symbols of both together.
class SleuthSpinResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void OnSpinStopped() override {
        Machine().ShowGlassWins({this, [this] { Base::OnSpinStopped(); }});
    }

    void HighlightAllWinningSymbols(bool playSounds) override {
        const auto reels = CurrentReels();
        for (const Position& glass : Machine().WinningGlasses()) {
            if (!reels.HasIndex(glass.Col)) continue;
            HighlightSymbol(*reels[glass.Col], glass.Row, false);
            reels[glass.Col]->GetSymbolView(glass.Row)->ToggleAnimation(true);
        }
        Base::HighlightAllWinningSymbols(playSounds);
    }

private:
    SleuthSpinMachineView& Machine() const { return *Cast<SleuthSpinMachineView>(parentMachineView); }

    FIELDS(SleuthSpinResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// The clue symbol's tile in the pay table. Adds an entry for two clues. These pay nothing themselves, but multiply the coins that
// magnifying glasses on the reels win.
class SleuthPayTableSpecialTile : public BasePayTableTileView {
public:
    void Populate(const SlotsConfigVO& config) override {
        Base::Populate(config);
        if (symbolVoId != "SQ_Clue") return;
        matchesTextTemplate->Instantiate<Label>(matchesParent)->SetText("2");
        payoutTextTemplate->Instantiate<Label>(payoutParent)->SetText("---");
    }

    FIELDS(SleuthPayTableSpecialTile, BasePayTableTileView)
};

COMPONENT(SleuthPayTableSpecialTile)
COMPONENT(SleuthSpinKindView)
COMPONENT(SleuthSpinMultiplierTileView)
COMPONENT(SleuthSpinMachineView)
COMPONENT(SleuthSpinResultsRenderer)

}
