#include "game/machines/cash/buckets/BucketMachineView.h"

#include "engine/core/text/Parse.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/slots/results/WinMultiplierView.h"

#include <cmath>

namespace Com::Velquor::Corvane {

COMPONENT(BucketMachineView)

namespace {

constexpr float LookSeconds = 0.5f, BeforeCollectionSeconds = 1, EnlargeSeconds = 0.5f, BeforeBucketSeconds = 1;

}

// What is held

void BucketMachineView::ShowMode(MachineMode mode) {
    const bool isFreeGame = mode == MachineMode::Free;
    ShowValues();
    for (int col = 0; col < Buckets; ++col) {
        collectionBuckets[col]->Empty();
        HideReward(col);
        if (isFreeGame) ReelAt(col)->DimSymbols();
    }
    gathered->Show(isFreeGame ? WorthOf(CellsToCollect()) : 0);
}

// The values of the chosen bet or of the free game. Only the face of this bet's last spin has money on its strips, too.
void BucketMachineView::ShowValues() {
    const bool isOwnFace = IsInStandardGame() && Data() && Data()->BetMultiplier == ActiveController()->PendingPlayerBetMultiplier();
    for (int col = 0; col < Reels().Count(); ++col) {
        const auto reel = ReelAt(col);
        reel->Covers().Release();
        reel->HoldValues(false);
        if (isOwnFace) reel->ReleaseValues();
        else reel->HideLooseMoney();
    }
    for (int col = 0; col < Buckets; ++col) stickyBufferCounters[col]->ShowAtOnce(IsInFreeGame() ? 0 : State()[col].NumOfSpins);
}

void BucketMachineView::OnBettingChanged() {
    Base::OnBettingChanged();
    ShowValues();
}

void BucketMachineView::StartSpin() {
    if (IsSpinning()) return;
    hasTabMoved = false;
    collected = 0;
    for (int col = 0; col < Buckets; ++col) {
        collectionBuckets[col]->Empty();
        const auto reel = ReelAt(col);
        if (!IsInStandardGame()) continue;
        if (reel->IsFull()) stickyBufferCounters[col]->ShowAtOnce(0);
        else stickyBufferCounters[col]->CountDown();
        reel->ReleaseValues();
    }
    Base::StartSpin();
}

void BucketMachineView::OnReelStopped(Ref<IReelView> reelView) {
    const auto reel = Cast<BucketReelView>(reelView);
    const bool wasFull = reel->IsFull();
    reel->HoldValues(true);
    if (!wasFull && reel->IsFull()) // it shines as one
        for (const auto& value : reel->Covers().Views()) Cast<CashSymbolView>(value)->Hold();
    Base::OnReelStopped(std::move(reelView));
}

// The collection

void BucketMachineView::PreOnAllReelsStopped() {
    const BucketReels state = State();
    if (IsInFreeGame()) {
        gathered->Show(WorthOf(CellsToCollect()));
        // Full reels may end the game with spins left.
        if (Data()->NumberOfFreeSpins > 0 && !state.AreAllFull()) return Base::PreOnAllReelsStopped();
    } else {
        for (int col = 0; col < Buckets; ++col)
            if (!state.IsFull(col)) hasTabMoved |= stickyBufferCounters[col]->Show(state[col].NumOfSpins);
        UnDimAllReels(); // the money flies from reels that an anticipation has darkened
    }
    if (!hasTabMoved && CellsToCollect().IsEmpty()) return Base::PreOnAllReelsStopped();
    Start(Collect(Hold("the collection", {this, [this] { Base::PreOnAllReelsStopped(); }})));
}

List<Cell> BucketMachineView::CellsToCollect() const {
    const BucketReels state = State();
    List<Cell> cells;
    for (int col = 0; col < Reels().Count(); ++col)
        for (int row = 0; row < ReelAt(col)->NumberOfDisplayedSymbols(); ++row)
            if ((IsInFreeGame() || state.IsFull(col)) && state.WorthOf({col, row}) > 0 && ReelAt(col)->HeldAt(row)) cells.Add({col, row});
    return cells;
}

std::int64_t BucketMachineView::WorthOf(const List<Cell>& cells) const {
    std::int64_t worth = 0;
    for (const Cell cell : cells) worth = Saturate::Add(worth, State().WorthOf(cell));
    return worth;
}

Routine BucketMachineView::Collect(Delegate<void()> done) {
    const List<Cell> cells = CellsToCollect();
    // The best that can happen ends the free game, whatever spins are left.
    if (IsInFreeGame() && State().AreAllFull()) {
        co_await Seconds{LookSeconds};
        Answer<> told;
        WinMultiplierView::Of(*this)->Tell(GetLocalizedString("AllReelsFull"), told);
        co_await told;
    }
    if (!cells.IsEmpty()) {
        NoteProgress();
        co_await Seconds{BeforeCollectionSeconds};
        EnlargeValues();
        co_await Seconds{EnlargeSeconds};
    }
    notes.Begin(cells.Count());
    for (int i = 0; i < cells.Count(); ++i) {
        const Cell cell = cells[i];
        SendValue(cell);
        co_await Seconds{pauseSeconds};
        Land();
        AddToBucket(cell.col, State().WorthOf(cell));
        notes.PlayNext();
        co_await Seconds{pauseSeconds};
        const bool isLastOfReel = cells.At(i + 1, {-1, -1}).col != cell.col;
        if (!isLastOfReel || !IsInFreeGame() || State()[cell.col].MysteryReward < 1) continue;
        Routine reward = CollectReward(cell.col);
        co_await reward;
    }

    const auto filled = collectionBuckets.Where([](const auto& bucket) { return bucket->Amount() > 0; });
    notes.Begin(filled.Count(), 1);
    for (const auto& bucket : filled) {
        bucket->Tip();
        co_await Seconds{BeforeBucketSeconds};
        NoteProgress();
        const std::int64_t coins = bucket->Amount();
        bucket->Empty();
        Launch(bucket->OwnerSceneObject(), WinNumberText()->OwnerSceneObject());
        PlaySound("BucketEmptySoundId");
        if (IsInFreeGame()) gathered->Show(gathered->Amount() - coins);
        co_await Seconds{flightSeconds};
        Land();
        notes.PlayNext();
        Burst(WinNumberText()->OwnerSceneObject(), coins);
        collected = Saturate::Add(collected, coins);
        ResultsRenderer()->SetWinsTextTo(ResultsRenderer()->PreviousSpinAccumulatedWinnings(), int(countSeconds * 1000));
        co_await Seconds{afterCountSeconds};
    }
    if (hasTabMoved && IsInStandardGame() && filled.IsEmpty()) co_await Seconds{SpinsLeftTab::SlideSeconds};
    done();
}

void BucketMachineView::EnlargeValues() {
    for (int col = 0; col < Reels().Count(); ++col)
        if (ReelAt(col)->IsFull() || (enlargesAll && IsInFreeGame()))
            for (const auto& value : ReelAt(col)->Covers().Views()) Cast<CashSymbolView>(value)->ToggleEnlarged(true);
}

void BucketMachineView::SendValue(Cell cell) {
    NoteProgress();
    if (IsInStandardGame()) hasTabMoved |= stickyBufferCounters[cell.col]->Show(0);
    collectionBuckets[cell.col]->Open();
    const auto value = ReelAt(cell.col)->HeldAt(cell.row);
    Launch(value->SymbolImage()->OwnerSceneObject(), BucketAt(cell.col));
    value->Empty();
    if (IsInFreeGame()) Tween::Fade(value->SymbolImage(), BucketReelView::PaleAlpha, pauseSeconds);
}

void BucketMachineView::PlaySound(const char* soundSetting) const { AudioUtils::PlayAudioClip(OwnSetting(soundSetting)); }

void BucketMachineView::Launch(const SceneObject& from, const SceneObject& to) {
    flight.Kill();
    collectionFx->SetWorldPosition(from.WorldPosition());
    collectionFx->SetActive(true);
    PlaySound("CoinShootSoundId");
    flight = Tween::MoveWorld(collectionFx, to.WorldPosition(), flightSeconds);
}

void BucketMachineView::AddToBucket(int col, std::int64_t coins) {
    if (coins > 0) PlaySound("CoinDropSoundId");
    collectionBuckets[col]->Add(coins);
    Burst(BucketAt(col), coins);
}

void BucketMachineView::AddReward(int col, std::int64_t coins) {
    AddToBucket(col, coins);
    gathered->Show(Saturate::Add(gathered->Amount(), coins));
}

// The more it is of the bet, the larger.
void BucketMachineView::Burst(const SceneObject& place, std::int64_t coins) {
    const double timesBet = double(coins) / double(std::max<std::int64_t>(ActiveController()->PendingPlayerBet(), 1));
    arrivalFx->SetActive(false);
    arrivalFx->SetWorldPosition(place.WorldPosition());
    arrivalFx->SetScale(float(std::clamp(1 + 0.2 * std::log2(timesBet), 0.6, 2.2)));
    arrivalFx->SetActive(true);
}

void BucketMachineView::OnAllReelsStopped() {
    Base::OnAllReelsStopped();
    const int needed = Parse::Int(OwnSetting("MinScattersForFreeGame")).value_or(0);
    if (IsInFreeGame() || ActiveController()->NumberOfScattersInAllReels() < needed) return;
    for (const auto& reel : Reels())
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row)
            if (const auto symbol = reel->GetSymbolView(row); symbol->IsScatterSymbol()) symbol->ToggleAnimation(true);
}

}
