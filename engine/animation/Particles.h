#pragma once
#include "engine/animation/Moving.h"
#include "engine/core/Geometry.h"
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

class JsonValue;
class Sprite;

// A number drawn anew for each particle; in a template one number or [least, most].
struct Spread {
    float least = 0, most = 0;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;
};

// Sparks, coins and confetti that leave the object's rectangle (docs/content.md). Hiding the object clears them.
class Particles : public Graphic, public Moving {
public:
    Particles();
    ~Particles() override;

    // Starts to make particles, first as many at once as the template's `burst` says. Particles that are in the air already fly on.
    void Play();
    // Makes no more particles. Those in the air fly on.
    void Stop() { isPlaying = false; }
    void StopAndClear();
    void Emit(int count);
    // While emission is off, only `Emit` makes particles, and `Play` doesn't.
    void SetEmission(bool isOn) { isEmissionOn = isOn; }
    bool IsEmissionOn() const { return isEmissionOn; }
    // Whether it makes particles, or some of those that it has made are still visible.
    bool IsPlaying() const { return isPlaying || !live.IsEmpty(); }
    int ParticleCount() const { return live.Count(); }
    const List<Ptr<Sprite>>& Sprites() const { return sprites; }
    void SetSprites(List<Ptr<Sprite>> value);
    // Moves this object along with `target` for as long as that exists. An empty `target` ends this.
    void Follow(Ref<SceneObject> target);

    void Draw(DrawList& list) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Particle {
        Vec2 at, velocity;
        float age, life, diameter, degrees, spin, flip, flipPhase;
        int sprite, color;
    };

    float Pick(Spread spread);
    bool Advance(double seconds) override;
    std::string Activity() const override;

    List<Particle> live;
    Ref<SceneObject> followed;
    std::uint32_t seed;
    float playTime = 0, owed = 0;
    bool isPlaying = false, isEmissionOn = true, hasEmitted = false;

    List<Ptr<Sprite>> sprites;
    List<Color> colors;
    int burst = 0, limit = 300;
    float rate = 0, duration = 0, gravity = 0, drag = 0, grow = 1, fadeIn = 0, fadeOut = 0.3f;
    Spread life{1, 1}, speed{200, 200}, angle{0, 360}, diameter{40, 40}, spin, flip;
    bool trails = false, playOnEnable = true, removeWhenDone = false;

    FIELDS(Particles, Graphic, sprites, colors, burst, limit, rate, duration, gravity, drag, grow, fadeIn, fadeOut, life, speed, angle,
           diameter, spin, flip, trails, playOnEnable, removeWhenDone)
};

}
