/*
 * Waits in short steps and compares with the corrected clock after each, so that a sleep of the
 * device or a new clock correction is noticed.
 */
#include "framework/core/time/CallAt.h"

#include "framework/core/time/ServerTime.h"

#include <algorithm>

namespace Com::Velquor::Pelmont {

namespace {

Routine Awaiting(const Object&, DateTime moment, Delegate<void()> action) {
    constexpr double SecondsBetweenLooks = 1;
    // For a moment 2.5 s away, it waits about 1, 1 and 0.5 s.
    do co_await Seconds{std::clamp((moment - ServerTime::UtcNow()).TotalSeconds(), 0.0, SecondsBetweenLooks)};
    while (ServerTime::UtcNow() <= moment); // not `<`: most TimeWindows start and end just after their times
    action();
}

}

Running CallAt(DateTime moment, Delegate<void()> action) {
    const Object* owner = action.OwnerObject();
    return owner ? Start(Awaiting(*owner, moment, std::move(action))) : Running();
}

}
