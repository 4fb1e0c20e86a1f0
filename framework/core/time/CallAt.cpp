#include "framework/core/time/CallAt.h"

#include "framework/core/time/ServerTime.h"

#include <algorithm>

namespace Com::Velquor::Pelmont {

namespace {

Routine Awaiting(const Object&, DateTime moment, Delegate<void()> action) {
    constexpr double SecondsBetweenLooks = 1;
    do co_await Seconds{std::clamp((moment - ServerTime::UtcNow()).TotalSeconds(), 0.0, SecondsBetweenLooks)};
    while (ServerTime::UtcNow() <= moment); // `<=`, as most TimeWindows haven't started or ended yet at exactly that moment
    action();
}

}

Running CallAt(DateTime moment, Delegate<void()> action) {
    const Object* owner = action.OwnerObject();
    return owner ? Start(Awaiting(*owner, moment, std::move(action))) : Running();
}

}
