#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/time/Latch.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// One tab of a window. The window decides which one looks open.
class WindowTab : public ToggleButton {
public:
    // Shows the number on the tab's corner, as "(3)"; nothing for 0.
    void SetCount(std::int64_t count);

private:
    Ref<SceneObject> countBadge;
    Ref<Label> countText;

    FIELDS(WindowTab, ToggleButton, countBadge, countText)
};

// The base of features' windows, for the template `featureWindow`: title, close button, tabs, spinner, countdown and help button. A
// window's own template may leave out parts.
class FeatureWindowView : public BaseWindowView {
public:
    static constexpr const char* DefaultLoaderReason = "default";

    // Adds or removes a reason to show the spinner. It is shown while there is any reason, and at most until the window is destroyed. A
    // reason counts only once, however often it was added.
    virtual void ToggleLoader(bool isShown, const std::string& reason = DefaultLoaderReason);
    void EndAllLoaderReasons();
    bool IsLoading() const { return !loaderReasons.IsEmpty(); }

    // Whether the lobby must open the window anew, as its countdown has ended while it was open, or the player has gone on with the feature
    // on another device.
    virtual bool IsOutdated() const;

    // Shows the help button. The lobby calls this for windows with a popup that explains them.
    void SetOnHelp(Delegate<void()> showHelp);

protected:
    void OnComponentReady() override;

    // Replaces the title that the template has.
    void SetTitle(std::string_view text);
    // Sets what a tap on the tab does. The tab already looks open when `onChosen` is called.
    void AddTab(const Ref<WindowTab>& tab, Delegate<void()> onChosen);
    // Makes this tab look open and the others closed, without calling their `onChosen`.
    void ShowAsOpen(const Ref<WindowTab>& tab);
    // Shows the time that is left until `end`. Soon after `end`, the game fetches the player's data, so that the window can show what is
    // new.
    void ShowCountdown(DateTime end, Delegate<void()> onExpired = {});

private:
    Dictionary<std::string, Latch::Hold> loaderReasons;
    List<Ref<WindowTab>> tabs;
    DateTime shownEnd; // the end of the countdown; empty if that was in the past when ShowCountdown was called

    Ref<Label> title;
    Ref<Button> helpButton;
    Ref<BaseCountdownTimer> countdown;
    std::string openSoundId = "openPopupSound";

    OPTIONAL(closeButton, title, helpButton, countdown)
    FIELDS(FeatureWindowView, BaseWindowView, title, helpButton, countdown, openSoundId)
};

}
