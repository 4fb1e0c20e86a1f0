#pragma once
#include "game/slots/blocks/Lights.h"
#include "game/slots/blocks/WindowRecords.h"

// Extra windows are further sets of reels that spin beside a machine's own. Such a machine uses a record from WindowRecords.h, a logic
// WithWindows, a WindowsMachineView, the WindowsResultsRenderer and the template windowsMachine.
namespace Com::Velquor::Corvane {

// All sets of reels that a machine has beside its main one. They are numbered from 0, in the order in which the reply lists their results.
class Windows {
public:
    static constexpr int Main = -1;

    void Add(ReelViews reels) { windows.Add({std::move(reels)}); }
    void Clear() { windows.Clear(); }
    int Count() const { return windows.Count(); }
    const ReelViews& operator[](int window) const { return windows[window].reels; }
    ReelViews AllReels() const;
    // The extra window that this reel is in, or Main if it is in none.
    int WindowOf(const BaseReelView& reel) const;

    void Spin(Delegate<bool(int window)> isEnabled);
    // Whether the window takes part in the current spin, or did in the last one.
    bool HasSpun(int window) const { return windows.HasIndex(window) && windows[window].hasSpun; }
    bool HasAnySpun() const {
        return windows.Any([](const Window& window) { return window.hasSpun; });
    }
    // Tells the window's reels where to stop. If the window's result is missing, logs an error and stops them at once, so that the spin can
    // end.
    void SetResults(int window, const List<List<int>>& indices, const ReelStrips& strips, const List<int>& extraTimes,
                    const List<std::string>& stopSounds);
    // Call this when a reel of that window has stopped. The reel that stops next may then start its anticipation effect.
    void CountStop(int window);
    int Turning(int window) const { return windows[window].turning; }
    // Lets the reel that stops next in each window start its anticipation effect, if it has one.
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

// A win in one of the extra windows, the sets of reels beside the main one.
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

// A machine with one extra window for each of its `additionalReelParents`. All windows spin together, and the spin ends when the last reel
// of all has stopped. If only the last reel of some windows can still complete a jackpot, these reels stop later than all others.
class WindowsMachineView : public LitMachineView {
public:
    const Windows& ExtraWindows() const { return windows; }
    // For these two functions, `window` can also be the main one (`Windows::Main`).
    const ReelViews& ReelsOf(int window) const { return window == Windows::Main ? Reels() : windows[window]; }
    bool HasWinIn(int window) const;
    // The windows of the current or the last spin, the main one first.
    List<int> SpunWindows() const;
    // Whether the window takes part in the spin that starts now.
    virtual bool IsWindowEnabled(int /*window*/) const { return true; }
    // The cells of that extra window's result that show the symbol.
    List<Cell> CellsShowing(int window, std::string_view symbolId) const;

    void PreReelsSpinLoopStart() override;
    bool SetAnticipationSounds() override;
    void SetReelsSpinData() override;
    void RequestStopSpin() override;
    void OnReelStopped(Ref<BaseReelView> reelView) override;
    void PreOnAllReelsStopped() override;
    void PauseSpin() override;
    void ToggleAllSymbolsAnimations(bool isOn) override;
    // Reels that land in the same frame share one sound.
    void PlayReelStopSound(Ref<BaseReelView> reel, const std::string& overrideStopSoundId) override;

protected:
    void PopulateReels() override;
    // Makes the reels of an extra window, by default like the main window's. An override calls CreateReels with other rows, strips or
    // another template.
    virtual ReelViews SetupAdditionalMachineReels(int window, Ref<SceneObject> parent);
    // The strips of the reel set with that index in the active configuration.
    ReelStrips StripsOfSet(int place) const;
    bool HaveAllReelsStopped() const override { return Base::HaveAllReelsStopped() && windows.HaveAllStopped(); }
    // Where the reels of an extra window stop, and what it wins.
    virtual WindowResult ResultOf(int window) const;
    // The strips to which the positions in this window's result refer. By default these are the main window's strips.
    virtual const ReelStrips& StopStrips(int /*window*/) const { return ActiveController()->CurrentReelsSymbols(); }

    List<Ref<SceneObject>> additionalReelParents;

private:
    List<int> ExtraTimesOf(int window) const;
    // Whether all reels have stopped except those that can still complete a jackpot (see `decisive`).
    bool IsLeftToDecisive() const;
    void FollowDecision();

    Windows windows;
    std::int64_t lastStopSoundFrame = -1;
    // The windows in which the last reel can still complete a jackpot in this spin. These reels turn longer than all others.
    List<int> decisive;

    // If true, whenever a reel stops in any window, the next reel of every extra window may start its anticipation effect. If false, only
    // the next reel of the same window may.
    bool tellsAllWindowsOfStops = false;

    OPTIONAL(additionalReelParents)
    FIELDS(WindowsMachineView, LitMachineView, additionalReelParents, tellsAllWindowsOfStops)
};

// Shows each win, and draws each line, in the window that has it.
class WindowsResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    // The reels of `shownWindow`, or those of all windows if that is empty.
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
