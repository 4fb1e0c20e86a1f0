#include "game/machines/meters/GildedBough/GildedBoughMeterView.h"

#include "engine/animation/Animator.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Corvane::GildedBough {

COMPONENT(GildedBoughAccumulationMeterView)

namespace {

constexpr int Dragons = 3;

}

void GildedBoughAccumulationMeterView::StartFreeGame() {
    mainContainer->SetActive(true);
    Play("Idle");
    dragonsAnimator->SetTrigger("2DragonsIdle");
}

void GildedBoughAccumulationMeterView::OnBackToBaseGame() {
    Play("Clear");
    mainContainer->SetActive(false);
}

void GildedBoughAccumulationMeterView::UpdateMeter(const GildedBoughSlotDataSTO& data) {
    const int apples = data.AccumulatedScatters % applesOfLevel;
    const std::string state = apples == 0 ? "Clear" : ToText(apples) + "Alive";
    if (state != lastAnimationState) Play(state);
}

void GildedBoughAccumulationMeterView::UpdateDragonsIdleState(const GildedBoughSlotDataSTO& data) {
    const bool isThirdLeft = data.WildReels == 2 && data.AccumulatedScatters < Dragons * applesOfLevel;
    dragonsAnimator->SetTrigger(isThirdLeft ? "3DragonsIdle" : data.WildReels == 1 ? "2DragonsIdle" : "Idle");
}

void GildedBoughAccumulationMeterView::FillMeter(const GildedBoughSlotDataSTO& data) {
    Play("3Alive");
    const bool isThird = data.WildReels == 3 && data.AccumulatedScatters < Dragons * applesOfLevel;
    dragonsAnimator->SetTrigger(isThird ? "3Dragons" : data.WildReels == 2 ? "2Dragons" : "0Dragons");
}

void GildedBoughAccumulationMeterView::Play(const std::string& state) {
    bonusAccumulatorSkeleton->Play(state);
    lastAnimationState = state;
}

}
