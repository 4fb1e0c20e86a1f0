#include "framework/ui/wheel/Wheel.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"

#include <cmath>

namespace Com::Velquor::Pelmont {

COMPONENT(WheelWedge)
COMPONENT(Wheel)

void WheelWedge::Cut(float degrees) {
    for (const Ref<Image>& image : OwnerSceneObject().GetAllInChildren<Image>(Search::IncludeInactive)) {
        if (image->GetFillMethod() != FillMethod::Radial) continue;
        image->SetFillAmount(degrees / 360);
        image->OwnerSceneObject().SetRotation(degrees / 2);
    }
    for (int side = 0; side < spokes.Count(); ++side) spokes[side]->SetRotation(side == 0 ? degrees / 2 : -degrees / 2);
}

void WheelWedge::SetColor(Color color) { sectionBG->SetColor(color); }
void WheelWedge::SetText(std::string_view text) { label->SetText(text); }

void WheelWedge::SetState(State state) {
    animator->SetBool("IsWinning", state == State::Won);
    animator->SetBool("IsUnselect", state == State::Lost);
}

void Wheel::Lay(List<Place> value) {
    Stop();
    places = std::move(value);
    for (const Ref<WheelWedge>& old : std::exchange(wedges, {})) old->Destroy();
    for (int i = 0; wedgeTemplate && i < places.Count(); ++i) {
        WheelWedge& wedge = *wedges.Add(wedgeTemplate->Instantiate<WheelWedge>(wedgeParent));
        wedge.OwnerSceneObject().SetRotation(-RestAngle(places[i].rotation));
        wedge.Cut(360.f / float(places.Count()));
    }
    wedgeParent->SetRotation(0);
    lastUnderPointer = UnderPointer();
    ResetWedgesState();
}

int Wheel::UnderPointer() const {
    const auto away = [&](int i) { return std::abs(std::remainder(Angle() - RestAngle(places[i].rotation), 360.f)); };
    int nearest = -1;
    for (int i = 0; i < places.Count(); ++i)
        if (nearest < 0 || away(i) < away(nearest)) nearest = i;
    return nearest;
}

int Wheel::IndexOf(std::string_view wedgeId) const {
    const int index = places.FindIndex([&](const Place& place) { return place.id == wedgeId; });
    if (index < 0) GameEngine::LogError("The wheel [{0}] has no wedge [{1}]", OwnerSceneObject().Path(), wedgeId);
    return index;
}

float Wheel::EndAngle(float rotation, int turns) const {
    return RestAngle(rotation) + (isClockwise ? -360.f : 360.f) * (float(turns) + float(extraTurns));
}

void Wheel::Turn(std::string_view wedgeId, const Pace& pace, Delegate<void()> done) {
    Stop();
    const int index = IndexOf(wedgeId);
    if (index < 0) return done();
    TurnTo(EndAngle(places[index].rotation, pace.turns), pace, {this, [this, index, done] {
                                                                    Mark(index);
                                                                    done();
                                                                }});
}

void Wheel::TurnTo(float angle, const Pace& pace, Delegate<void()> done) {
    Stop();
    for (const Ref<WheelWedge>& wedge : wedges) wedge->SetState(WheelWedge::State::Plain);
    ShowLights("Spin");
    motion = Tween::Rotate(wedgeParent, angle, pace.seconds).OnUpdate({this, [this] { FollowPointer(true); }}).OnComplete(std::move(done));
    if (const Curve& ease = pace.ease.IsEmpty() ? wheelSpinEase : pace.ease; !ease.IsEmpty()) motion.Ease(ease);
}

void Wheel::Set(std::string_view wedgeId) {
    Stop();
    const int index = IndexOf(wedgeId);
    if (index < 0) return;
    wedgeParent->SetRotation(RestAngle(places[index].rotation));
    FollowPointer(false);
    Mark(index);
}

void Wheel::Drift(float degreesPerSecond) {
    Stop();
    if (degreesPerSecond == 0) return;
    const auto show = [this](float angle) {
        wedgeParent->SetRotation(angle);
        FollowPointer(false);
    };
    const float from = std::fmod(Angle(), 360.f);
    motion = Tween::Value(from, from + std::copysign(360.f, degreesPerSecond), 360 / std::abs(degreesPerSecond), {this, show})
                 .Ease(Ease::Linear)
                 .Loops(Tween::Endless);
}

void Wheel::FollowPointer(bool ticks) {
    const int index = UnderPointer();
    if (index == std::exchange(lastUnderPointer, index)) return;
    if (pointer) pointer->SetTriggerIfActive("Tick");
    if (ticks) AudioUtils::PlayAudioClip(tickSoundId);
    onWedgePassed(index);
}

void Wheel::ResetWedgesState() { Mark(-1); }

void Wheel::Mark(int won) {
    using enum WheelWedge::State;
    for (int i = 0; i < wedges.Count(); ++i) wedges[i]->SetState(won < 0 ? Plain : i == won ? Won : Lost);
    ShowLights(won < 0 ? "Idle" : "Win");
}

// Sends the trigger to the wheel's lights. It replaces an earlier one that hasn't taken effect yet, so the lights go directly to the
// wheel's latest state.
void Wheel::ShowLights(const char* trigger) {
    if (!lights) return;
    lights->ResetAllTriggers();
    lights->SetTriggerIfActive(trigger);
}

}
