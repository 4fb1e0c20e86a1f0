#include "game/slots/machine/Haste.h"

#include "engine/core/Clock.h"
#include "engine/platform/Input.h"
#include "game/slots/machine/HangWatch.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr double First = 3, Growth = 1.08, Most = 8;

bool IsHasty() { return Clock::TimeScale() > 1; }

}

void Haste::NoteStep(Ref<HangWatch> watch) {
    if (IsHasty()) Clock::SetTimeScale(std::min(Clock::TimeScale() * Growth, Most));
    if (!waiting) waiting = Start(WaitForTap(std::move(watch)));
}

void Haste::End() {
    waiting.Stop();
    if (IsHasty()) Clock::SetTimeScale(1);
}

Routine Haste::WaitForTap(Ref<HangWatch> watch) {
    for (;; co_await NextFrame{}) {
        if (!IsHasty() && !Input::WasPointerPressed()) continue;
        if (watch->HasSomethingToPress()) Clock::SetTimeScale(1);
        else if (!IsHasty()) Clock::SetTimeScale(First);
    }
}

}
