#pragma once
#include "engine/core/Enlisted.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Pelmont {

// An end that a template can name as its `timerTarget`, as a static object of the feature that knows it. `end` is empty while there is
// none.
struct TimerTarget : Enlisted<TimerTarget> {
    TimerTarget(std::string name, DateTime (*end)()) : name(std::move(name)), end(end) {}

    std::string name;
    DateTime (*end)();
};

// Counts down to an end in the server's time, and shows one set of parts until then and another afterwards.
class BaseCountdownTimer : public BaseViewComponent {
public:
    // `onExpired` is called once, in the first frame after the end, and may start the timer again. A timer with a target of its own takes
    // the time that it is given only while that has none.
    void Populate(DateTime endTime, Delegate<void()> onExpired = {});
    // Starts again with the same action. A view may say its end in every frame.
    void UpdateTimer(DateTime newEndTime);
    void Stop();

    // The end itself is not yet expired.
    bool Expired() const;
    bool Active() const { return !Expired(); }
    bool HasTarget() const { return !timerTarget.empty(); }

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override { Stop(); }

    // At the start, in every frame while the timer runs, and in the one in which it runs out.
    virtual void UpdateTime(float seconds) = 0;
    // Never negative.
    TimeSpan Remaining() const;

private:
    void RefreshParts();
    void OnFrameUpdate(float seconds);

    DateTime endTime;
    Delegate<void()> expiredCallback;
    bool hasUpdateListener = false;

    List<Ref<SceneObject>> visibleWhenActive, visibleWhenExpired;
    std::string timerTarget;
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

// One label with the time in a `form`, alone or in the sentence that the label's own text is: "Only {0} left!". Afterwards it has a text
// for that.
class SimpleCountdownTimer : public BaseCountdownTimer {
public:
    // For what a template cannot know; before it is populated.
    void SetSentence(std::string text);
    void SetForm(TimeForm value) { form = value; }

protected:
    void UpdateTime(float) override;

private:
    std::string sentence;
    std::int64_t shownSeconds = -1;

    Ref<Label> timerText;
    TimeForm form = TimeForm::Letters;
    std::string expiredLocalizationKey = "SpecialOfferLastChanceOnly"; // empty: it stands at zero

    FIELDS(SimpleCountdownTimer, BaseCountdownTimer, timerText, form, expiredLocalizationKey)
};

// Only switches its parts and calls its action.
class BlankCountdownTimer : public BaseCountdownTimer {
protected:
    void UpdateTime(float) override {}

    FIELDS(BlankCountdownTimer, BaseCountdownTimer)
};

}
