// How a reel spins, lands and bounces.
#include "engine/core/Clock.h"
#include "engine/core/values/Random.h"
#include "engine/ui/graphics/Painter.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/haptics/HapticsManager.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelAnticipationView.h"
#include "game/slots/reels/BaseReelView.h"

#include <cmath>

namespace Com::Velquor::Corvane {

namespace {

int FramesIn(int milliseconds) { return int(std::int64_t(milliseconds) * Clock::FramesPerSecond / 1000); }
float SecondsIn(int milliseconds) { return float(milliseconds) / 1000; }
float HeightOf(const BaseReelSymbolComponent& view) { return view.OwnerSceneObject().AnchoredPosition().y; }

}

void BaseReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int, std::string_view) {
    if (isSpinning) return;
    Painter::StayAwake();
    isPaused = isStopped = wasResultLate = false;
    isSpinning = isMoving = true;
    ToggleAllSymbolsAnimations(false);
    Random& random = Random::Shared();
    if (!reelSymbolsSet.IsEmpty()) {
        currentSymbolsSet = reelSymbolsSet;
        nextSymbolIndex = random.Index(currentSymbolsSet.Count());
    }

    const SlotReelVO& row = *ReelVO();
    const SlotsConfigVO& config = *ActiveController()->SlotsConfigVO();
    const ReelsSpinModeEnum mode = config.ReelsSpinModeEnum();
    isAutonomous = mode == ReelsSpinModeEnum::Autonomous;
    int speed = 0, milliseconds = 0;
    if (isAutonomous) {
        speed = int(row.StartingSpeedPercent * symbolHeight);
        milliseconds = row.AccelerationTimeMS + row.ConstantSpinTimeMS + row.BounceDownTimeMS + row.BounceUpTimeMS;
    } else if (mode != ReelsSpinModeEnum::None) {
        speed = random.Range(row.ReelMinSpinSpeed, row.ReelMaxSpinSpeed);
        milliseconds = mode == ReelsSpinModeEnum::Sequential ? config.ReelsStopIntervalMS * ReelNumber()
                                                             : random.Range(row.MinReelSpinTimeMS, row.MaxReelSpinTimeMS);
    }

    faceIndex = spinResult = result < 0 ? -1 : OnStrip(result);
    resultSymbolComp = nullptr;
    spinSpeed.y = float(speed);
    if (isAutonomous) Accelerate(SecondsIn(row.AccelerationTimeMS));
    framesSinceSpinStart = fedSinceAimed = 0;
    totalSpinFrames = FramesIn(milliseconds);
    GameEngine::RemoveOnUpdateListener({this, &BaseReelView::OnFrame});
    GameEngine::AddOnUpdateListener({this, &BaseReelView::OnFrame});
}

void BaseReelView::Accelerate(float seconds) {
    acceleration.Kill();
    acceleration = Tween::Value(spinSpeed.y, ReelVO()->ConstantSpeedPercent * symbolHeight, seconds, {this, &BaseReelView::AccelerateSpeed})
                       .Ease(Ease::InQuad);
}

void BaseReelView::TakeOver(const BaseReelView& other) {
    Spin();
    framesSinceSpinStart = other.framesSinceSpinStart;
    spinSpeed = other.spinSpeed;
    const float elapsed = float(framesSinceSpinStart) / float(Clock::FramesPerSecond);
    if (isAutonomous) Accelerate(std::max(0.0f, SecondsIn(ReelVO()->AccelerationTimeMS) - elapsed));

    // If this reel is higher than `other`, its additional rows show the neighbouring symbols on the strip.
    currentSymbolsSet = other.currentSymbolsSet;
    const SymbolViews& known = other.currentDisplayedSymbolsList;
    const Vec2 top = other.maskedSymbolsContainer->LocalToWorld({0, HeightOf(*known.First())});
    float y = maskedSymbolsContainer->WorldToLocal(top).y;
    int place = int((y - lowerBound + float(ReelVO()->SymbolDisappearBuffer)) / symbolHeight);
    y -= symbolHeight * float(place);
    nextSymbolIndex = known.Last()->Index() + place + 1 - known.Count();
    SymbolViews& views = currentDisplayedSymbolsList;
    for (int i = views.Count() - 1; i >= 0; --i, --place, y += symbolHeight) {
        const int index = OnStrip(known.HasIndex(place) ? known[place]->Index() : nextSymbolIndex);
        views[i] = TakeStripView(index, y, views[i]);
        nextSymbolIndex = index - 1;
    }
    ResortSymbolDepths();
    ShowSpeed(spinSpeed.y / symbolHeight);
}

void BaseReelView::SetSpinResult(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    if (!reelSymbolsSet.IsEmpty()) currentSymbolsSet = reelSymbolsSet;
    faceIndex = spinResult = OnStrip(result);
    AimFeed();
    totalSpinFrames += FramesIn(extendTimeByMS);
    overrideStopSoundId = stopSoundId;

    // If the result comes late, the reel turns for some frames more. It also does so if the reel on its left does, as it would otherwise
    // stop before that one.
    const auto left = IsInMainWindow() ? ownerMachineView->Reels().At(ReelNumber() - 1) : nullptr;
    const bool wouldOvertake = left && left->isMoving && left->wasResultLate && left->RemainingSpinFrames() >= RemainingSpinFrames();
    wasResultLate = RemainingSpinFrames() <= SpinStopFrameBuffer || wouldOvertake;
    if (wasResultLate) LeaveFrames(ReelNumber() * ForceStopBufferMultiplier + SanityFrameBuffer);
}

void BaseReelView::ForceStop(int symbolBuffer, bool cancelSoundOverride) {
    if (!isMoving) return;
    LeaveFrames(std::min(RemainingSpinFrames(), symbolBuffer * ForceStopBufferMultiplier + SanityFrameBuffer));
    isDramaticAnticipation = false;
    if (cancelSoundOverride) overrideStopSoundId.clear();
}

void BaseReelView::LeaveFrames(int frames) { framesSinceSpinStart = std::max(0, totalSpinFrames - frames); }

int BaseReelView::SanitizeNextSymbolIndexOnResult(int result) const {
    return OnStrip(result + 2 * numberOfDisplayedSymbols + BufferSize());
}

void BaseReelView::AimFeed() {
    nextSymbolIndex = SanitizeNextSymbolIndexOnResult(spinResult);
    fedSinceAimed = 0;
}

void BaseReelView::SetIsPaused(bool value) {
    if (isSpinning) isPaused = value;
    if (IsPaused()) ShowSpeed(0);
}

// Called in each frame until the reel has bounced, although it stops turning earlier. If the reel removed this listener as it lands, the
// next reel's listener would be left out in that frame.
void BaseReelView::OnFrame() {
    if (isMoving && !isPaused) UpdateSpin();
}

void BaseReelView::UpdateSpin() {
    ++framesSinceSpinStart;
    if (spinResult >= 0 && RemainingSpinFrames() == SpinStopFrameBuffer) AimFeed();
    const auto candidate = OneSpinFrame();
    if (RemainingSpinFrames() > 0 || spinResult < 0) return;
    resultSymbolComp = candidate;
    if (candidate && std::abs(HeightOf(*candidate) - upperBound) < spinSpeed.y) Land();
}

Ref<BaseReelSymbolComponent> BaseReelView::OneSpinFrame() {
    SymbolViews& views = currentDisplayedSymbolsList;
    for (int i = 0; i < views.Count(); ++i) ToggleSymbolMask(views[i], true);
    for (const auto& view : views) view->OwnerSceneObject().SetAnchoredPosition(view->OwnerSceneObject().AnchoredPosition() - spinSpeed);
    for (int i = views.Count(); i > 0 && HeightOf(*views.Last()) < lowerBound - float(ReelVO()->SymbolDisappearBuffer); --i) FeedTop();

    // On a short strip, two symbols in view can match the position at which the reel must stop. Then the one nearest to the top row is
    // taken.
    Ref<BaseReelSymbolComponent> candidate;
    const auto distance = [&](const BaseReelSymbolComponent& view) { return std::abs(HeightOf(view) - upperBound); };
    ShowSpeed(std::abs(spinSpeed.y) / symbolHeight);
    for (const auto& view : views) {
        if (view->AlwaysOnTop()) view->OwnerSceneObject().SetAsLastSibling();
        if (IsMatchingSpinSymbol(*view) && (!candidate || distance(*view) <= distance(*candidate))) candidate = view;
    }
    return candidate;
}

void BaseReelView::FeedTop() {
    SymbolViews& views = currentDisplayedSymbolsList;
    const float y = HeightOf(*views.First()) + symbolHeight;
    const int index = OnStrip(nextSymbolIndex);
    const auto view = TakeStripView(index, y, views.TakeLast());
    view->OwnerSceneObject().SetAsFirstSibling();
    OnNextSymbolIsSet(view, index);
    views.Insert(0, view);
    nextSymbolIndex = OnStrip(index - 1);
    ++fedSinceAimed;
}

// Whether all rows show the spin's result if the reel stops with this view in its top row. Symbols that came onto the reel before the last
// call of `AimFeed` don't count, as they may not belong to the result.
bool BaseReelView::IsMatchingSpinSymbol(const BaseReelSymbolComponent& view) const {
    if (view.Index() != spinResult) return false;
    const int place = currentDisplayedSymbolsList.FindIndex([&](const auto& held) { return held.Get() == &view; });
    return place + numberOfDisplayedSymbols <= fedSinceAimed;
}

void BaseReelView::Land() {
    acceleration.Kill();
    isMoving = false;
    spinSpeed.y = HeightOf(*resultSymbolComp) - upperBound;
    OneSpinFrame();

    // The reel also has some symbols outside its window. Adds or removes symbols at the top until `RowsAbove()` of them are above the
    // window. The rest are below it.
    SymbolViews& views = currentDisplayedSymbolsList;
    for (int above = views.IndexOf(resultSymbolComp); above >= 0 && above < RowsAbove(); ++above) FeedTop();
    for (int above = views.IndexOf(resultSymbolComp); above > RowsAbove(); --above) {
        ReturnViewToThePool(views.TakeAt(0));
        const int index = OnStrip(views.Last()->Index() + 1);
        const auto view = TakeStripView(index, HeightOf(*views.Last()) - symbolHeight);
        OnNextSymbolIsSet(view, index);
        views.Add(view);
    }
    nextSymbolIndex = OnStrip(views.First()->Index() - 1);
    PlaceInRows(-RowsAbove());
    CollectResultSymbols();
    StartBounceSequence();
}

void BaseReelView::PlaceInRows(int firstRow, float offset) {
    int row = firstRow;
    for (const auto& view : currentDisplayedSymbolsList) view->OwnerSceneObject().SetAnchoredPosition({0, RowY(row++) - offset});
    ShowSpeed(0);
}

void BaseReelView::CollectResultSymbols() {
    currentResultSymbols.Clear();
    for (const auto& view : currentDisplayedSymbolsList)
        if (currentResultSymbols.Count() < numberOfDisplayedSymbols && IsCurrentResultSymbol(*view)) currentResultSymbols.Add(view);
    SetSymbolsResultIndex();
    ResortSymbolDepths();
}

bool BaseReelView::IsCurrentResultSymbol(const BaseReelSymbolComponent& view) const {
    return HeightOf(view) > lowerBound && HeightOf(view) <= upperBound;
}

void BaseReelView::SetSymbolsResultIndex() {
    for (int row = 0; row < currentResultSymbols.Count(); ++row) currentResultSymbols[row]->SetResultIndex(row);
}

void BaseReelView::StartBounceSequence() {
    ownerMachineView->PlayReelStopSound(this, overrideStopSoundId);
    if (!landingSoundSetting.empty()) AudioUtils::PlayAudioClip(ownerMachineView->OwnSetting(landingSoundSetting));
    if (ownerMachineView->IsBounceHapticsEnabled()) HapticsManager::Play(ShouldPlayAnticipationDrama() ? Haptic::Medium : Haptic::Light);
    for (int row = 0; row < currentResultSymbols.Count(); ++row)
        if (!covers.At(row)) currentResultSymbols[row]->PlayLanding();

    const SlotReelVO& row = *ReelVO();
    const float depth = symbolHeight * row.BouncePercent;
    const Delegate<void(float)> bounce{this, &BaseReelView::Bounce};
    isMoving = false;
    bounceFirstRow = int(std::lround((upperBound - HeightOf(*currentDisplayedSymbolsList.First())) / symbolHeight));
    reelSequence = Sequence::New(this)
                       .Append(Tween::Value(0, depth, SecondsIn(row.BounceDownTimeMS), bounce))
                       .AppendCallback({this, &BaseReelView::OnBounceDownComplete})
                       .Append(Tween::Value(depth, 0, SecondsIn(row.BounceUpTimeMS), bounce))
                       .AppendCallback({this, &BaseReelView::EndBounce});
}

void BaseReelView::Bounce(float offset) { PlaceInRows(bounceFirstRow, offset); }

void BaseReelView::OnBounceDownComplete() {
    if (const auto top = currentResultSymbols.At(0); top && top->UnMaskOnStop()) ToggleSymbolMask(top, false);
}

void BaseReelView::EndBounce() {
    Bounce(0);
    GameEngine::RemoveOnUpdateListener({this, &BaseReelView::OnFrame});
    OnBounceSequenceDone();
}

void BaseReelView::OnBounceSequenceDone() {
    for (const auto& view : currentResultSymbols)
        if (view->UnMaskOnStop()) ToggleSymbolMask(view, false);
    ResortSymbolDepths();
    HideNeighbours();
    isSpinning = isMoving = isPaused = false;
    if (anticipationView) anticipationView->ToggleDrama(false);
    isStopped = true;
    isDramaticAnticipation = false;
    ownerMachineView->OnReelStopped(this);
}

void BaseReelView::StopMotion() {
    GameEngine::RemoveOnUpdateListener({this, &BaseReelView::OnFrame});
    acceleration.Kill();
    reelSequence.Kill();
    isSpinning = isMoving = isPaused = false;
}

void BaseReelView::CancelSpin() {
    if (!isSpinning) return;
    StopMotion();
    isDramaticAnticipation = false;
    for (const auto& view : currentDisplayedSymbolsList) Place(*view, maskedSymbolsContainer, 0);
    PlaceInRows(-RowsAbove());
    CollectResultSymbols();
    HideNeighbours();
}

}
