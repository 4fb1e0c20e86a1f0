#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// Where a timer takes its end from. While that source is missing, it takes the time that it is given.
ENUM(TimerTarget, None, Populated, VIPLevelExpire, CardCollectionExpire, HolidayEventExpire)

// Counts down to an end in the server's time, and shows one set of parts until then and another afterwards.
class BaseCountdownTimer : public BaseViewComponent {
public:
    // `onExpired` is called once, in the first frame after the end, and may start the timer again.
    void Populate(DateTime endTime, Delegate<void()> onExpired = {});
    // Starts again with the same action.
    void UpdateTimer(DateTime newEndTime);

    // The end itself is not yet expired.
    bool Expired() const;
    bool Active() const { return !Expired(); }
    Corvane::TimerTarget TimerTarget() const { return timerTarget; }

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

    // In every frame while the timer runs, and in the one in which it runs out.
    virtual void UpdateTime(float seconds) = 0;
    // Never negative.
    TimeSpan Remaining() const;

private:
    DateTime EndOfTarget() const;
    void RefreshParts();
    void OnFrameUpdate(float seconds);

    DateTime endTime;
    Delegate<void()> expiredCallback;
    bool hasUpdateListener = false;

    List<Ref<SceneObject>> visibleWhenActive, visibleWhenExpired;
    Corvane::TimerTarget timerTarget = Corvane::TimerTarget::Populated;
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

// One label: "2 Days", or in the short format "02:05:03:09"; afterwards a text of its own.
class SimpleCountdownTimer : public BaseCountdownTimer {
protected:
    void UpdateTime(float) override;

private:
    std::int64_t shownSeconds = -1;

    Ref<Label> timerText;
    bool useShortFormat = false, useLetters = false;
    std::string expiredLocalizationKey;

    FIELDS(SimpleCountdownTimer, BaseCountdownTimer, timerText, useShortFormat, useLetters, expiredLocalizationKey)
};

// Only switches its parts and calls its action.
class BlankCountdownTimer : public BaseCountdownTimer {
protected:
    void UpdateTime(float) override {}

    FIELDS(BlankCountdownTimer, BaseCountdownTimer)
};

}
