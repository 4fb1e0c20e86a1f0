/*
 * Makes particles, moves them frame by frame and draws them. Bursts and the steady rate both go
 * through `Emit`, which picks a particle's properties once. `Advance` then changes age, velocity
 * and place, and `Draw` derives size, turn and tint from the age. Positions are in the object's
 * space, or in canvas space if `trails` is set; `Emit` and `Draw` must agree on this.
 */
#include "engine/animation/Particles.h"
#include "engine/core/text/Format.h"
#include "engine/render/DrawList.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {

COMPONENT(Particles)

namespace {

constexpr float FullTurn = 2 * std::numbers::pi_v<float>;
constexpr float ThinnestFlip = 0.3f; // the least width of a flipping particle, so that a coin on its edge can still be seen

}

void Spread::ReadJson(const JsonValue& json) {
    if (json.IsArray() && json.Count() != 2) json.Fail("a range is [least, most]");
    least = (json.IsArray() ? json[0] : json).AsFloat();
    most = (json.IsArray() ? json[1] : json).AsFloat();
}

JsonValue Spread::ToJsonValue() const { return JsonValue::Array({least, most}); }

// Particles have random numbers of their own, so that an effect never changes the random numbers that the game gets.
Particles::Particles() {
    static std::uint32_t made = 0;
    // The factor is odd, so in wrapping 32-bit arithmetic different counts give different seeds.
    seed = ++made * 0x9E3779B9;
}

Particles::~Particles() = default;

float Particles::Pick(Spread spread) {
    // Steps the seed, then mixes its bits. The upper 24 bits become a fraction from 0 to just
    // below 1, which a float holds exactly.
    seed = seed * 747796405 + 2891336453;
    const std::uint32_t mixed = ((seed >> ((seed >> 28) + 4)) ^ seed) * 277803737;
    return Lerp(spread.least, spread.most, float((mixed ^ (mixed >> 22)) >> 8) * 0x1p-24f);
}

void Particles::OnEnable() {
    if (playOnEnable) Play();
    // Needed even without `Play`, as the object may have a target to follow. If there is nothing
    // to do, the first step ends it.
    KeepMoving();
}

void Particles::OnDisable() { StopAndClear(); }

void Particles::Play() {
    if (!IsActiveAndEnabled()) return;
    isPlaying = true;
    playTime = owed = 0;
    if (isEmissionOn) Emit(burst);
    KeepMoving();
}

void Particles::StopAndClear() {
    Stop();
    if (!live.IsEmpty()) SetDirty();
    live.Clear();
}

void Particles::SetSprites(List<Ptr<Sprite>> value) {
    sprites = std::move(value);
    SetDirty();
}

void Particles::Follow(Ref<SceneObject> target) {
    followed = std::move(target);
    if (followed) OwnerSceneObject().SetWorldPosition(followed->WorldPosition());
    KeepMoving();
}

void Particles::Emit(int count) {
    if (!IsActiveAndEnabled() || count <= 0) return;
    const SceneObject& object = OwnerSceneObject();
    const Rect area = object.LocalRect();
    // Estimates how many are alive at once, with half as much again to spare. A rate of 20, a
    // longest life of 2 and a burst of 10 give 41 * 1.5 + 10, so room for 71 if `limit` allows.
    const float steady = (rate * life.most + 1) * 1.5f + float(burst);
    live.Reserve(int(std::clamp(steady, 0.0f, float(std::max(limit, 0)))));
    for (; count > 0 && live.Count() < limit; --count) {
        const float heading = Pick(angle) * RadiansPerDegree;
        // `sprite` and `color` are large random numbers that `Draw` reduces to the length of its
        // lists, so these lists may change while the particle flies.
        Particle particle{.at = {Pick({area.min.x, area.max.x}), Pick({area.min.y, area.max.y})},
                          .velocity = Vec2{std::cos(heading), std::sin(heading)} * Pick(speed),
                          .life = Pick(life),
                          .diameter = Pick(diameter),
                          .spin = Pick(spin),
                          .flip = Pick(flip) * FullTurn,
                          .sprite = int(Pick({0, 1 << 16})),
                          .color = int(Pick({0, 1 << 16}))};
        if (particle.spin != 0) particle.degrees = Pick({0, 360});
        if (particle.flip != 0) particle.flipPhase = Pick({0, FullTurn});
        if (trails) {
            // In canvas space a particle stays on its own path when the object moves on. Its
            // diameter must take on the object's scale here, as the object no longer applies it.
            const Affine& toCanvas = object.LocalToCanvas();
            particle.at = toCanvas * particle.at;
            particle.velocity = toCanvas.Direction(particle.velocity);
            particle.diameter *= toCanvas.xAxis.Length();
        }
        live.Add(particle);
    }
    // Without this, `removeWhenDone` would destroy an object that has yet to emit its first
    // particle.
    hasEmitted = true;
    SetDirty();
    KeepMoving();
}

bool Particles::Advance(double frameSeconds) {
    if (!IsActiveAndEnabled()) return false;
    if (followed) OwnerSceneObject().SetWorldPosition(followed->WorldPosition());

    const auto seconds = float(frameSeconds);
    // The exponential makes drag independent of the frame rate: two steps of half the length slow
    // a particle as much as one whole step.
    const float kept = std::exp(-drag * seconds);
    if (!live.IsEmpty() && seconds > 0) SetDirty();
    for (Particle& particle : std::span(live.data(), live.size())) {
        particle.age += seconds;
        particle.velocity = particle.velocity * kept - Vec2{0, gravity * seconds};
        particle.at += particle.velocity * seconds;
    }
    // Comes before emission, so that the places of dead particles count as free under `limit`.
    live.RemoveAll([](const Particle& particle) { return particle.age >= particle.life; });

    if (isPlaying) {
        // Counts just the part of the frame that lies within `duration`. With a duration of 1,
        // 0.95 played and a step of 0.1, that is 0.05.
        const float emitting = duration > 0 ? std::min(seconds, duration - playTime) : seconds;
        playTime += seconds;
        // Carries fractions of a particle over to the next frame. A rate of 25 and steps of 0.1
        // owe 2.5: two are made now, and the half left over makes it three next time.
        if (isEmissionOn) owed = std::min(owed + rate * emitting, float(limit));
        Emit(int(owed));
        owed -= std::floor(owed);
        // With a rate of 0 there was just the burst, so playing ends at the first step.
        isPlaying = rate > 0 && (duration <= 0 || playTime < duration);
    }
    if (removeWhenDone && hasEmitted && !IsPlaying()) OwnerSceneObject().Destroy();
    // A followed target keeps the steps coming even when no particle is left.
    return IsPlaying() || followed;
}

std::string Particles::Activity() const {
    const bool willEnd = !isPlaying || duration > 0;
    return IsPlaying() && willEnd ? Format("{0} particles of {1}", live.Count(), OwnerSceneObject().Path()) : "";
}

void Particles::Draw(DrawList& list) {
    if (trails) list.UseWorldSpace();
    // The material's sprite takes precedence over `sprites`. With neither, the particle is drawn
    // without a sprite, as a square.
    Sprite* const ofMaterial = material ? material->GetSprite().Get() : nullptr;
    for (const Particle& particle : std::span(live.data(), live.size())) {
        Sprite* sprite = ofMaterial || sprites.IsEmpty() ? ofMaterial : sprites[particle.sprite % sprites.Count()].Get();
        const float lived = particle.life > 0 ? particle.age / particle.life : 1;

        Vec2 size = sprite ? sprite->Size() : Vec2{1, 1};
        // Scales the longer side to the diameter and keeps the proportions: a sprite of 200 by 100
        // with a diameter of 40 becomes 40 by 20 before growth. The 1 keeps an empty sprite from
        // causing a division by 0.
        size *= particle.diameter * Lerp(1.0f, grow, lived) / std::max({size.x, size.y, 1.0f});
        if (particle.flip != 0) size.x *= std::max(std::abs(std::cos(particle.flipPhase + particle.flip * particle.age)), ThinnestFlip);

        Color tint = colors.IsEmpty() ? Color::White() : colors[particle.color % colors.Count()];
        // Fades are fractions of the life. With `fadeOut` at 0.3, a particle that has lived 0.85
        // of its life has half its alpha. A fade of 0 fails the comparison, so nothing is divided
        // by 0.
        if (lived < fadeIn) tint.a *= lived / fadeIn;
        if (1 - lived < fadeOut) tint.a *= (1 - lived) / fadeOut;
        list.AddSprite(sprite, particle.at, size, particle.degrees + particle.spin * particle.age, tint);
    }
}

}
