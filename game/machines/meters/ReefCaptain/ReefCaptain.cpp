#include "engine/animation/Animator.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/JackpotSymbolsRenderer.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/meters/ReefCaptain/ReefCaptainLogic.h"
#include "game/machines/meters/ReefCaptain/ReefCaptainSettings.h"
#include "game/slots/blocks/StickyMap.h"

namespace Com::Velquor::Corvane::ReefCaptain {

MACHINE(ReefCaptain, ReefCaptainBaseGameLogicController, ReefCaptainFreeGameLogicController)

// A reel that marks the cells where wheel symbols have landed. The marks stay in place while the reel turns below them.
class ReefCaptainReelView : public BaseReelView {
public:
    bool IsMarked(int row) const { return marks[row]->IsActive(); }
    void Mark(const List<Cell>& cells) {
        for (int row = 0; row < marks.Count(); ++row) marks[row]->SetActive(cells.Contains({ReelNumber(), row}));
    }

private:
    List<Ref<SceneObject>> marks;

    FIELDS(ReefCaptainReelView, BaseReelView, marks)
};

// A few paid spins in a row are a voyage. The cells where wheel symbols land are marked, and in the voyage's last spin they turn into wilds
// with the side bet's multiplier.
class ReefCaptainMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        symbolSelectorView->Populate(this);
    }

    void ShowMode(MachineMode) override { ShowState(); }

    // Each bet and side bet has a voyage of its own. Shows how far the voyage of the new bet has come: its marked cells and its spin
    // counter.
    void OnBettingChanged() override {
        Base::OnBettingChanged();
        if (!IsInStandardGame() || IsSpinning()) return;
        for (const auto& reel : Reels()) {
            reel->ClearAllCollectedSymbolsHighlights();
            reel->ClearAllSymbolsHighlights();
        }
        ShowState();
    }

    void StartSpin() override {
        Base::StartSpin();
        if (IsInStandardGame()) ShowSpins(BaseLogic()->NextSpin());
        else RefreshSpinCounterText();
        ToggleStuckWildAnimations(true);
        spinsCounter->SetTrigger("Accumulation");
        AnnounceWildSpins();
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        Base::OnSpinResultReadyEvent(event);
        RefreshSpinCounterText();
    }

    void OnReelStopped(Ref<BaseReelView> reel) override {
        ReefCaptainReelView& stopped = *Cast<ReefCaptainReelView>(reel);
        if (IsInFreeGame()) StickWilds(stopped);
        else if (BaseLogic()->IsWildSpin()) TurnStuckCellsWild(stopped);
        else MarkWheels(stopped);
        for (const auto& lifebuoy : VisibleViews(*reel, GameSettings().ReefCaptainExtraFreeSpinSymbolId())) {
            lifebuoy->ToggleAnimation(true);
            AudioUtils::PlayAudioClip(GameSettings().ReefCaptainExtraFreeSpinWinSoundId());
        }
        if (Data()->ProgressivesWins > 0)
            for (const auto& pearl : VisibleViews(*reel, GameSettings().ReefCaptainJackpotSymbolId())) pearl->ToggleAnimation(true);
        Base::OnReelStopped(std::move(reel));
    }

    void OnAllReelsStopped() override {
        ToggleStuckWildAnimations(false);
        Base::OnAllReelsStopped();
        if (!IsWildSpin()) return;
        ShowSpinsCounter();
        for (const auto& reel : Reels())
            for (const auto& wild : VisibleViews(*reel, CurrentMultiplierSymbolId())) wild->ToggleAnimation(true);
    }

    void SwitchToFeatureEnded() override {
        spinsCounter->SetTrigger("Accumulation");
        Base::SwitchToFeatureEnded();
    }

private:
    Ref<ReefCaptainBaseGameLogicController> BaseLogic() const {
        return Cast<ReefCaptainBaseGameLogicController>(BaseGameLogicController());
    }
    Ref<ReefCaptainFreeGameLogicController> FreeLogic() const {
        return Cast<ReefCaptainFreeGameLogicController>(FreeGameLogicController());
    }
    bool IsWildSpin() const { return IsInFreeGame() ? FreeLogic()->IsWildSpin() : BaseLogic()->IsWildSpin(); }
    std::string CurrentMultiplierSymbolId() const {
        return Format("RC_WR_{0}X", GameSettings().ReefCaptainWildMultipliersArr().At(ActiveController()->AdditionalBetIndex(), "1"));
    }

    // The views of this symbol in the result, without those that a stuck wild covers.
    static SymbolViews VisibleViews(const BaseReelView& reel, const std::string& symbolId) {
        return reel.GetDisplayedSymbols(GameEngine::GetVO<SlotSymbolVO>(symbolId));
    }

    void ShowState() {
        RefreshSpinCounterText();
        ShowSpinsCounter();
        MarkReels(MarkedCells());
        if (IsInFreeGame()) StickyMap(Reels()).Match(Data<ReefCaptainSlotDataSTO>()->FGStuckAccSymbols, CurrentMultiplierSymbolId());
    }

    // The cells in which wheel symbols have landed on this voyage, which is a series of paid spins. In the voyage's last spin these cells
    // are wild, and the list is empty.
    List<Cell> MarkedCells() const {
        if (!IsInStandardGame() || BaseLogic()->IsWildSpin()) return {};
        return Rules::CellText::Read(BaseLogic()->CurrentState()->BGStucks);
    }

    void MarkReels(const List<Cell>& cells) {
        for (const auto& reel : Reels()) Cast<ReefCaptainReelView>(reel)->Mark(cells);
    }

    // Marks the cells in which wheel symbols have landed. Animates a wheel only if its cell wasn't marked before.
    void MarkWheels(ReefCaptainReelView& reel) {
        for (const auto& view : reel.CurrentResultSymbols())
            if (view->SymbolId() == GameSettings().ReefCaptainAccSymbolId() && !reel.IsMarked(view->ResultIndex())) {
                view->ToggleAnimation(true);
                AudioUtils::PlayAudioClip(GameSettings().ReefCaptainSymbolAccSoundId());
            }
        reel.Mark(MarkedCells());
    }

    void TurnStuckCellsWild(ReefCaptainReelView& reel) {
        for (const Cell cell : Rules::CellText::Read(BaseLogic()->CurrentState()->BGStucks)) {
            if (cell.col != reel.ReelNumber() || cell.row >= reel.NumberOfDisplayedSymbols()) continue;
            const auto wild = reel.SwapSymbol(cell.row + reel.BufferSize() / 2, CurrentMultiplierSymbolId(), true);
            if (!wild) continue;
            CelebrateTurn(*wild);
            wild->ToggleAnimation(true);
        }
        reel.Mark({});
    }

    void ToggleStuckWildAnimations(bool isOn) {
        for (const auto& reel : Reels())
            for (const auto& wild : reel->Covers().Views()) wild->ToggleAnimation(isOn);
    }

    static void CelebrateTurn(BaseReelSymbolComponent& wild) {
        wild.PlayLanding();
        AudioUtils::PlayAudioClip(GameSettings().ReefCaptainSymbolLockingWildAppearSoundId());
    }

    void StickWilds(ReefCaptainReelView& reel) {
        for (const Cell cell : Rules::CellText::Read(Data<ReefCaptainSlotDataSTO>()->FGStuckAccSymbols)) {
            if (cell.col != reel.ReelNumber() || reel.Covers().At(cell.row)) continue;
            const auto wild = reel.Covers().Stick(cell.row, CurrentMultiplierSymbolId());
            if (!wild) continue;
            wild->PlayLanding();
            AudioUtils::PlayAudioClip(GameSettings().ReefCaptainSymbolAccSoundId());
        }
        // After the first few spins of a free game, no more wilds stick. In the spins that follow, the "wild spins", the stuck ones are
        // animated.
        if (!FreeLogic()->IsWildSpin()) return;
        for (const auto& wild : reel.Covers().Views()) CelebrateTurn(*wild);
    }

    void ShowSpinsCounter() { spinsCounter->SetTrigger(IsWildSpin() ? "Alive" : "Accumulation"); }

    void RefreshSpinCounterText() {
        if (IsInStandardGame()) return ShowSpins(BaseLogic()->CurrentState()->BGSpin);
        const auto free = FreeLogic();
        const int collecting = free->TotalNumberOfCollectionSpins(), before = free->IsWildSpin() ? collecting : 0;
        ShowCount(free->CurrentNumberOfSpins() - before, free->IsWildSpin() ? free->TotalNumberOfFreeSpins() - before : collecting,
                  free->IsWildSpin());
    }

    void ShowSpins(int spin) {
        ShowCount(spin, GameSettings().ReefCaptainBaseGameNumberOfSpins(), ReefCaptainBaseGameLogicController::IsWildSpin(spin));
    }

    void ShowCount(int spin, int total, bool isWildSpin) {
        currentSpinText->SetText(FormatCount(spin));
        totalSpinText->SetText(FormatCount(total));
        spinTypeText->SetText(GetLocalizedString(isWildSpin ? "ReefCaptainWildSpins" : "ReefCaptainCollectionSpins"));
    }

    // Shows a banner as the first wild spin starts. In wild spins, all marked cells turn wild.
    void AnnounceWildSpins() {
        const bool isFirst = IsInFreeGame() ? FreeLogic()->CurrentNumberOfSpins() == FreeLogic()->TotalNumberOfCollectionSpins() + 1
                                            : ReefCaptainBaseGameLogicController::IsWildSpin(BaseLogic()->NextSpin());
        if (!isFirst) return;
        wildSpinsBannerText->SetText(GetLocalizedString(IsInFreeGame() ? "ReefCaptainWildSpins" : "ReefCaptainWildSpin"));
        wildSpinsBannerAnimator->OwnerSceneObject().SetActive(true);
        wildSpinsBannerAnimator->SetTrigger("Play");
    }

    Ref<Label> currentSpinText, totalSpinText, spinTypeText, wildSpinsBannerText;
    Ref<Animator> spinsCounter, wildSpinsBannerAnimator;
    Ref<SideBetSelector> symbolSelectorView;

    FIELDS(ReefCaptainMachineView, BaseSlotsMachineView, currentSpinText, totalSpinText, spinTypeText, wildSpinsBannerText, spinsCounter,
           wildSpinsBannerAnimator, symbolSelectorView)
};

COMPONENT(ReefCaptainReelView)
COMPONENT(ReefCaptainMachineView)

}
