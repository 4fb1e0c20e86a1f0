#include "game/machines/wilds/LagoonSands/LagoonSandsReels.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsSettings.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsSlotDataSTO.h"

namespace Com::Velquor::Corvane::LagoonSands {

COMPONENT(LagoonSandsReelSymbolView)
COMPONENT(LagoonSandsReelView)

namespace {
constexpr float AppearSeconds = 0.6f, IceDelaySeconds = 0.1f;
constexpr int IceHeight = 2;
}

void LagoonSandsReelSymbolView::Wait() {
    ToggleImage(false);
    ToggleBacking(false);
}

void LagoonSandsReelSymbolView::ToggleWildAppearAnimation(bool appears) {
    Base::ToggleAnimation(appears);
    ToggleImage(!appears);
    ToggleBacking(true);
    if (!appears) return;
    AudioUtils::PlayAudioClip(GameSettings().LagoonSandsWildBubbleSoundId());
    Play("WildAppear", false);
}

void LagoonSandsReelSymbolView::ToggleAnimation(bool animating) {
    const bool starts = animating && !IsAnimating();
    Base::ToggleAnimation(animating);
    if (starts) Play("WildLoop", true);
}

void LagoonSandsReelSymbolView::Play(const char* animation, bool loops) {
    Machine()->GetOffScreenAnimationSceneObject(SymbolId())->Get<SkeletonAnimationControllerComponent>()->Play(animation, {}, {}, loops);
}

void LagoonSandsReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    walk.Kill();
    ClearIceCubes();
    Covers().TurnAway();
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

void LagoonSandsReelView::OnBounceSequenceDone() {
    Covers().Stick(Rules::CellText::Read(ActiveController()->Data<LagoonSandsSlotDataSTO>()->TransformedWildMap),
                   GameSettings().LagoonSandsWildStickySymbolId());
    for (const auto& wild : Covers().Views()) Cast<LagoonSandsReelSymbolView>(wild)->Wait();
    Base::OnBounceSequenceDone();
}

float LagoonSandsReelView::RiseSeconds(int rows) const {
    return GameSettings().LagoonSandsIceTransitionMaxDuration() * std::clamp(float(rows) / float(NumberOfDisplayedSymbols()), 0.0f, 1.0f);
}

int LagoonSandsReelView::PlayWildTransformAnimation() {
    int rows = CurrentResultSymbols().Count();
    while (rows > 0 && CurrentResultSymbols()[rows - 1]->SymbolId() != GameSettings().LagoonSandsWildSymbolId()) --rows;
    if (rows == 0) return 0;

    const Sequence steps = Sequence::New(this);
    for (int row = rows - 1; row >= 0; --row)
        if (const auto wild = Cast<LagoonSandsReelSymbolView>(Covers().At(row)))
            steps.AppendCallback({this, [wild] { wild->ToggleWildAppearAnimation(true); }})
                .AppendInterval(AppearSeconds)
                .AppendCallback({this, [wild] { wild->ToggleWildAppearAnimation(false); }});
    walk = steps;
    if (rows > 1) FloatIceCubes(rows);
    return rows;
}

void LagoonSandsReelView::FloatIceCubes(int rows) {
    ClearIceCubes();
    iceCubesSymbolView = GetViewFromThePool(GameSettings().LagoonSandsIceCubesSymbolId(), -1, true);
    Place(*iceCubesSymbolView, iceCubesSymbolsContainer, RowY(rows - 1));
    iceCubesSymbolView->ToggleAnimation(true);
    floating =
        Sequence::New(this)
            .AppendInterval(IceDelaySeconds)
            .Append(
                Tween::MoveWorldY(iceCubesSymbolView->RectTransform(), float(rows + IceHeight), RiseSeconds(rows)).Ease(Ease::InOutSine))
            .AppendCallback({this, &LagoonSandsReelView::ClearIceCubes});
}

void LagoonSandsReelView::ClearIceCubes() {
    floating.Kill();
    if (const auto ice = std::exchange(iceCubesSymbolView, nullptr)) ReturnViewToThePool(ice);
}

}
