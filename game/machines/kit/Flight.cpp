#include "game/machines/kit/Flight.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/rendering/ParticleUtilityComponent.h"
#include "game/slots/blocks/Join.h"

#include <cmath>
#include <numbers>

namespace Com::Velquor::Corvane {

COMPONENT(Flight)

void Flight::Run(const List<Holder>& holders, Counter& to, std::int64_t total, Delegate<void()> done) {
    const Ref<Counter> counter = &to;
    const auto finish = Join(holders.Count() + 1, {this, [counter, total, done] {
                                                       if (counter->Shown() != total) counter->Set(total);
                                                       done();
                                                   }});
    const Sequence steps = Sequence::New(this);
    scale.Begin(holders.Count());
    for (const Holder& holder : holders) {
        if (animatesSymbols) steps.AppendCallback({this, [holder] { holder.symbol->ToggleAnimation(true); }});
        steps.AppendInterval(intervalSeconds);
        steps.AppendCallback({this, [=, this] { Fly(holder, counter, finish); }});
    }
    steps.AppendInterval(flightSeconds).AppendCallback(finish);
}

void Flight::Fly(const Holder& holder, Ref<Counter> to, Delegate<void()> arrived) {
    const SceneObject& figure = holder.symbol->SymbolImage()->OwnerSceneObject();
    const Vec2 from = figure.WorldPosition(), way = target->WorldPosition() - from;
    const float bulge = way.y > 0 ? -holder.arcHeight : holder.arcHeight;
    const Ref<SceneObject> follower = trail ? trail->Instantiate(&OwnerSceneObject()) : nullptr;
    const Ref<SceneObject> flying = effect->Instantiate(&OwnerSceneObject());
    flying->SetWorldPosition(from);
    if (follower) follower->Get<ParticleUtilityComponent>()->Attach(flying);
    AudioUtils::PlayAudioClip(sounds.takeOff);

    const auto move = [=](float t) { flying->SetWorldPosition(from + way * t + Vec2{0, std::sin(std::numbers::pi_v<float> * t) * bulge}); };
    const auto arrive = [=, this] {
        flying->Destroy();
        if (animatesSymbols) holder.symbol->ToggleAnimation(false);
        to->Set(to->Shown() + 1);
        AudioUtils::PlayAudioClip(sounds.arrival);
        scale.Next();
        onArrival();
        arrived();
    };
    Tween::Value(0, reach, flightSeconds, {this, move}).Ease(Ease::Linear).OnComplete({this, arrive});
}

}
