#include "game/machines/wilds/JazzCellar/JazzCellarFreeSpinMeterView.h"

#include "engine/animation/Animator.h"
#include "engine/core/text/Format.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane::JazzCellar {

COMPONENT(JazzCellarFreeSpinMeterView)

using Meters = Backend::JazzCellarStateEntry;

bool JazzCellarFreeSpinMeterView::IsValidComponent() {
    const List<int> counts = {fillMeterMasks.Count(), fillMeterControls.Count(), freeSpinCounterTexts.Count(), skeletonControllers.Count(),
                              dimmers.Count()};
    return counts.All([](int count) { return count == Meters::Levels; }) && Base::IsValidComponent();
}

void JazzCellarFreeSpinMeterView::InitializaMeter(const Meters& state) {
    shown = state;
    for (int meter = 0; meter < Meters::Levels; ++meter) {
        dimmers[meter]->SetActive(false);
        fillMeterMasks[meter]->SetActive(true);
        freeSpinCounterTexts[meter]->OwnerSceneObject().SetActive(true);
        Draw(meter);
    }
}

void JazzCellarFreeSpinMeterView::Increment() {
    bool isOneFull = false;
    for (int meter = 0; meter < Meters::Levels; ++meter) {
        const int spins = shown.Spins(meter);
        if (!shown.CountSpin(meter)) continue;
        Draw(meter);
        skeletonControllers[meter]->SetAnimation(0, "Increment");
        if (shown.Spins(meter) == spins) continue;
        freeSpinCounterTexts[meter]->OwnerSceneObject().Get<Animator>()->SetTriggerIfActive("Raise");
        isOneFull = true;
    }
    if (isOneFull) AudioUtils::PlayAudioClip("JazzCellarOneMore");
}

void JazzCellarFreeSpinMeterView::ShowOnly(int bonusLevel) {
    for (int meter = 0; meter < Meters::Levels; ++meter) {
        const bool isPlayed = meter + 1 == bonusLevel;
        dimmers[meter]->SetActive(!isPlayed);
        fillMeterMasks[meter]->SetActive(isPlayed);
        freeSpinCounterTexts[meter]->OwnerSceneObject().SetActive(false);
        if (isPlayed) fillMeterControls[meter]->Show(1);
    }
}

void JazzCellarFreeSpinMeterView::PlayWinAnimation(int bonusLevel) {
    if (bonusLevel >= 1 && bonusLevel <= Meters::Levels) skeletonControllers[bonusLevel - 1]->SetAnimation(0, "Win");
}

void JazzCellarFreeSpinMeterView::Draw(int meter) {
    fillMeterControls[meter]->Show(float(shown.Progress(meter)) / float(Meters::MeterSizes[meter]));
    freeSpinCounterTexts[meter]->SetText(ToText(shown.Spins(meter)));
}

}
