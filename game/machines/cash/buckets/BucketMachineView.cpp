#include "game/machines/cash/buckets/BucketMachineView.h"

#include "engine/core/text/Parse.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/results/CallOutView.h"

#include <cmath>

namespace Com::Velquor::Corvane {

COMPONENT(BucketMachineView)

namespace {

constexpr float LookSeconds = 0.5f, EnlargeSeconds = 0.5f, BeforeBucketSeconds = 1;

}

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

// Shows the money that stays on the reels at the chosen bet. Money that has landed at another bet is hidden, as each bet has its own.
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
    jackpotsBefore = IsInFreeGame() ? JackpotsIn(CellsToCollect()) : List<Cell>();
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

void BucketMachineView::OnReelStopped(Ref<BaseReelView> reelView) {
    const auto reel = Cast<BucketReelView>(reelView);
    const bool wasFull = reel->IsFull();
    reel->HoldValues(true);
    if (!wasFull && reel->IsFull()) // every row holds money now, so all of it glows together
        for (const auto& value : reel->Covers().Views()) Cast<CashSymbolView>(value)->Hold();
    Base::OnReelStopped(std::move(reelView));
}

// Announces the jackpots that this spin has won. A jackpot symbol wins as soon as it lands in the free game. In the base game, it wins when
// there is money in every row of its reel.
void BucketMachineView::PreOnAllReelsStopped() {
    const List<Cell> cells = CellsToCollect();
    const List<Cell> won = JackpotsIn(cells).Where([this](Cell cell) { return !jackpotsBefore.Contains(cell); });
    if (won.IsEmpty()) return ProceedToCollection(cells);
    const auto isWon = [&](const PoolRow& row) {
        return won.Any(
            [&](Cell cell) { return MiscUtils::TryParseEnum<JackpotTypeEnum>(State().At(cell)->Jackpot) == row->JackpotTypeEnum(); });
    };
    const std::string words = CallOut(JackpotsOf(*this).Where(isWon), true);
    const auto done = Hold("the call of a jackpot", {this, [=, this] { ProceedToCollection(cells); }});
    const Ref<SceneObject> sum = IsInFreeGame() ? &gathered->OwnerSceneObject() : nullptr;
    CallAfter(LookSeconds, {this, [=, this] { CallOutView::Of(*this)->Tell(words + "!", done, sum); }});
}

List<Cell> BucketMachineView::JackpotsIn(const List<Cell>& cells) const {
    return cells.Where([this](Cell cell) { return !State().At(cell)->Jackpot.empty(); });
}

void BucketMachineView::ProceedToCollection(const List<Cell>& cells) {
    const BucketReels state = State();
    bool hasTabMoved = false;
    if (IsInFreeGame()) {
        gathered->Show(WorthOf(cells));
        // The free game collects its money after the last spin, or earlier if all reels are full.
        if (Data()->NumberOfFreeSpins > 0 && !state.AreAllFull()) return Base::PreOnAllReelsStopped();
    } else {
        for (int col = 0; col < Buckets; ++col)
            if (!state.IsFull(col)) hasTabMoved |= stickyBufferCounters[col]->Show(state[col].NumOfSpins);
    }
    if (!hasTabMoved && cells.IsEmpty()) return Base::PreOnAllReelsStopped();
    const Delegate<void()> goOn = Hold("the collection", {this, [this] { Base::PreOnAllReelsStopped(); }});
    if (cells.IsEmpty()) CallAfter(SpinsLeftTab::SlideSeconds, goOn);
    else Start(Collect(cells, goOn));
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

Routine BucketMachineView::Collect(List<Cell> cells, Delegate<void()> done) {
    isCollecting = true;
    // If money fills all reels, the free game ends early. A message says so before the money is collected.
    const bool isCalled = IsInFreeGame() && State().AreAllFull();
    if (isCalled) {
        co_await Seconds{LookSeconds};
        Answer<> told;
        CallOutView::Of(*this)->Tell(GetLocalizedString("AllReelsFull"), told);
        co_await told;
    }
    NoteProgress();
    if (!isCalled) co_await Seconds{beforeCollectionSeconds};
    EnlargeValues();
    co_await Seconds{EnlargeSeconds};
    Routine filling = FillBuckets(cells);
    co_await filling;
    Routine emptying = EmptyBuckets(collectionBuckets.Where([](const auto& bucket) { return bucket->Amount() > 0; }));
    co_await emptying;
    isCollecting = false;
    done();
}

// Lets the values in these cells fall into the buckets below their reels, one after the other. Each plays a higher note, and later each
// bucket that is emptied does so, too.
Routine BucketMachineView::FillBuckets(List<Cell> cells) {
    int toEmpty = 0;
    for (int col = 0; col < Buckets; ++col) toEmpty += cells.Any([=](Cell cell) { return cell.col == col; });
    scale.Begin(cells.Count() + toEmpty);
    for (int i = 0; i < cells.Count(); ++i) {
        const Cell cell = cells[i];
        Launch(TakeValue(cell)->SymbolImage()->OwnerSceneObject(), BucketAt(cell.col));
        co_await Seconds{pauseSeconds};
        Land();
        AddToBucket(cell.col, State().WorthOf(cell));
        scale.PlayNext();
        co_await Seconds{pauseSeconds};
        const bool isLastOfReel = cells.At(i + 1, {-1, -1}).col != cell.col;
        if (!isLastOfReel || !IsInFreeGame() || State()[cell.col].MysteryReward < 1) continue;
        Routine reward = CollectReward(cell.col);
        co_await reward;
    }
}

Routine BucketMachineView::EmptyBuckets(BucketList filled) {
    for (const auto& bucket : filled) bucket->Tip();
    co_await Seconds{BeforeBucketSeconds};
    for (const auto& bucket : filled) {
        NoteProgress();
        const std::int64_t coins = Pour(*bucket);
        Launch(bucket->OwnerSceneObject(), WinNumberText()->OwnerSceneObject());
        co_await Seconds{flightSeconds};
        Land();
        Routine receipt = ReceiveCoins(coins);
        co_await receipt;
    }
    co_await Seconds{afterCountSeconds};
}

std::int64_t BucketMachineView::Pour(ValueBucket& bucket) {
    const std::int64_t coins = bucket.Amount();
    bucket.Empty();
    PlaySound("BucketEmptySoundId");
    if (IsInFreeGame()) gathered->Show(gathered->Amount() - coins);
    return coins;
}

Routine BucketMachineView::ReceiveCoins(std::int64_t coins) {
    scale.PlayNext();
    Burst(WinNumberText()->OwnerSceneObject(), coins);
    Routine count = ResultsRenderer()->BringPart(coins, countSeconds);
    co_await count;
}

void BucketMachineView::EnlargeValues() {
    for (int col = 0; col < Reels().Count(); ++col)
        if (ReelAt(col)->IsFull() || (enlargesAll && IsInFreeGame()))
            for (const auto& value : ReelAt(col)->Covers().Views()) Cast<CashSymbolView>(value)->ToggleEnlarged(true);
}

Ref<CashSymbolView> BucketMachineView::TakeValue(Cell cell) {
    NoteProgress();
    if (IsInStandardGame()) stickyBufferCounters[cell.col]->Show(0);
    collectionBuckets[cell.col]->Open();
    const auto value = ReelAt(cell.col)->HeldAt(cell.row);
    value->Empty();
    if (IsInFreeGame()) Tween::Fade(value->SymbolImage(), BucketReelView::PaleAlpha, pauseSeconds);
    return value;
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

// Shows a burst where coins arrive. It is the larger, the more the coins are worth in comparison with the bet.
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
