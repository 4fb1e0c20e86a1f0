#include "game/hud/stats/BalanceCounter.h"

#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane {

void BalanceCounter::CountTo(std::int64_t number, float seconds) {
    if (number == end && seconds > 0) return; // the counter is already counting to that number
    end = number;
    count.Kill();
    if (shown < end && seconds > 0) count = Tween::Count(shown, end, seconds, {this, &BalanceCounter::Show});
    else Show(end);
}

void BalanceCounter::Show(std::int64_t number) {
    shown = number;
    if (label) label->SetText(FormatCount(shown));
}

}
