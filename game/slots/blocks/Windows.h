#pragma once
#include "game/slots/blocks/Lights.h"
#include "game/slots/blocks/WindowRecords.h"

// A machine with extra windows has a record from WindowRecords.h, a logic WithWindows, a WindowsMachineView and the
// WindowsResultsRenderer; its screen starts from the template windowsMachine.
namespace Com::Velquor::Corvane {

// The reels that turn beside a machine's own. Windows count from 0, like a reply's entries.
class Windows {
public:
    static constexpr int Main = -1;

    void Add(ReelViews reels) { windows.Add({std::move(reels)}); }
    void Clear() { windows.Clear(); }
    int Count() const { return windows.Count(); }
    const ReelViews& operator[](int window) const { return windows[window].reels; }
    ReelViews AllReels() const;
    // The window that this reel is in, or Main if it is in none of these.
    int WindowOf(const IReelView& reel) const;

    void Spin(Delegate<bool(int window)> isEnabled);
    // In the current or the last spin.
    bool HasSpun(int window) const { return windows.HasIndex(window) && windows[window].hasSpun; }
    bool HasAnySpun() const {
        return windows.Any([](const Window& window) { return window.hasSpun; });
    }
    // A turning window whose result is missing is logged and rests at once, so that the spin can end.
    void SetResults(int window, const List<List<int>>& indices, const ReelStrips& strips, const List<int>& extraTimes,
                    const List<std::string>& stopSounds);
    // Notes that a reel of that window has stopped, and tells its next one.
    void CountStop(int window);
    int Turning(int window) const { return windows[window].turning; }
    // In each window that still turns, the reel that is to stop next hears of a stop.
    void TellNextReels() const;
    bool HaveAllStopped() const {
        return windows.All([](const Window& window) { return window.turning == 0; });
    }
    // The window's symbols for the debug log, a line for each row.
    std::string Listing(int window) const;

private:
    struct Window {
        ReelViews reels;
        bool hasSpun = false;
        int turning = 0;
    };
    List<Window> windows;
};

// A win of an extra window.
struct WindowPayResult : SlotPayResult {
    WindowPayResult(const SlotPayResult& result, int window) : SlotPayResult(result), window(window) {}
    static int WindowOf(const SlotPayResult& result);

    int window;
};

// A logic that pays the extra windows' wins together with the main window's: WithWindows<BaseGameLogicController>.
template <class Logic> class WithWindows : public Logic {
public:
    using Logic::Logic;

protected:
    SlotPayResults PrePayRewards(SlotPayResults payResults) override {
        const auto data = this->template Data<BaseWindowsSlotDataSTO>();
        const List<WindowResult> windows = data ? data->ExtraWindows() : List<WindowResult>();
        for (int window = 0; window < windows.Count(); ++window)
            for (const auto& result : this->PayResultsOf(windows[window].pays)) payResults.Add(Create<WindowPayResult>(*result, window));
        return Logic::PrePayRewards(std::move(payResults));
    }
};

// A machine with one extra window for each of its `additionalReelParents`. They spin, pause and stop with its own reels, and the last
// stop of all pays the spin. Where last reels alone decide on a jackpot, only those turn on, with one drum roll, while all else darkens.
// Without any window it behaves like its base.
class WindowsMachineView : public LitMachineView {
public:
    const Windows& ExtraWindows() const { return windows; }
    // These take Windows::Main too.
    const ReelViews& ReelsOf(int window) const { return window == Windows::Main ? Reels() : windows[window]; }
    bool HasWinIn(int window) const;
    // The windows of the current or the last spin, the main one first.
    List<int> SpunWindows() const;
    // Whether the window takes part in a spin. Asked at the start of each.
    virtual bool IsWindowEnabled(int /*window*/) const { return true; }
    // The cells that show the symbol in that extra window's result.
    List<Cell> CellsShowing(int window, std::string_view symbolId) const;

    void PreReelsSpinLoopStart() override;
    bool SetAnticipationSounds() override;
    void SetReelsSpinData() override;
    void RequestStopSpin() override;
    void OnReelStopped(Ref<IReelView> reelView) override;
    void PreOnAllReelsStopped() override;
    void PauseSpin() override;
    void ToggleAllSymbolsAnimations(bool isOn) override;
    // Reels that land in the same frame share one sound.
    void PlayReelStopSound(Ref<IReelView> reel, const std::string& overrideStopSoundId) override;

protected:
    void PopulateReels() override;
    // Here: like the main window, on its start strips. An override calls CreateReels with other rows, strips or another template.
    virtual ReelViews SetupAdditionalMachineReels(int window, Ref<SceneObject> parent);
    // The strips of the active configuration's reel set at that place.
    ReelStrips StripsOfSet(int place) const;
    bool HaveAllReelsStopped() const override { return Base::HaveAllReelsStopped() && windows.HaveAllStopped(); }
    // What the reply says of that window. Here: the record's entry.
    virtual WindowResult ResultOf(int window) const;
    // What the window's stop positions refer to. Here: the main window's strips.
    virtual const ReelStrips& StopStrips(int /*window*/) const { return ActiveController()->CurrentReelsSymbols(); }

    List<Ref<SceneObject>> additionalReelParents;

private:
    List<int> ExtraTimesOf(int window) const;
    // Whether only the last reels of the `decisive` windows still turn.
    bool IsLeftToDecisive() const;
    void FollowDecision();

    Windows windows;
    std::int64_t lastStopSoundFrame = -1;
    // The windows whose last reel alone decides on a jackpot in this spin.
    List<int> decisive;

    // A stop anywhere, not only in their own window, starts the anticipation of the extra windows' next reels.
    bool tellsAllWindowsOfStops = false;

    OPTIONAL(additionalReelParents)
    FIELDS(WindowsMachineView, LitMachineView, additionalReelParents, tellsAllWindowsOfStops)
};

// Shows each win, and draws each line, in the window that has it.
class WindowsResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    // The reels of all windows, but while one window's wins are being shown, that window's.
    List<Ref<BaseReelView>> CurrentReels() const override;
    SlotPayResults CurrentPayResult() const override;
    void HighlightAllWinningSymbols(bool playSounds) override;

protected:
    void DrawLine(const SlotPayResult& result) override;
    WindowsMachineView& Machine() const;

private:
    template <class Step> void InWindow(int window, Step step);

    std::optional<int> shownWindow;

    FIELDS(WindowsResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
