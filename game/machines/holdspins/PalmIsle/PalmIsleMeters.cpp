#include "game/machines/holdspins/PalmIsle/PalmIsleMeters.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane::PalmIsle {

COMPONENT(PalmIsleCashSpinsMeterView)
COMPONENT(PalmIsleOrbMeterView)

namespace {

const auto& AllMeters() { return PalmIsleCashSpinsStateEntry::Meters(); }

}

void PalmIsleCashSpinsMeterView::ShowState(const PalmIsleCashSpinsStateEntry& state) {
    shown = state;
    for (int i = 0; i < spinsMeters.Count(); ++i) {
        spinsMeters[i]->Show(shown.*AllMeters()[i].progress);
        spinsTexts[i]->SetText(ToText(shown.*AllMeters()[i].count));
    }
}

void PalmIsleCashSpinsMeterView::IncrementCashSpinsInfo() {
    const PalmIsleCashSpinsStateEntry before = shown;
    shown.CountSpin();
    for (int i = 0; i < spinsMeters.Count(); ++i) {
        const auto& [level, spinsToFill, count, progress] = AllMeters()[i];
        if (shown.*count == before.*count) {
            spinsMeters[i]->Raise(shown.*progress);
            continue;
        }
        spinsMeters[i]->Lap(shown.*progress);
        spinsTexts[i]->SetText(ToText(shown.*count));
        Tween::Punch(&spinsTexts[i]->OwnerSceneObject(), 0.6f, 0.8f, 1);
    }
}

void PalmIsleOrbMeterView::Populate(std::int64_t value, int level) {
    if (value < 1) total.Clear();
    else total.Set(value);
    if (!meterContainer) return;
    meterContainer->SetActive(level > 0);
    levelText->SetText(Format("×{0}", level));
    for (int i = 0; i < levelColors.Count(); ++i)
        if (AllMeters()[i].level == level) spinsMeterImage->SetColor(levelColors[i]);
}

void PalmIsleOrbMeterView::RaiseTo(std::int64_t value, float seconds, Delegate<void()> done) {
    total.CountTo(value, seconds, std::move(done));
    orbAnimator->SetTrigger("Attention");
}

void PalmIsleOrbMeterView::AddValue(std::int64_t added, Delegate<void()> done) {
    RaiseTo(Saturate::Add(Value(), added), 0.5f, std::move(done));
}

void PalmIsleOrbMeterView::MultiplyValue(int factor, Delegate<void()> done) {
    Tween::Punch(&levelText->OwnerSceneObject(), 0.6f, 0.8f, 1);
    RaiseTo(Saturate::Multiply(Value(), factor), 1, std::move(done));
}

void PalmIsleOrbMeterView::ResetValue(Delegate<void()> done) {
    total.CountTo(0, 0.2f, {this, [this, done] {
                                total.Clear();
                                done();
                            }});
}

}
