#include "game/hud/timers/CountdownTimers.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/holiday/HolidayContract.h"

namespace Com::Velquor::Corvane {

COMPONENT(SplitCountdownTimer)
COMPONENT(SimpleCountdownTimer)
COMPONENT(BlankCountdownTimer)

void BaseCountdownTimer::OnComponentReady() {
    if (autoPopulate) Populate({});
}

void BaseCountdownTimer::OnComponentDestroyed() {
    if (std::exchange(hasUpdateListener, false)) GameEngine::RemoveOnUpdateListener({this, &BaseCountdownTimer::OnFrameUpdate});
}

void BaseCountdownTimer::Populate(DateTime givenEnd, Delegate<void()> onExpired) {
    expiredCallback = std::move(onExpired);
    if (timerTarget == TimerTarget::None || timerTarget == TimerTarget::Populated) endTime = givenEnd;
    else if (const DateTime end = EndOfTarget(); !end.IsNone()) endTime = end;
    if (endTime.IsNone()) endTime = givenEnd;

    RefreshParts();
    if (!std::exchange(hasUpdateListener, true)) GameEngine::AddOnUpdateListener({this, &BaseCountdownTimer::OnFrameUpdate});
}

void BaseCountdownTimer::UpdateTimer(DateTime newEndTime) {
    endTime = {};
    Populate(newEndTime, expiredCallback);
}

DateTime BaseCountdownTimer::EndOfTarget() const {
    if (const auto* collections = GameEngine::FindService<ICollections>();
        collections && timerTarget == TimerTarget::CardCollectionExpire) {
        const Ptr<CardCollectionSeasonTO> season = collections->GetCardCollectionSeasonTO(collections->FirstActiveSeasonId());
        return season ? season->EndDateTime() : DateTime();
    }
    if (const auto* holidays = GameEngine::FindService<IHoliday>(); holidays && timerTarget == TimerTarget::HolidayEventExpire)
        return holidays->ActiveEvent() ? holidays->ActiveEvent()->End : DateTime();
    if (timerTarget != TimerTarget::VIPLevelExpire || !GameEngine::HasStateController<PlayerStatsStateController>()) return {};
    const auto status = GameEngine::GetStateController<PlayerStatsStateController>()->VIPStatusTO();
    return status ? DateTime::FromUnixMilliseconds(status->EndTime) : DateTime();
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
        hasUpdateListener = false;
        GameEngine::RemoveOnUpdateListener({this, &BaseCountdownTimer::OnFrameUpdate});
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

void SimpleCountdownTimer::UpdateTime(float) {
    if (Expired()) {
        shownSeconds = -1;
        return timerText->SetText(
            GetLocalizedString(expiredLocalizationKey.empty() ? "SpecialOfferLastChanceOnly" : expiredLocalizationKey));
    }
    const TimeSpan left = Remaining();
    const std::int64_t seconds = left.WholeMilliseconds() / 1000;
    if (std::exchange(shownSeconds, seconds) == seconds) return;
    timerText->SetText(useShortFormat ? TimeSpanExtensions::ToFriendlyShortString(left, false, useLetters)
                                      : TimeSpanExtensions::ToFriendlyString(left));
}

}
