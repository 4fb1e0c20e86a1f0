#include "game/machines/cash/buckets/BucketMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/ShowRecordFace.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BucketMachineView)

namespace {

constexpr float BeforeCollectionSeconds = 1, EnlargeSeconds = 0.5f, BeforeBucketSeconds = 1;

}

// What is held

void BucketMachineView::OnPopulate() {
    Base::OnPopulate();
    for (int col = 0; col < Buckets; ++col) HideReward(col);
    ShowValues();
}

// Those of the chosen bet. The face of its last spin comes back with it, and another bet has none.
void BucketMachineView::ShowValues() {
    const bool isOwnFace = Data() && Data()->BetMultiplier == ActiveController()->PendingPlayerBetMultiplier();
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
        if (!reel->Covers().IsEmpty()) reel->ReleaseValues();
    }
    Base::StartSpin();
}

void BucketMachineView::OnReelStopped(Ref<IReelView> reelView) {
    Cast<BucketReelView>(reelView)->HoldValues(true);
    Base::OnReelStopped(std::move(reelView));
}

// The collection

void BucketMachineView::PreOnAllReelsStopped() {
    const BucketReels state = State();
    if (IsInFreeGame()) {
        // Full reels may end the game with spins left.
        if (Data()->NumberOfFreeSpins > 0 && !state.AreAllFull()) return Base::PreOnAllReelsStopped();
    } else {
        for (int col = 0; col < Buckets; ++col)
            if (!state.IsFull(col)) hasTabMoved |= stickyBufferCounters[col]->Show(state[col].NumOfSpins);
        UnDimAllReels(); // the money flies from reels that an anticipation has darkened
    }
    if (!hasTabMoved && CellsToCollect().IsEmpty()) return Base::PreOnAllReelsStopped();
    Collect(Hold("the collection", {this, [this] { Base::PreOnAllReelsStopped(); }}));
}

List<Cell> BucketMachineView::CellsToCollect() const {
    const BucketReels state = State();
    List<Cell> cells;
    for (int col = 0; col < Reels().Count(); ++col)
        for (int row = 0; row < ReelAt(col)->NumberOfDisplayedSymbols(); ++row)
            if ((IsInFreeGame() || state.IsFull(col)) && state.WorthOf({col, row}) > 0 && ReelAt(col)->HeldAt(row)) cells.Add({col, row});
    return cells;
}

void BucketMachineView::Collect(Delegate<void()> done) {
    const List<Cell> cells = CellsToCollect();
    const Sequence steps = Sequence::New(this);
    if (!cells.IsEmpty())
        steps.AppendInterval(BeforeCollectionSeconds)
            .AppendCallback({this, &BucketMachineView::EnlargeValues})
            .AppendInterval(EnlargeSeconds);
    for (int i = 0; i < cells.Count(); ++i) {
        const Cell cell = cells[i];
        const auto arrive = [=, this] {
            Land();
            AddToBucket(cell.col, State().WorthOf(cell));
        };
        steps.AppendCallback({this, [=, this] { CollectValue(cell); }})
            .AppendInterval(pauseSeconds)
            .AppendCallback({this, arrive})
            .AppendInterval(pauseSeconds);
        const bool isLastOfReel = cells.At(i + 1, {-1, -1}).col != cell.col;
        if (isLastOfReel && IsInFreeGame() && State()[cell.col].MysteryReward > 0) AppendReward(steps, cell.col);
    }
    steps.AppendCallback({this, [=, this] { EmptyBuckets(done); }});
}

void BucketMachineView::EnlargeValues() {
    for (int col = 0; col < Reels().Count(); ++col)
        if (ReelAt(col)->IsFull() || (enlargesAll && IsInFreeGame()))
            for (const auto& value : ReelAt(col)->Covers().Views()) Cast<CashSymbolView>(value)->ToggleEnlarged(true);
}

void BucketMachineView::CollectValue(Cell cell) {
    NoteProgress();
    if (IsInStandardGame()) hasTabMoved |= stickyBufferCounters[cell.col]->Show(0);
    collectionBuckets[cell.col]->Open();
    const auto value = ReelAt(cell.col)->HeldAt(cell.row);
    Launch(value->SymbolImage()->OwnerSceneObject(), BucketAt(cell.col));
    value->Empty();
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
}

void BucketMachineView::EmptyBuckets(Delegate<void()> done) {
    const auto filled = collectionBuckets.Where([](const auto& bucket) { return bucket->Amount() > 0; });
    const Sequence steps = Sequence::New(this);
    for (const auto& bucket : filled) {
        const auto count = [this, coins = bucket->Amount()] {
            Land();
            collected = Saturate::Add(collected, coins);
            ResultsRenderer()->SetWinsTextTo(ResultsRenderer()->PreviousSpinAccumulatedWinnings(), int(countSeconds * 1000));
        };
        steps.AppendInterval(BeforeBucketSeconds)
            .AppendCallback({this, [=, this] { EmptyBucket(*bucket); }})
            .AppendInterval(flightSeconds)
            .AppendCallback({this, count})
            .AppendInterval(afterCountSeconds);
    }
    if (hasTabMoved && IsInStandardGame() && filled.IsEmpty()) steps.AppendInterval(SpinsLeftTab::SlideSeconds);
    steps.AppendCallback(std::move(done));
}

void BucketMachineView::EmptyBucket(ValueBucket& bucket) {
    NoteProgress();
    Launch(bucket.OwnerSceneObject(), WinNumberText()->OwnerSceneObject());
    PlaySound("BucketEmptySoundId");
    bucket.Empty();
}

void BucketMachineView::OnAllReelsStopped() {
    Base::OnAllReelsStopped();
    const int needed = GameSettings().Get<SettingKind::Int>(Title() + "MinScattersForFreeGame");
    if (IsInFreeGame() || ActiveController()->NumberOfScattersInAllReels() < needed) return;
    for (const auto& reel : Reels())
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row)
            if (const auto symbol = reel->GetSymbolView(row); symbol->IsScatterSymbol()) symbol->ToggleAnimation(true);
}

// The free game

void BucketMachineView::OnFreeGamesSequenceComplete() {
    for (int col = 0; col < Buckets; ++col) {
        stickyBufferCounters[col]->ShowAtOnce(0);
        collectionBuckets[col]->Empty();
        ReelAt(col)->StartFreeGame();
    }
    Base::OnFreeGamesSequenceComplete();
}

void BucketMachineView::SwitchToStandardGame() {
    for (const auto& reel : Reels()) reel->Covers().Release();
    // The next auto spin must find the base game's values.
    const Delegate<void()> goOn = Hold("the base game's values", {});
    Base::SwitchToStandardGame();
    for (int col = 0; col < Buckets; ++col) {
        collectionBuckets[col]->Empty();
        HideReward(col);
    }
    ShowRecordFace(*this);
    ShowValues();
    goOn();
}

void BucketMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    Base::ResumeGameSession(reply);
    for (int col = 0; col < Reels().Count(); ++col) ReelAt(col)->HoldValues(false);
}

}
