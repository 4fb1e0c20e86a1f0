// The functions of `BaseSlotSymbolsResultRenderer` that show where a spin has won, with highlights, lines and captions.
#include "framework/core/GameEngine.h"
#include "framework/core/economy/IStorageItem.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/reels/BaseReelView.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

namespace {

using Renderer = BaseSlotSymbolsResultRenderer;
using Reels = List<Ref<BaseReelView>>;

constexpr float LineDrawSeconds = 0.35f;
// How long the player can see the winning symbols at least, even in turbo mode, before a great win's message covers them.
constexpr int LookMS = 700;

int LineTimeMS(bool isFast) {
    const auto& settings = GameSettings();
    const int divisor = isFast ? settings.GlobalTurboMultiplier() : 1;
    return divisor == 0 ? 0 : settings.LineDisplayTimeMS() / divisor;
}

// Whether the reels show this cell. If not, logs an error, as the cells of a win come from the server.
bool IsOnReels(const Reels& reels, int reel, int row) {
    if (reels.HasIndex(reel) && row >= 0 && row < reels[reel]->NumberOfDisplayedSymbols()) return true;
    GameEngine::LogError("A win names reel [{0}] row [{1}], which this machine does not show", reel, row);
    return false;
}

template <class Visit> void ForEachScatterCell(const Reels& reels, const SlotPayResult& result, Visit visit) {
    for (const auto& [reel, rows] : result.ScatterPositionsDic)
        for (const int row : rows)
            if (IsOnReels(reels, reel, row)) visit(*reels[reel], row);
}

SymbolViews ShownSymbols(const Reels& reels) {
    SymbolViews symbols;
    for (const auto& reel : reels)
        for (int row = 0; row < reel->CurrentResultSymbols().Count(); ++row) symbols.Add(reel->GetSymbolView(row));
    return symbols;
}

// On some machines a win pays once for each of its ways: the combinations of one winning cell from each reel. Returns their number, by
// which `amount` can be divided to tell what one way pays. Returns 1 if they can't all have paid the same, as multipliers may raise the pay
// of some.
std::int64_t EqualWaysIn(const SlotPayResult& result, std::int64_t amount) {
    if (result.WaysPositions.empty()) return 1;
    std::int64_t ways = 1;
    for (const auto& [reel, rows] : result.ScatterPositionsDic) ways = Saturate::Multiply(ways, std::int64_t(rows.Count()));
    return ways > 0 && amount % ways == 0 ? ways : 1;
}

}

bool Renderer::IsWaysGame() const {
    return parentMachineView->ActiveSlotsConfigVO()->PayTableVO()->PayTableTypeEnum() == PayTableTypesEnum::WaysMatchCount;
}

bool Renderer::ShowsLinesOneByOne() const {
    const BaseSlotsMachineView& machine = *parentMachineView;
    if (machine.IsInFastResultMode()) return false;
    switch (machine.ActiveSlotsConfigVO()->LineDisplayModeEnum()) {
    case LineDisplayModeEnum::AllWinningsOnly: return false;
    case LineDisplayModeEnum::HybridAuto: return machine.IsInStandardGame() && !machine.IsAutoSpin();
    default: return true;
    }
}

bool Renderer::ShouldDrawLines() const { return ShowsLinesOneByOne() && !CurrentPayResult().IsEmpty(); }

bool Renderer::IsLineDrawCompleted() const {
    return lineByLineResults.IsEmpty() || currentLineIndex >= lineByLineResults.Count() || !ShowsLinesOneByOne();
}

int Renderer::LineDisplayTimeMS() const {
    const BaseSlotsMachineView& machine = *parentMachineView;
    const LineDisplayModeEnum mode = machine.ActiveSlotsConfigVO()->LineDisplayModeEnum();
    const bool isByHand = machine.IsInStandardGame() && !machine.IsAutoSpin();
    return LineTimeMS(mode == LineDisplayModeEnum::Turbo || (mode == LineDisplayModeEnum::HybridAuto && !isByHand));
}

int Renderer::WayMultiplies(const Ptr<SlotsPayTableEntryVO>& entry) const {
    return CurrentPayResult().Count([&](const Ptr<SlotPayResult>& result) { return result->PayEntryVO == entry; });
}

void Renderer::StartLineDisplay() {
    lineByLineResults.Clear();
    currentLineIndex = -1;
    const bool isWaysGame = IsWaysGame();
    for (const Ptr<SlotPayResult>& result : CurrentPayResult()) {
        const auto paysAlike = [&](const Ptr<SlotPayResult>& other) { return other->PayEntryVO == result->PayEntryVO; };
        if (!isWaysGame || !lineByLineResults.Any(paysAlike)) lineByLineResults.Add(result);
    }
    DrawNextLine();
}

void Renderer::DrawNextLine() {
    if (abortExecution) return;
    ++currentLineIndex;
    parentMachineView->NoteProgress();
    if (IsLineDrawCompleted()) {
        // Forgets the lines that weren't shown in turbo mode, or they would appear when that is switched off.
        lineByLineResults.Clear();
        return OnAllLinesDisplayed();
    }
    // Starts the timer first: if a line can't be drawn, which throws, the next one is shown all the same.
    nextLineTimedTask.Start(LineDisplayTimeMS(), {this, &Renderer::DrawNextLine});
    const Ptr<SlotPayResult> result = lineByLineResults[currentLineIndex];
    ClearAllSymbolsHighlights();
    DrawLine(*result);
    DimLosingSymbols();
    ShowCaption(CaptionOf(*result));
}

std::string Renderer::CaptionOf(const SlotPayResult& result) const {
    const std::int64_t amount = result.FinalReward ? result.FinalReward->AmountToStore() : result.FinalPay;
    const std::string pays = GetLocalizedString("Pays");
    if (result.LineVO) return Format("{0} {1} {2} {3}", GetLocalizedString("Line"), result.LineVO->LineNumber, pays, FormatCount(amount));
    if (!IsWaysGame()) return {};
    // Says what one way (see EqualWaysIn) pays, and how many ways have won. The reply has either a result for each of them, or a single one
    // for all.
    const int results = WayMultiplies(result.PayEntryVO);
    const std::int64_t shares = results == 1 ? EqualWaysIn(result, amount) : 1;
    return Format("{0} {1} {2} {3} (x{4})", result.MatchCount, GetLocalizedString("ofAKind"), pays, FormatCount(amount / shares),
                  results * shares);
}

void Renderer::ShowCaption(const std::string& text) {
    lineWinText->SetText(text);
    if (!lineWinPlate) return;
    if (const auto bar = text.empty() ? nullptr : parentMachineView->BottomBarView()) {
        // Places the background of the text that says what a winning line pays. This is done for each line, as the reels may have moved or
        // grown.
        lineWinPlate->SetScale(bar->LineCaption()->WorldScale() / lineWinPlate->Parent()->WorldScale().x);
        lineWinPlate->SetWorldPosition(bar->LineCaption()->WorldPosition());
    }
    lineWinPlate->SetActive(!text.empty());
}

void Renderer::ClearLine() {
    ShowCaption("");
    if (lineRenderer) lineRenderer->Clear();
}

void Renderer::DrawLine(const SlotPayResult& result) {
    const Reels reels = CurrentReels();
    List<Vec2> points;
    for (int i = 0; result.LineVO && i < std::min(reels.Count(), result.LineVO->Reels.Count()); ++i) {
        const int row = result.LineVO->Reels[i];
        if (!IsOnReels(reels, i, row)) continue;
        if (i < result.MatchCount) reels[i]->HighlightSymbol(row, result.LineVO->LineColor);
        else HighlightLineLossSymbol(*reels[i], row);
        points.Add(reels[i]->GetImageWorldRect(row).Center());
    }
    ForEachScatterCell(reels, result, [](BaseReelView& reel, int row) { reel.HighlightSymbol(row); });

    if (!lineRenderer) return;
    if (points.IsEmpty()) return lineRenderer->Clear();
    const float seconds = std::min(LineDrawSeconds, float(LineDisplayTimeMS()) / 2000);
    lineRenderer->Draw(points, Color::Parse(result.LineVO->LineColor).WithAlpha(1), result.LineVO->LineNumber, seconds);
}

void Renderer::OnAllLinesDisplayed() {
    ClearAllSymbolsHighlights();
    HighlightAllWinningSymbols(false);
}

// Stops the display of lines. Forgets the remaining ones, or IsLineDrawCompleted would never be true.
void Renderer::KillLineDisplayTimedTask() {
    KillHighlightAllWinsTimedTask();
    nextLineTimedTask.Cancel();
    lineByLineResults.Clear();
}

void Renderer::CreateHighlightAllPauseTask() {
    ownWait = "the pause on all winning symbols";
    const BaseSlotsMachineView& machine = *parentMachineView;
    const bool isCoveredNext = !machine.IsInCompetitiveGame() && IsShowerDue(CurrentTotalWinnings());
    highlightAllWinningSymbolsTimedTask.Start(std::max(LineTimeMS(machine.IsInFastResultMode()), isCoveredNext ? LookMS : 0),
                                              {this, &Renderer::OnHighlightAllWinningSymbolsDone});
}

void Renderer::OnHighlightAllWinningSymbolsDone() {
    KillHighlightAllWinsTimedTask();
    if (IsShowerDue(CurrentTotalWinnings())) WhenInSight(parentMachineView, Continuation());
    else Advance();
}

void Renderer::HighlightAllWinningSymbols(bool playSounds) {
    const Reels reels = CurrentReels();
    for (const Ptr<SlotPayResult>& result : CurrentPayResult()) {
        const auto celebrate = [&](BaseReelView& reel, int row) {
            HighlightSymbol(reel, row, false);
            AnimateWinningSymbol(reel, row, *result, playSounds);
        };
        ForEachScatterCell(reels, *result, celebrate);
        for (int i = 0; result->LineVO && i < std::min(reels.Count(), result->MatchCount); ++i)
            if (const int row = result->LineVO->Reels.At(reels[i]->ReelNumber(), -1); IsOnReels(reels, i, row)) celebrate(*reels[i], row);
    }
    if (parentMachineView->HasJackpotWins()) ToggleJackpotSymbols(true, true, playSounds);
    if (!CurrentPayResult().IsEmpty()) DimLosingSymbols();
}

void Renderer::DimLosingSymbols() {
    if (!ShouldDimLosingSymbols()) return;
    for (const Ref<BaseReelView>& reel : CurrentReels()) reel->DimOtherSymbols();
}

void Renderer::UndimSymbols() {
    for (const auto& symbol : ShownSymbols(CurrentReels())) symbol->ToggleDim(false);
}

SymbolViews Renderer::FeatureSymbols() const {
    const SymbolViews symbols = ShownSymbols(CurrentReels());
    const SymbolViews scatters = symbols.Where([](const auto& symbol) { return symbol->IsScatterSymbol(); });
    if (!scatters.IsEmpty()) return scatters;
    const List<Ptr<SlotSymbolVO>>& wilds = parentMachineView->ActiveSlotsConfigVO()->WildSymbolsVOs();
    return symbols.Where([&](const auto& symbol) { return symbol->PlaysLanding() && !wilds.Contains(symbol->SymbolVO()); });
}

void Renderer::CelebrateFeature() {
    isFeatureCelebrated = true;
    RestFeatureSymbols();
    ringingSymbols = FeatureSymbols().Where([](const auto& symbol) { return symbol->OwnerSceneObject().IsActiveInHierarchy(); });
    if (ringingSymbols.IsEmpty()) return;
    for (const auto& symbol : ShownSymbols(CurrentReels())) symbol->ToggleDim(!ringingSymbols.Contains(symbol));
    for (const auto& symbol : ringingSymbols) symbol->Ring(true);
    if (const auto veil = StageVeil::Of(*parentMachineView)) veil->Gather(ringingSymbols);
}

// Stops the symbols that have won a feature from swinging, and no longer darkens the others. The swinging symbols' animations go on.
void Renderer::CalmFeatureSymbols() {
    for (const auto& symbol : std::exchange(ringingSymbols, {}))
        if (symbol) symbol->Ring(false);
    UndimSymbols();
}

void Renderer::RestFeatureSymbols() {
    featureSymbolsTask.Cancel();
    if (ringingSymbols.IsEmpty()) return;
    const SymbolViews rested = ringingSymbols;
    CalmFeatureSymbols();
    for (const auto& symbol : rested)
        if (symbol) symbol->ToggleAnimation(false);
}

// Called when the message about a won feature appears. Ends the animation of the symbols that have won it, but only once the message hides
// the reels.
void Renderer::RestFeatureSymbolsSoon() {
    constexpr int ReelsGoneMS = 450;
    if (!ringingSymbols.IsEmpty()) featureSymbolsTask.Start(ReelsGoneMS, {this, &Renderer::RestFeatureSymbols});
}

void Renderer::HighlightSymbol(BaseReelView& reel, int index, bool useCollectionHighlight) {
    reel.GetSymbolView(index)->SetUseCollectionWinbox(useCollectionHighlight);
    if (!reel.IsSymbolHighlighted(index)) reel.HighlightSymbol(index);
}

void Renderer::HighlightLineLossSymbol(BaseReelView& reel, int index) { reel.GetSymbolView(index)->ToggleIndicator(true); }

void Renderer::AnimateWinningSymbol(BaseReelView& reel, int index, const SlotPayResult& result, bool playSound) {
    if (playSound) PlaySymbolSound(result);
    reel.GetSymbolView(index)->ToggleAnimation(true);
}

void Renderer::PlaySymbolSound(const SlotPayResult& result) {
    Ptr<SlotSymbolVO> symbol = result.WinningScatterSymbolVo ? result.WinningScatterSymbolVo : result.WinningTagSymbolVo;
    if (!symbol && result.PayEntryVO) symbol = result.PayEntryVO->MatchSymbolVO();
    if (!symbol || symbol->SymbolSoundId.empty()) {
        const List<Ptr<SlotSymbolVO>>& wilds = parentMachineView->ActiveSlotsConfigVO()->WildSymbolsVOs();
        const Ptr<BaseSlotSymbol> wild =
            result.WinningSymbols.Find([&](const Ptr<BaseSlotSymbol>& each) { return each && wilds.Contains(each->SymbolVO()); });
        if (!wild) return;
        symbol = wild->SymbolVO();
    }
    if (result.MatchCount >= symbol->MinMatchesToPlaySound || Logic()->CurrentSpinWinMultiplier() >= symbol->MinWinMultiplierToPlaySound)
        PlayJackpotSounds(symbol->SymbolSoundId);
}

void Renderer::ClearAllSymbolsHighlights() {
    ClearLine();
    for (const Ref<BaseReelView>& reel : CurrentReels()) reel->ClearAllSymbolsHighlights();
    if (parentMachineView->HasJackpotWins()) ToggleJackpotSymbols(true, false, false);
}

}
