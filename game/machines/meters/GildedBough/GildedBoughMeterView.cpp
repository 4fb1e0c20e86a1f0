/*
 * Shows the collected apples with a skeleton animation, and the dragons with an animator. The
 * states come from the record's totals, so the meter keeps no count of its own, only the last
 * skeleton state. Skeleton changes go through `Play`, which keeps that memory right.
 */
#include "game/machines/meters/GildedBough/GildedBoughMeterView.h"

#include "engine/animation/Animator.h"
#include "engine/core/text/Format.h"
#include "engine/core/values/NonZero.h"

namespace Com::Velquor::Corvane::GildedBough {

COMPONENT(GildedBoughAccumulationMeterView)

namespace {

constexpr int Dragons = 3;
constexpr float FlightWait = 0.3f, SecondsApart = 0.3f, FlightSeconds = 0.9f;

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

void GildedBoughAccumulationMeterView::Fetch(const SymbolViews& fallen, const GildedBoughSlotDataSTO& data) {
    // The record already includes this spin's apples, so they are subtracted to find the first
    // free place. With three to a level, a total of 5 and 2 fallen, `before` is 0 and places 0 and
    // 1 are filled.
    const int before = (data.AccumulatedScatters - fallen.Count()) % NonZero(applesOfLevel);
    for (int i = 0; i < fallen.Count() && apples.HasIndex(before + i); ++i) {
        const Ref<SceneObject> apple = apples[before + i];
        const SceneObject& from = fallen[i]->SymbolImage()->OwnerSceneObject();
        // Read before the apple is moved to the reels, since this is where it must fly back to.
        const Vec2 place = apple->LocalPosition();
        apple->SetActive(true);
        apple->SetWorldPosition(from.WorldPosition());
        // Makes the apple as tall as the symbol it starts from. A symbol 200 high at scale 1, with
        // a parent scale of 2 and an apple 50 high, gives 200 / (2 * 50) = 2.
        apple->SetScale(from.WorldScale() * from.Height() / (apple->Parent()->WorldScale().x * apple->Height()));
        const Delegate<void()> land{this, [apple] { Tween::Punch(apple, 0.35f, 0.3f); }};
        const float wait = FlightWait + float(i) * SecondsApart;
        Tween::Move(apple, place, FlightSeconds).Delay(wait).Ease(Ease::InOutCubic);
        // Has the same delay and duration as the move, so `land` runs when the apple arrives.
        Tween::Scale(apple, 1, FlightSeconds).Delay(wait).Ease(Ease::InCubic).OnComplete(land);
    }
}

void GildedBoughAccumulationMeterView::UpdateMeter(const GildedBoughSlotDataSTO& data) {
    const int apples = data.AccumulatedScatters % NonZero(applesOfLevel);
    const std::string state = apples == 0 ? "Clear" : ToText(apples) + "Alive";
    // Playing the same state again would restart its animation.
    if (state != lastAnimationState) Play(state);
}

void GildedBoughAccumulationMeterView::UpdateDragonsIdleState(const GildedBoughSlotDataSTO& data) {
    const bool isThirdLeft = data.WildReels == 2 && data.AccumulatedScatters < Dragons * applesOfLevel;
    dragonsAnimator->SetTrigger(isThirdLeft ? "3DragonsIdle" : data.WildReels == 1 ? "2DragonsIdle" : "Idle");
}

void GildedBoughAccumulationMeterView::FillMeter(const GildedBoughSlotDataSTO& data) {
    Play("3Alive");
    // The numbers are one higher than in `UpdateDragonsIdleState`: 3 wild reels select "3Dragons"
    // here, while 2 select "3DragonsIdle" there.
    const bool isThird = data.WildReels == 3 && data.AccumulatedScatters < Dragons * applesOfLevel;
    dragonsAnimator->SetTrigger(isThird ? "3Dragons" : data.WildReels == 2 ? "2Dragons" : "0Dragons");
}

void GildedBoughAccumulationMeterView::Play(const std::string& state) {
    bonusAccumulatorSkeleton->Play(state);
    lastAnimationState = state;
}

}
