#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/CrimsonCount/CrimsonCountReels.h"
#include "game/machines/respins/CrimsonCount/CrimsonCountSettings.h"
#include "game/machines/respins/CrimsonCount/CrimsonCountSlotDataSTO.h"
#include "game/machines/respins/RespinReport.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane {

// The phases of the moon above the reels. It grows with each spin, and some symbols stick to the reels until the spin under the full moon
// is over. With `None`, there is no moon.
ENUM(CrimsonCountMoonPhase, New, Crescent, Half, Full, None)

}

namespace Com::Velquor::Corvane::CrimsonCount {

namespace {

const List<int> REEL_ROWS_PATTERN = {3, 4, 3, 4, 3};
// A win needs symbols on the first three reels. If one of them is completely covered by bats and castles that stick, there is no way to
// win.
constexpr int MIN_WAYS_LENGTH = 3;
constexpr float FeatureSymbolsSeconds = 2, ReelGap = 8;

bool IsFeatureSymbol(std::string_view id) {
    return id == GameSettings().CrimsonCountBatSymbolId() || id == GameSettings().CrimsonCountCastleSymbolId();
}

}

// Bats are the respin symbols: they win respins and are held in them. Some reels have three rows and some four (`REEL_ROWS_PATTERN`).
class CrimsonCountBaseGameLogicController : public BaseRespinBaseGameLogicController {
public:
    using BaseRespinBaseGameLogicController::BaseRespinBaseGameLogicController;
    int FixedNumberOfRows() const override { return 4; }
    std::string RespinSymbolId() const override { return GameSettings().CrimsonCountBatSymbolId(); }

    // In a respin, `indices` has one entry for each cell: first those of the first reel, then those of the second, and so on. Some reels
    // have fewer cells than others.
    bool PopulateNewSpinIndices(const List<int>& indices) override {
        if (!CurrentRespinData() || !CurrentRespinData()->IsRespin)
            return BaseRespinBaseGameLogicController::PopulateNewSpinIndices(indices);
        currentSpinIndices.Clear();
        int cell = 0;
        for (int col = 0; col < REEL_ROWS_PATTERN.Count(); ++col) {
            List<int>& column = currentSpinIndices.Add({});
            for (int row = 0; row < REEL_ROWS_PATTERN[col]; ++row) {
                List<int> across = List<int>::Filled(col, 0);
                across.Add(indices.At(cell++));
                column.Add(GetIndexWithSanity(across, col));
            }
        }
        return true;
    }

protected:
    void Replace(Shown& shown) const override {
        const auto data = Data<CrimsonCountSlotDataSTO>();
        for (const auto& stuck : data->StuckSymbols)
            if (stuck) shown.At({stuck->Col, stuck->Row}, stuck->SymbolId);
    }
};

// In the free game, a bat on a reel of four rows wakes the vampire, who turns the whole reel wild. The reel counts as wild at once, but
// draws its own symbols until the vampire has come.
class CrimsonCountFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

protected:
    void Replace(Shown& shown) const override {
        const int col = shown.Col();
        if (shown.IsDrawn() || NumberOfRowsInReel(col) < REEL_ROWS_PATTERN[1]) return;
        if (NumberOfSymbolInLastSpin(GameSettings().CrimsonCountBatSymbolId(), col) > 0)
            shown.Reel(col, SlotsConfigVO()->WildSymbolsVOs().First()->Id);
    }
};

MACHINE(CrimsonCount, CrimsonCountBaseGameLogicController, CrimsonCountFreeGameLogicController)

// Bats win respins, and castles win free games. In the base game both stick to the reels while a moon grows from spin to spin. They
// disappear after the spin under the full moon, or when a feature is won.
class CrimsonCountMachineView : public BaseRespinMachineView {
public:
    std::string RespinSetId() const override { return GameSettings().CrimsonCountRespinReelSetId(); }
    std::string RespinMusicLoopId() const override { return FreeGameIntroLoopSoundId(); }
    int MaximumNumberOfRespinSymbols() const override { return GameSettings().CrimsonCountMaxRespinSymbols(); }

    void ShowMode(MachineMode) override { ShowNight(); }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        ShowNight();
    }

    void StartSpin() override {
        MatchStuckSymbols();
        Base::StartSpin();
        UpdateMoonPhase();
        UpdateWaysBadgeText();
        ShowHint();
    }

    void OnReelStopped(Ref<BaseReelView> reel) override {
        if (IsInFreeGame())
            for (const auto& view : FeatureSymbolsOn(*reel)) view->ToggleAnimation(true);
        else if (!IsRespin()) Stick(StuckSymbols().Where([&](const auto& cover) { return cover.cell.col == reel->ReelNumber(); }));
        Base::OnReelStopped(std::move(reel));
    }

    void PreOnAllReelsStopped() override {
        const bool areRespinsWon = Run().IsWon();
        if (Data()->NumberOfFreeSpins > 0 || areRespinsWon)
            for (const auto& reel : Reels())
                for (const auto& view : FeatureSymbolsOn(*reel)) Celebrate(view);
        UpdateWaysBadgeText();
        if (IsInFreeGame()) return RevealVampireIfValid();
        if (!areRespinsWon) return Base::PreOnAllReelsStopped();
        ResultsRenderer()->CelebrateFeature();
        const auto finish = [this] {
            ResultsRenderer()->CalmFeatureSymbols();
            Base::PreOnAllReelsStopped();
        };
        CallAfter(FeatureSymbolsSeconds, Hold("the bats' dance", {this, finish}));
    }

    // Lets the animation of bats and castles run on when one of them no longer needs it. All symbols of a kind share one animation, and
    // others may still stick to the reels.
    void ToggleOffScreenAnimation(std::string_view id, bool isOn) override {
        if (isOn || !IsFeatureSymbol(id)) Base::ToggleOffScreenAnimation(id, isOn);
    }

    // Restarts the glow of all symbols together, so that they pulse at the same time.
    void OnAllReelsStopped() override {
        Base::OnAllReelsStopped();
        for (const auto& reel : Reels())
            for (int row = 0; row < reel->CurrentResultSymbols().Count(); ++row)
                if (const auto symbol = Cast<CrimsonCountReelSymbolView>(reel->GetSymbolView(row))) symbol->RestartStickyAnim();
    }

    void RecordSpinResultAnalytics(const std::string&) override { ReportSpin(*this, ExtraParam()); }

    void OnFreeGamesSequenceComplete() override {
        Base::OnFreeGamesSequenceComplete();
        ToggleFreeGamesContainer(false); // hides the usual counter of free spins, as `hint` counts them below the moon
    }

    void SwitchToStandardGame() override {
        Base::SwitchToStandardGame();
        if (!StuckSymbols().IsEmpty()) ShowLastFace(*this);
    }

protected:
    void PopulateIndependentReels() override {
        if (grid.IsBuilt()) return;
        grid.Build(REEL_ROWS_PATTERN, *independentReelTemplate, independentReelsContainer, this);
        for (const auto& cell : grid.OwnCells()) {
            const int col = cell->IndependentCol();
            const Vec2 size = cell->SymbolSize(),
                       fromCentre{float(col) - 2, float(REEL_ROWS_PATTERN[col] - 1) / 2 - float(cell->IndependentRow())};
            cell->OwnerSceneObject().SetAnchoredPosition({fromCentre.x * (size.x + ReelGap), fromCentre.y * size.y});
        }
        independentReelsContainer->SetActive(false);
    }

    // Ends the glow of the bats that have won the respins. They were still glowing on the reels, behind the respin grid.
    void SwapBaseGameSymbolsOnRespinEnd() override {
        Base::SwapBaseGameSymbolsOnRespinEnd();
        for (const auto& reel : ColumnReels())
            for (const auto& view : reel->CurrentDisplayedSymbolsList()) Cast<CrimsonCountReelSymbolView>(view)->ToggleStickyOverlay(false);
    }

private:
    Ptr<const CrimsonCountSlotDataSTO> Record() const { return Data<CrimsonCountSlotDataSTO>(); }

    Ptr<CrimsonCountStateEntry> Night() const {
        return PerBet::Find(ActiveController()->Newest<CrimsonCountSlotDataSTO>()->StateMap.CCOState, *ActiveController());
    }

    List<StickyMap::Cover> StuckSymbols() const {
        List<StickyMap::Cover> covers;
        if (!IsInStandardGame() || IsRespin()) return covers;
        const Ptr<CrimsonCountStateEntry> night = Night();
        for (const auto& stuck : night->TransferSymbolsList)
            if (stuck) covers.Add({{stuck->Col, stuck->Row}, stuck->SymbolId});
        return covers;
    }

    void ShowNight() {
        UpdateMoonPhase();
        MatchStuckSymbols();
        UpdateWaysBadgeText();
        ShowHint();
    }

    void MatchStuckSymbols() { GreetStuck(StickyMap(ColumnReels()).Match(StuckSymbols())); }
    void Stick(const List<StickyMap::Cover>& covers) { GreetStuck(StickyMap(ColumnReels()).Stick(covers)); }

    void GreetStuck(const SymbolViews& fresh) {
        if (!fresh.IsEmpty()) AudioUtils::PlayAudioClip(GameSettings().CrimsonCountStickSymbolSoundId());
        for (const auto& view : fresh) Celebrate(view);
    }

    static void Celebrate(const Ref<BaseReelSymbolComponent>& view) {
        view->ToggleAnimation(true);
        if (const auto symbol = Cast<CrimsonCountReelSymbolView>(view)) symbol->ToggleStickyOverlay(true);
    }

    static SymbolViews FeatureSymbolsOn(const BaseReelView& reel) {
        SymbolViews found;
        for (int row = 0; row < reel.CurrentResultSymbols().Count(); ++row)
            if (const auto view = reel.GetSymbolView(row); IsFeatureSymbol(view->SymbolId())) found.Add(view);
        return found;
    }

    void ShowHint() {
        const auto& free = FreeGameLogicController();
        hint->SetText(IsInFreeGame()
                          ? Format(GetLocalizedString("CrimsonCountFreeHint"), free->CurrentNumberOfSpins(), free->TotalNumberOfFreeSpins())
                          : GetLocalizedString("CrimsonCountHint"));
    }

    void UpdateMoonPhase() {
        const int phase = IsInFreeGame() ? Record()->FreeGameMoonState.MoonState : Night()->MoonState;
        moonAminator->ResetAllTriggers();
        const std::string name(NameOf(CrimsonCountMoonPhase(phase)));
        if (moonAminator->HasParameter(name)) moonAminator->SetTrigger(name);
    }

    void UpdateWaysBadgeText() {
        int ways = 1;
        for (int col = 0; col < REEL_ROWS_PATTERN.Count(); ++col) {
            const int open = REEL_ROWS_PATTERN[col] - ColumnReels()[col]->Covers().Views().Count();
            if (open == 0 && col < MIN_WAYS_LENGTH) ways = 0;
            if (open == 0) break;
            ways *= open;
        }
        waysBadgeText->SetText(Format(GetLocalizedString("CrimsonCountWaysBadgeText"), ways));
    }

    void RevealVampireIfValid() {
        bool isAwake = false;
        for (const auto& reel : Reels()) {
            const auto tall = Cast<CrimsonCountLargeReelView>(reel);
            if (!tall || !tall->HasBatSymbol()) continue;
            isAwake = true;
            tall->StartVampireEffect();
        }
        if (!isAwake) return Base::PreOnAllReelsStopped();
        AudioUtils::PlayAudioClip(GameSettings().CrimsonCountVampireAwakeSoundId());
        CallAfter(CrimsonCountLargeReelView::VAMPIRE_REVEAL_TOTAL_DUR,
                  Hold("the vampire", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    }

    std::string ExtraParam() const {
        if (IsInFreeGame() && Record()->HyperBonusMultiplier > 0)
            return Format(GameSettings().CrimsonCountAnalyticsFreeGameExtraParam(), ToText(Record()->HyperBonusMultiplier) + "x");
        return IsRespin() ? Format(GameSettings().CrimsonCountAnalyticsRespinExtraParam(), BatMultipliers()) : "";
    }

    std::string BatMultipliers() const {
        const std::int64_t bet = ActiveController()->PlayerBet();
        List<std::int64_t> values;
        const auto data = Record();
        for (const auto& info : data->RespinSymbolsInfo)
            if (info) values.Add(bet > 0 ? info->Value / bet : 0);
        values.Sort();
        return Text::Join(values.Select([](std::int64_t value) { return ToText(value); }), "&");
    }

    Ref<Animator> moonAminator;
    Ref<Label> waysBadgeText, hint;

    FIELDS(CrimsonCountMachineView, BaseRespinMachineView, moonAminator, waysBadgeText, hint)
};

COMPONENT(CrimsonCountMachineView)

}
