#include "game/slots/blocks/Windows.h"

#include "engine/core/Clock.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/slots/machine/Anticipation.h"

namespace Com::Velquor::Corvane {

COMPONENT(WindowsMachineView)
COMPONENT(WindowsResultsRenderer)

namespace {

constexpr float WindUpFadeSeconds = 0.2f;

}

ReelViews Windows::AllReels() const {
    ReelViews all;
    for (const Window& window : windows) all.AddRange(window.reels);
    return all;
}

int Windows::WindowOf(const BaseReelView& reel) const {
    return windows.FindIndex([&](const Window& window) { return window.reels.At(reel.ReelNumber()).Get() == &reel; });
}

void Windows::Spin(Delegate<bool(int window)> isEnabled) {
    for (int i = 0; i < windows.Count(); ++i) {
        Window& window = windows[i];
        window.hasSpun = isEnabled(i);
        window.turning = window.hasSpun ? window.reels.Count() : 0;
        if (!window.hasSpun) continue;
        for (const auto& reel : window.reels) reel->Spin();
    }
}

void Windows::SetResults(int window, const List<List<int>>& indices, const ReelStrips& strips, const List<int>& extraTimes,
                         const List<std::string>& stopSounds) {
    const ReelViews& reels = windows[window].reels;
    if (indices.Count() < reels.Count() || indices.Any([](const List<int>& rows) { return rows.IsEmpty(); })) {
        GameEngine::LogError("The reply has no result for the extra window {0}", window);
        for (const auto& reel : reels) reel->CancelSpin();
        windows[window].turning = 0;
        return;
    }
    for (int i = 0; i < reels.Count(); ++i) reels[i]->SetSpinResult(indices[i].First(), strips[i], extraTimes.At(i), stopSounds.At(i));
}

void Windows::CountStop(int window) {
    Window& stopping = windows[window];
    if (--stopping.turning > 0) stopping.reels[stopping.reels.Count() - stopping.turning]->OnPreviousReelStopped();
}

void Windows::TellNextReels() const {
    for (const Window& window : windows)
        if (window.turning > 0) window.reels[window.reels.Count() - window.turning]->OnPreviousReelStopped();
}

std::string Windows::Listing(int window) const {
    const ReelViews& reels = windows[window].reels;
    std::string text;
    for (int row = 0; row < reels.First()->NumberOfDisplayedSymbols(); ++row) {
        text += '\n';
        for (const auto& reel : reels)
            if (const auto view = reel->CurrentResultSymbols().At(row))
                text += Format("{0} [{1}] | ", view->SymbolId(), std::int64_t(reinterpret_cast<std::intptr_t>(view.Get())));
    }
    return text;
}

int WindowPayResult::WindowOf(const SlotPayResult& result) {
    const auto* extra = dynamic_cast<const WindowPayResult*>(&result);
    return extra ? extra->window : Windows::Main;
}

void WindowsMachineView::PopulateReels() {
    Base::PopulateReels();
    windows.Clear();
    for (const auto& parent : additionalReelParents) {
        parent->RemoveAllChildren();
        windows.Add(SetupAdditionalMachineReels(windows.Count(), parent));
    }
}

ReelViews WindowsMachineView::SetupAdditionalMachineReels(int, Ref<SceneObject> parent) {
    return CreateReels(*BaseGameLogicController(), parent);
}

ReelStrips WindowsMachineView::StripsOfSet(int place) const {
    return ActiveController()->GetPositionReelsSymbols(ActiveSlotsConfigVO()->ReelSetsVOs()[place]->Id);
}

bool WindowsMachineView::HasWinIn(int window) const {
    return CurrentPayResultsList().Any([&](const Ptr<SlotPayResult>& result) { return WindowPayResult::WindowOf(*result) == window; });
}

List<int> WindowsMachineView::SpunWindows() const {
    List<int> spun{Windows::Main};
    for (int window = 0; window < windows.Count(); ++window)
        if (windows.HasSpun(window)) spun.Add(window);
    return spun;
}

void WindowsMachineView::PreReelsSpinLoopStart() {
    Base::PreReelsSpinLoopStart();
    windows.Spin({this, &WindowsMachineView::IsWindowEnabled});
}

WindowResult WindowsMachineView::ResultOf(int window) const {
    const auto data = Data<BaseWindowsSlotDataSTO>();
    return data ? data->ExtraWindows().At(window) : WindowResult();
}

List<Cell> WindowsMachineView::CellsShowing(int window, std::string_view symbolId) const {
    const List<List<int>> indices = ResultOf(window).indices;
    const ReelStrips& strips = StopStrips(window);
    List<Cell> cells;
    for (int col = 0; col < std::min(indices.Count(), strips.Count()); ++col)
        for (int row = 0; row < indices[col].Count(); ++row)
            if (const auto symbol = strips[col].At(indices[col][row]); symbol && symbol->Id() == symbolId) cells.Add({col, row});
    return cells;
}

bool WindowsMachineView::SetAnticipationSounds() {
    const bool hasPlan = Base::SetAnticipationSounds();
    decisive.Clear();
    for (int window = Windows::Main; window < windows.Count(); ++window) {
        if (window != Windows::Main && !IsWindowEnabled(window)) continue;
        const Ref<BaseReelView> last = ReelsOf(window).Last();
        if (NearJackpotSymbol(*last).empty()) continue;
        decisive.Add(window);
        last->SetIsDramaticAnticipation(true);
    }
    return hasPlan || !decisive.IsEmpty();
}

List<int> WindowsMachineView::ExtraTimesOf(int window) const {
    if (decisive.IsEmpty()) return ExtendedReelSpinTimesArr();
    List<int> times = List<int>::Filled(NumberOfReels(), 0);
    if (decisive.Contains(window)) times.Last() = SuspenseMS(*this);
    return times;
}

void WindowsMachineView::SetReelsSpinData() {
    for (int window = 0; window < windows.Count(); ++window)
        if (windows.HasSpun(window))
            windows.SetResults(window, ResultOf(window).indices, StopStrips(window), ExtraTimesOf(window), OverrideReelStopSoundArr());
    Base::SetReelsSpinData();
    // ExtendedReelSpinTimesArr tells other code whether any reel turned longer than usual, so it is also set if only reels of an extra
    // window did.
    if (!decisive.IsEmpty() && ExtendedReelSpinTimesArr().IsEmpty()) extendedReelSpinTimesArr = ExtraTimesOf(decisive.First());
}

void WindowsMachineView::RequestStopSpin() {
    if (!IsResultReceived() || IsHeld()) return;
    for (const int window : SpunWindows()) ForceStop(ReelsOf(window));
}

void WindowsMachineView::OnReelStopped(Ref<BaseReelView> reelView) {
    if (!windows.HasAnySpun()) return Base::OnReelStopped(reelView);
    if (tellsAllWindowsOfStops) windows.TellNextReels();
    if (const int window = windows.WindowOf(*reelView); window != Windows::Main) {
        windows.CountStop(window);
    } else {
        if (decisive.IsEmpty()) AudioUtils::StopAudioClip(WindUpSoundId(), WindUpFadeSeconds);
        if (const Ref<BaseReelView> next = Reels().At(++numberOfStoppedReels)) next->OnPreviousReelStopped();
    }
    if (!decisive.IsEmpty()) FollowDecision();
    if (HaveAllReelsStopped()) ProcessStoppedReels();
}

bool WindowsMachineView::IsLeftToDecisive() const {
    return SpunWindows().All([&](int window) {
        const int turning = window == Windows::Main ? NumberOfReels() - numberOfStoppedReels : windows.Turning(window);
        return turning == int(decisive.Contains(window));
    });
}

void WindowsMachineView::FollowDecision() {
    const auto shade = [&](bool isOn) {
        for (const int window : SpunWindows())
            for (const auto& reel : ReelsOf(window))
                if (reel->IsStopped()) reel->ToggleReelDimmer(isOn);
    };
    if (HaveAllReelsStopped()) {
        AudioUtils::StopAudioClip(WindUpSoundId(), WindUpFadeSeconds);
        shade(false);
    } else if (!isForcedStop && IsLeftToDecisive()) {
        AudioUtils::PlayAudioClip(WindUpSoundId());
        shade(true);
    }
}

void WindowsMachineView::PreOnAllReelsStopped() {
    Base::PreOnAllReelsStopped();
    for (int window = 0; window < windows.Count(); ++window)
        if (windows.HasSpun(window)) GameEngine::DebugMsg(windows.Listing(window));
}

void WindowsMachineView::PauseSpin() {
    Base::PauseSpin();
    for (const auto& reel : windows.AllReels()) reel->SetIsPaused(true);
}

void WindowsMachineView::ToggleAllSymbolsAnimations(bool isOn) {
    for (const auto& reel : windows.AllReels()) reel->ToggleAllSymbolsAnimations(isOn);
    Base::ToggleAllSymbolsAnimations(isOn);
}

void WindowsMachineView::PlayReelStopSound(Ref<BaseReelView> reel, const std::string& overrideStopSoundId) {
    if (windows.Count() == 0) return Base::PlayReelStopSound(reel, overrideStopSoundId);
    const bool isMain = windows.WindowOf(*reel) == Windows::Main;
    if (!overrideStopSoundId.empty() ? isMain : std::exchange(lastStopSoundFrame, Clock::Frame()) != Clock::Frame())
        Base::PlayReelStopSound(reel, overrideStopSoundId);
}

WindowsMachineView& WindowsResultsRenderer::Machine() const { return *Cast<WindowsMachineView>(parentMachineView); }

List<Ref<BaseReelView>> WindowsResultsRenderer::CurrentReels() const {
    if (shownWindow) return Machine().ReelsOf(*shownWindow);
    ReelViews all = Machine().Reels();
    all.AddRange(Machine().ExtraWindows().AllReels());
    return all;
}

SlotPayResults WindowsResultsRenderer::CurrentPayResult() const {
    return Base::CurrentPayResult().Where(
        [&](const Ptr<SlotPayResult>& result) { return !shownWindow || WindowPayResult::WindowOf(*result) == *shownWindow; });
}

void WindowsResultsRenderer::HighlightAllWinningSymbols(bool playSounds) {
    for (const int window : Machine().SpunWindows()) InWindow(window, [&] { Base::HighlightAllWinningSymbols(playSounds); });
}

void WindowsResultsRenderer::DrawLine(const SlotPayResult& result) {
    const int window = WindowPayResult::WindowOf(result);
    if (!Machine().SpunWindows().Contains(window)) return;
    if (lineRenderer && Machine().ExtraWindows().Count() > 0)
        lineRenderer->OwnerSceneObject().SetParent(Machine().ReelsOf(window).First()->Transform()->Parent()->Parent(), false);
    InWindow(window, [&] { Base::DrawLine(result); });
}

template <class Step> void WindowsResultsRenderer::InWindow(int window, Step step) {
    shownWindow = window;
    try {
        step();
    } catch (...) {
        shownWindow.reset();
        throw;
    }
    shownWindow.reset();
}

}
