/*
 * Looks once a frame whether any hold is still alive, through references that don't keep the holds
 * alive themselves.
 */
#include "framework/core/time/Latch.h"

namespace Com::Velquor::Pelmont {

Latch::Hold Latch::Take() {
    const Hold hold = Create<Object>();
    holds.Add(hold);
    if (!waiting) waiting = Start(AwaitRelease());
    return hold;
}

bool Latch::IsHeld() const {
    return holds.Any([](const Ref<Object>& hold) { return bool(hold); });
}

Routine Latch::AwaitRelease() {
    while (IsHeld()) co_await EndOfFrame{};
    holds.Clear();
    // Must come before `onFree`, so that a `Take` in it starts a new wait.
    waiting = {};
    onFree();
}

}
