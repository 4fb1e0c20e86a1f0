#include "game/slots/results/SimpleTickerView.h"

#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

COMPONENT(SimpleTickerView)

void SimpleTickerView::OnComponentReady() {
    if (current != target) GameEngine::AddOnUpdateListener({this, &SimpleTickerView::OnFrameUpdate});
}

void SimpleTickerView::Populate(std::int64_t amount, float multiplier, std::int64_t buffer) {
    counter.Bind(progressiveValueText, useShortText ? CountForm::Short : CountForm::Separators);
    // In double precision: a float would show a prize above 16 million with the wrong last digits.
    target = Saturate::RoundToLong(double(amount) * multiplier);
    current = std::max<std::int64_t>(0, target - buffer);
    counter.Set(current);
    OnComponentReady();
}

void SimpleTickerView::OnFrameUpdate() {
    current = std::min(target, Saturate::Add(current, CoinsPerFrame));
    counter.Set(current);
}

}
