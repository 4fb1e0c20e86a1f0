#include "framework/ui/timers/CountdownTimers.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Pelmont {

COMPONENT(SplitCountdownTimer)
COMPONENT(SimpleCountdownTimer)
COMPONENT(BlankCountdownTimer)

void BaseCountdownTimer::OnComponentReady() {
    if (autoPopulate) Populate({});
}

void BaseCountdownTimer::Stop() {
    if (std::exchange(hasUpdateListener, false)) GameEngine::RemoveOnUpdateListener({this, &BaseCountdownTimer::OnFrameUpdate});
}

void BaseCountdownTimer::Populate(DateTime givenEnd, Delegate<void()> onExpired) {
    expiredCallback = std::move(onExpired);
    if (timerTarget <= TimerTarget::Populated) endTime = givenEnd;
    for (const TimerTargetEnd* known : TimerTargetEnd::All())
        if (known->target == timerTarget && !known->end().IsNone()) endTime = known->end();
    if (endTime.IsNone()) endTime = givenEnd;

    RefreshParts();
    UpdateTime(0);
    if (!std::exchange(hasUpdateListener, true)) GameEngine::AddOnUpdateListener({this, &BaseCountdownTimer::OnFrameUpdate});
}

void BaseCountdownTimer::UpdateTimer(DateTime newEndTime) {
    if (hasUpdateListener && newEndTime == endTime) return;
    endTime = {};
    Populate(newEndTime, expiredCallback);
}

bool BaseCountdownTimer::Expired() const { return ServerTime::UtcNow() > endTime; }
TimeSpan BaseCountdownTimer::Remaining() const { return std::max(endTime - ServerTime::UtcNow(), TimeSpan()); }

void BaseCountdownTimer::RefreshParts() {
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenActive, Active());
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenExpired, Expired());
}

void BaseCountdownTimer::OnFrameUpdate(float seconds) {
    if (Expired()) {
        RefreshParts();
        Stop();
        expiredCallback();
    }
    UpdateTime(seconds);
}

void SplitCountdownTimer::UpdateTime(float) {
    const auto show = [](const Ref<Label>& label, int number) {
        if (label) label->SetText(ToText(number, "00"));
    };
    const TimeSpan left = Remaining();
    show(daysText, left.Days());
    show(hoursText, left.Hours());
    show(minutesText, left.Minutes());
    show(secondsText, left.Seconds());
}

void SimpleCountdownTimer::SetSentence(std::string text) {
    sentence = std::move(text);
    shownSeconds = -1;
}

void SimpleCountdownTimer::UpdateTime(float) {
    if (sentence.empty()) sentence = timerText->Text().find("{0}") == std::string::npos ? "{0}" : timerText->Text();
    const std::int64_t seconds = Expired() ? -1 : Remaining().WholeMilliseconds() / 1000;
    if (std::exchange(shownSeconds, seconds) == seconds && seconds >= 0) return;
    if (seconds < 0 && !expiredLocalizationKey.empty()) return timerText->SetText(GetLocalizedString(expiredLocalizationKey));
    const TimeForm shortForm = useLetters ? TimeForm::Letters : TimeForm::Clock;
    timerText->SetText(Format(sentence, FormatTime(Remaining(), form.value_or(useShortFormat ? shortForm : TimeForm::Rough))));
}

}
