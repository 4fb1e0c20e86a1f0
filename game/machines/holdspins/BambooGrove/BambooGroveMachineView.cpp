// These functions remove bamboo from the upper rows, and collect golden pandas. Those for respins and lock-win spins are in
// BambooGroveFeatures.cpp.
#include "game/machines/holdspins/BambooGrove/BambooGroveMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/machines/kit/FreeHint.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane::BambooGrove {

COMPONENT(BambooGroveMachineView)

namespace {

using View = BambooGroveMachineView;

// Bamboo covers the upper rows of the reels. This is how much of it can be seen above the highest open row, in rows.
constexpr float RowsOfCanopy = 0.7f;
constexpr float AimSeconds = 0.3f, FlightSeconds = 0.5f, BurstSeconds = 0.5f, RestSeconds = 0.5f, PandaPauseSeconds = 0.25f;

Vec2 CenterOf(const BaseReelSymbolComponent& symbol) { return symbol.OwnerReelView()->GetImageWorldRect(symbol.ResultIndex()).Center(); }

Ref<SceneObject> CopyAt(const SceneObject& effect, Vec2 place) {
    const Ref<SceneObject> copy = effect.Clone(effect.Parent());
    copy->SetWorldPosition(place);
    copy->SetActive(true);
    return copy;
}

}

void View::OnComponentReady() {
    Base::OnComponentReady();
    goldenPandas.Bind(goldenPandaCounterText);
    const auto& settings = GameSettings();
    pandaFlight->sounds = {settings.BambooGroveAccumulationTrailSoundId(), settings.BambooGrovePandaMeterSoundId()};
    const auto hasPandas = [this] {
        return Record()->HasGoldenPanda && !FindInResult(GameSettings().BambooGroveGoldenPandaSymbolId()).IsEmpty();
    };
    shows.Add({this, hasPandas}, {this, &View::CollectGoldenPandas});
    shows.Add({this, [this] { return !OpeningWilds().IsEmpty(); }}, {this, &View::StartOpeningBamboo});
}

void View::OnPopulate() {
    Base::OnPopulate();
    if (Record()->ShouldResetState) BGRBaseGameLogicController()->ClearState();
}

// Shows on one sign how many respins are left, and on another how many "lock-win" spins, which hold lanterns. The sign that counts golden
// pandas is hidden in the free game, as none land there.
void View::ShowMode(MachineMode mode) {
    goldenPandaSign->SetActive(!IsInFreeGame());
    const int lockWinSpins = Record()->NumberOfLockWinSpins;
    respinDialogBadgeContainer->SetActive(mode == MachineMode::Respins && lockWinSpins < 1);
    LockWinCounterContainer->SetActive(mode == MachineMode::Respins && lockWinSpins > 0);
    UpdateLockWinCounter(lockWinSpins);
    respinsLeftText->SetText(ToText(Record()->NumberOfRespin));
    UpdateGoldenPandaCounter();
    UpdateLockedSymbolsInAllReels(false);
}

void View::OnBettingChanged() {
    Base::OnBettingChanged();
    if (!IsInStandardGame() || IsSpinning()) return;
    ResultsRenderer()->ClearAllSymbolsHighlights();
    ResultsRenderer()->Skip();
    if (!IsInStandardGame()) return; // `Skip` may have started a free game, whose locked rows don't depend on the bet
    BGRBaseGameLogicController()->RefreshCurrentState(ActiveController()->PendingPlayerBetMultiplier());
    UpdateLockedSymbolsInAllReels(true);
    UpdateGoldenPandaCounter();
}

std::string View::GetCurrentWildId() const {
    return Record()->IsLockWin ? GameSettings().BambooGroveLockWinWildSymbolId() : ActiveReelExpansionController()->BambooForestSymbolId();
}

void View::UpdateGoldenPandaCounter() { goldenPandas.Set(ActiveReelExpansionController()->GetCurrentState().NoOfSpecialSymbolCollected); }

void View::UpdateLockedSymbolsInAllReels(bool changeState) {
    for (const auto& reel : GroveReels()) reel->UpdateLockedSymbols(changeState);
    UpdateDynamicWays();
}

// Shows how many ways to win there are now. Zooms so that all open rows can be seen, but only the lowest part of the bamboo that covers the
// locked rows above.
void View::UpdateDynamicWays() {
    std::int64_t ways = 1;
    int highest = 0;
    bool isAllOpen = true;
    for (const auto& reel : GroveReels()) {
        ways *= std::max(1, reel->OpenRows());
        highest = std::max(highest, reel->OpenRows());
        isAllOpen &= reel->OpenRows() == reel->NumberOfDisplayedSymbols();
    }
    TellFreeHint(*this, isAllOpen ? "BambooGroveAllOpen" : "BambooGroveAimsFreeHint");
    waysBadgeText->SetText(Format(GetLocalizedString("BambooGroveDynamicWays"), FormatCount(ways)));
    reelWindow->ShowRows(float(highest) + RowsOfCanopy);
}

SymbolViews View::FindInResult(const std::string& symbolId) const {
    SymbolViews found;
    for (const auto& reel : GroveReels()) found.AddRange(reel->UncoveredSymbols(symbolId));
    return found;
}

SymbolViews View::OpeningWilds() const {
    return FindInResult(GetCurrentWildId()).Where([](const auto& wild) {
        return bool(Cast<BambooGroveReelView>(wild->OwnerReelView())->GetClosestLockedBambooSymbol());
    });
}

// Lets the wilds open bamboo: a beam flies from each wild to the nearest bamboo on its reel, which bursts. The logic already counts these
// cells as open, but the reels show that only after the burst.
Routine View::OpenBamboo(SymbolViews wilds, Delegate<void()> done) {
    AudioUtils::PlayAudioClip(GameSettings().BambooGroveBambooBeamSoundId());
    co_await Seconds(AimSeconds);
    List<Ref<SceneObject>> beams, blasts;
    List<Ref<BambooGroveReelView>> opening;
    for (const auto& wild : wilds) {
        const auto reel = Cast<BambooGroveReelView>(wild->OwnerReelView());
        const auto target = reel->GetClosestLockedBambooSymbol();
        if (!target) continue;
        Tween::MoveWorld(beams.Add(CopyAt(*bambooFxAnimator, CenterOf(*wild))), CenterOf(*target), FlightSeconds);
        if (!opening.Contains(reel)) opening.Add(reel);
    }
    co_await Seconds(FlightSeconds);
    for (const auto& beam : beams) beam->Destroy();
    AudioUtils::PlayAudioClip(GameSettings().BambooGroveBambooUnlockSoundId());
    for (const auto& reel : opening) {
        blasts.Add(CopyAt(*bambooBlastFxAnimator, CenterOf(*reel->GetClosestLockedBambooSymbol())));
        reel->AnimateHitSymbol();
    }
    co_await Seconds(BurstSeconds);
    for (const auto& blast : blasts) blast->Destroy();
    for (const auto& reel : opening) reel->UpdateLockedSymbols(false);
    UpdateDynamicWays();
    co_await Seconds(RestSeconds);
    for (const auto& wild : wilds) wild->ToggleAnimation(false);
    done();
}

void View::CollectGoldenPandas(Delegate<void()> done) {
    const auto holders =
        FindInResult(GameSettings().BambooGroveGoldenPandaSymbolId()).Select([](const auto& panda) { return Flight::Holder{panda}; });
    const int total = ActiveReelExpansionController()->GetCurrentState().NoOfSpecialSymbolCollected;
    pandaFlight->Run(holders, goldenPandas, total, {this, [this, done] { CallAfter(PandaPauseSeconds, done); }});
}

Routine View::UnlockForFreeGame(List<Cell> cells, Delegate<void()> done) {
    const Ref<SceneObject> panda = &collectionFxAnimator->OwnerSceneObject();
    RisingScale scale;
    scale.Begin(cells.Count());
    for (const Cell cell : cells) {
        const auto reel = Cast<BambooGroveReelView>(Reels().At(cell.col));
        const auto target = reel ? reel->GetClosestLockedBambooSymbol() : nullptr;
        scale.Next();
        if (!target) continue;
        NoteProgress();
        panda->SetWorldPosition(collectionTarget->WorldPosition());
        co_await Seconds(AimSeconds);
        AudioUtils::PlayAudioClip(GameSettings().BambooGroveAccumulationTrailSoundId());
        panda->SetActive(true);
        collectionFxAnimator->SetTrigger("Collect");
        goldenPandas.Set(std::max<std::int64_t>(0, goldenPandas.Shown() - 1));
        Tween::MoveWorld(panda, CenterOf(*target), FlightSeconds);
        co_await Seconds(FlightSeconds);
        panda->SetActive(false);
        AudioUtils::PlayAudioClip(GameSettings().BambooGroveBambooUnlockSoundId());
        reel->AnimateHitSymbol();
        co_await Seconds(BurstSeconds);
        reel->RemoveLockedSymbol(cell.row);
        UpdateDynamicWays();
        co_await Seconds(RestSeconds);
    }
    done();
}

void View::StartSpin() {
    const bool isReset = IsInStandardGame() && BGRBaseGameLogicController()->IsResetDue();
    isLockWinCollected = false;
    if (Record()->NumberOfLockWinSpins > 0) UpdateLockWinCounter(Record()->NumberOfLockWinSpins - 1);
    if (Record()->NumberOfRespin > 0) respinsLeftText->SetText(ToText(Record()->NumberOfRespin - 1));
    Base::StartSpin();
    if (isReset) BGRBaseGameLogicController()->ClearState();
    UpdateLockedSymbolsInAllReels(false);
}

void View::PreOnAllReelsStopped() {
    if (shows.IsAnyDue()) shows.Play(Hold("the pandas and the bamboo", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    else Base::PreOnAllReelsStopped();
}

void View::OnAllReelsStopped() {
    const auto data = Record();
    UpdateLockedSymbolsInAllReels(false);
    // Lanterns may have landed behind bamboo that has opened only now. Holds these lanterns, too.
    if (data->IsLockWin)
        for (const auto& reel : GroveReels()) reel->UpdateStickyLanternSymbols(data->NewLanternSymbols);
    if (data->IsLockWin && !data->AdjacentLanterns.empty())
        GrowAdjacentLanterns(Hold("the growing lanterns", {this, [this] { Base::OnAllReelsStopped(); }}));
    else Base::OnAllReelsStopped();
}

void View::RecordSpinResultAnalytics(const std::string& featureGameType) {
    const auto data = Record();
    if (!IsInStandardGame() || (!data->IsRespin && !data->IsLockWin)) return Base::RecordSpinResultAnalytics(featureGameType);
    const auto& settings = GameSettings();
    RecordSpinResultWith([&](FinishedSpin& spin) {
        spin.gameId += data->IsRespin ? settings.BambooGroveAnalyticsRepinIdPrefix() : settings.BambooGroveAnalyticsLockWinIdPrefix();
        spin.featureGameType =
            data->IsRespin ? settings.BambooGroveAnalyticsRepinGameTypeStr() : settings.BambooGroveAnalyticsLockWinGameTypeStr();
        spin.win = spin.finalWin = data->IsRespin ? data->AllWinnings() : data->TotalAdditionalPay;
        spin.isAutoSpin |= data->IsRespin;
        spin.jackpotWin = 0;
        spin.progressiveVOId.clear();
        spin.bingoDroppedNumbers.reset();
    });
}

void View::StartFreeGameSequence() {
    const List<Cell> cells = Rules::CellText::Read(Record()->RandomUnlockPositionStr);
    if (cells.IsEmpty()) return Base::StartFreeGameSequence();
    Start(UnlockForFreeGame(cells, Hold("the pandas' gift", {this, [this] { Base::StartFreeGameSequence(); }})));
}

void View::SwitchToFeatureEnded() {
    BGRBaseGameLogicController()->RefreshCurrentState(BaseGameLogicController()->PendingPlayerBetMultiplier());
    Base::SwitchToFeatureEnded();
}

}
