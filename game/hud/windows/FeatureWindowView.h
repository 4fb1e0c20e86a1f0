#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/time/Latch.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// One tab of a window. It looks open or shut as its window says.
class WindowTab : public ToggleButton {
public:
    // "(3)" on its corner; nothing for 0.
    void SetCount(std::int64_t count);

private:
    Ref<SceneObject> countBadge;
    Ref<Label> countText;

    FIELDS(WindowTab, ToggleButton, countBadge, countText)
};

// The base of a feature's window, on the template `featureWindow`: title, close button, tabs, loader, countdown and help button.
// A template leaves out what its window has no use for.
class FeatureWindowView : public BaseWindowView {
public:
    static constexpr const char* DefaultLoaderReason = "default";

    // The spinner turns while any reason is held. One hiding ends a reason however often it was shown, and all end with the window.
    virtual void ToggleLoader(bool isShown, const std::string& reason = DefaultLoaderReason);
    void EndAllLoaderReasons();
    bool IsLoading() const { return !loaderReasons.IsEmpty(); }

    // Whether it has to be opened anew: its countdown has run out before the player's eyes, or his other device has gone on.
    virtual bool IsOutdated() const;

    // Shows the help button. The lobby does it for a window that has a first-use popup.
    void SetOnHelp(Delegate<void()> showHelp);

protected:
    void OnComponentReady() override;

    // Sets a title that the template cannot know.
    void SetTitle(std::string_view text);
    // Gives a tab its action. It looks open by the time that is called.
    void AddTab(const Ref<WindowTab>& tab, Delegate<void()> onChosen);
    // Makes this tab look open, and the others shut. It changes nothing else.
    void ShowAsOpen(const Ref<WindowTab>& tab);
    // At `end` the game also fetches what comes next.
    void ShowCountdown(DateTime end, Delegate<void()> onExpired = {});

private:
    Dictionary<std::string, Latch::Hold> loaderReasons;
    List<Ref<WindowTab>> tabs;
    DateTime shownEnd; // none when it had passed before

    Ref<Label> title;
    Ref<Button> helpButton;
    Ref<BaseCountdownTimer> countdown;
    std::string openSoundId = "openPopupSound";

    OPTIONAL(closeButton, title, helpButton, countdown)
    FIELDS(FeatureWindowView, BaseWindowView, title, helpButton, countdown, openSoundId)
};

}
