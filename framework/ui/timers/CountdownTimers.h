#pragma once
#include "engine/core/Enlisted.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Pelmont {

// Who sets the end of a countdown timer: with `Populated` the code that calls its `Populate`, and with each value after that a feature, by
// its `TimerTargetEnd`.
ENUM(TimerTarget, None, Populated, VIPLevelExpire, CardCollectionExpire, HolidayEventExpire)

// Tells all timers with this `TimerTarget` when they end. The feature defines a static object of this class. `end` returns an empty date
// while the end isn't known.
struct TimerTargetEnd : Enlisted<TimerTargetEnd> {
    TimerTargetEnd(TimerTarget target, DateTime (*end)()) : target(target), end(end) {}

    TimerTarget target;
    DateTime (*end)();
};

// Counts down to an end in the server's time, and shows one set of parts until then and another afterwards.
class BaseCountdownTimer : public BaseViewComponent {
public:
    // Counts down to `endTime`, and calls `onExpired` once, in the first frame after it. If a feature sets the end of all timers with this
    // `TimerTarget`, that end counts instead of `endTime`.
    void Populate(DateTime endTime, Delegate<void()> onExpired = {});
    // Changes the end and keeps `onExpired`. A view may call it in every frame.
    void UpdateTimer(DateTime newEndTime);
    void Stop();

    // Whether the end has passed. False at exactly the end.
    bool Expired() const;
    bool Active() const { return !Expired(); }
    Pelmont::TimerTarget TimerTarget() const { return timerTarget; }

protected:
    void OnComponentReady() override;

    // Shows the remaining time. Called at the start, then in every frame until and including the one in which the timer runs out.
    virtual void UpdateTime(float seconds) = 0;
    // The time that is left; never negative.
    TimeSpan Remaining() const;

private:
    void RefreshParts();
    void OnFrameUpdate(float seconds);

    DateTime endTime;
    Delegate<void()> expiredCallback;
    bool hasUpdateListener = false;

    List<Ref<SceneObject>> visibleWhenActive, visibleWhenExpired;
    Pelmont::TimerTarget timerTarget = Pelmont::TimerTarget::Populated;
    bool autoPopulate = false;

    OPTIONAL(visibleWhenActive, visibleWhenExpired)
    FIELDS(BaseCountdownTimer, BaseViewComponent, visibleWhenActive, visibleWhenExpired, timerTarget, autoPopulate)
};

// Days, hours, minutes and seconds, each in a label of its own.
class SplitCountdownTimer : public BaseCountdownTimer {
protected:
    void UpdateTime(float) override;

private:
    Ref<Label> daysText, hoursText, minutesText, secondsText;

    OPTIONAL(daysText, hoursText, minutesText, secondsText)
    FIELDS(SplitCountdownTimer, BaseCountdownTimer, daysText, hoursText, minutesText, secondsText)
};

// Shows the time in one label, alone or inside the label's own text, such as "Only {0} left!". After the end it shows another text.
class SimpleCountdownTimer : public BaseCountdownTimer {
public:
    // Sets the text around the time, with {0} for the time, in place of the template's text. Call it before `Populate`.
    void SetSentence(std::string text);
    void SetUseLetters(bool value) { useLetters = value; }

protected:
    void UpdateTime(float) override;

private:
    std::string sentence;
    std::int64_t shownSeconds = -1;

    Ref<Label> timerText;
    // How the time is written: "01d 02h 03m 04s", or without `useLetters` "01:02:03:04". Without `useShortFormat` it is only told roughly,
    // such as "1 day", and `useLetters` has no effect.
    bool useShortFormat = true, useLetters = true;
    std::optional<TimeForm> form; // if set, used instead of these two flags
    // The key of the text that is shown after the end. If it is empty, the label stays at zero.
    std::string expiredLocalizationKey = "SpecialOfferLastChanceOnly";

    FIELDS(SimpleCountdownTimer, BaseCountdownTimer, timerText, useShortFormat, useLetters, form, expiredLocalizationKey)
};

// A countdown that shows no time. At its end it only hides the objects in `visibleWhenActive`, shows those in `visibleWhenExpired`, and
// calls `onExpired`.
class BlankCountdownTimer : public BaseCountdownTimer {
protected:
    void UpdateTime(float) override {}

    FIELDS(BlankCountdownTimer, BaseCountdownTimer)
};

}
