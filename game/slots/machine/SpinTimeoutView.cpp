#include "game/slots/machine/SpinTimeoutView.h"

#include "engine/core/Clock.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/settings/SettingsConfigController.h"

#include <cmath>

namespace Com::Velquor::Corvane {

COMPONENT(SpinTimeoutView)

void SpinTimeoutView::Display() {
    if (!countdown) countdown = Routines::Start(CountDown());
}

void SpinTimeoutView::Close() {
    countdown.Stop();
    Hide();
}

Routine SpinTimeoutView::CountDown() {
    const double patience = GameSettings().CompetitiveSpinTimeoutThreashold() / 1000.0;
    const double seconds = GameSettings().CompetitiveSpinTimeout();
    co_await Seconds{patience};
    Show();
    for (double passed = 0;; passed += Clock::DeltaTime()) {
        const float share = passed < seconds ? float(passed / seconds) : 1;
        fillImage->SetFillAmount(share);
        clockHand->SetRotation(-360 * share);
        secondsText->SetText(Format(GetLocalizedString("SpinTimeoutLabel"), int(std::ceil(std::max(seconds - passed, 0.0)))));
        if (share == 1) break;
        co_await NextFrame{};
    }
    GameEngine::DispatchEvent(SlotsViewEvent::OnSpinTimeout);
}

}
