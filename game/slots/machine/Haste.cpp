#include "game/slots/machine/Haste.h"

#include "engine/core/Clock.h"
#include "engine/platform/Input.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/HangWatch.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr double First = 3, Growth = 1.08, Most = 8;
constexpr double SecondsToHint = 2.5;
// HasSomethingToPress takes as long as drawing a frame, so it is called only every few frames.
constexpr int FramesBetweenLooks = 5;

bool IsHasty() { return Clock::TimeScale() > 1; }

}

void Haste::NoteStep(Ref<HangWatch> watch, Ref<BottomBarView> bar, bool isAutoSpin, double secondsToRead) {
    if (isWanted && IsHasty()) Clock::SetTimeScale(std::min(Clock::TimeScale() * Growth, Most));
    if (waiting) return;
    isWanted &= isAutoSpin;
    RisingScale::EndPace();
    bottomBar = std::move(bar);
    waiting = Start(WaitForTap(std::move(watch), isAutoSpin, secondsToRead));
}

void Haste::End() {
    if (!waiting) return;
    waiting.Stop();
    if (IsHasty()) Clock::SetTimeScale(1);
    if (bottomBar) bottomBar->OfferHaste(false);
}

Routine Haste::WaitForTap(Ref<HangWatch> watch, bool isAutoSpin, double secondsToRead) {
    for (double watched = 0;; watched += Clock::DeltaTime(), co_await NextFrame{}) {
        if (watched < secondsToRead) continue;
        const bool isTapped = Input::WasPointerPressed();
        bool isPlayersTurn = false;
        if (isTapped || isWanted || (watched >= SecondsToHint && Clock::Frame() % FramesBetweenLooks == 0)) {
            isPlayersTurn = watch->HasSomethingToPress();
            if (isPlayersTurn) watched = secondsToRead;
            isWanted = isPlayersTurn ? isWanted && isAutoSpin : isWanted || isTapped;
            if (bottomBar) bottomBar->OfferHaste(!isPlayersTurn && !isWanted);
        }
        const bool isHurried = isWanted && !isPlayersTurn;
        if (Clock::TimeScale() > 0) Clock::SetTimeScale(isHurried ? std::max(Clock::TimeScale(), First) : RisingScale::Pace());
    }
}

}
