#pragma once
#include "engine/animation/Ease.h"
#include "engine/core/Color.h"
#include "engine/core/Delegate.h"
#include "engine/core/Geometry.h"

namespace Com::Velquor {

class AudioSource;
class Component;
class Curve;
class Image;
class Material;
class SceneObject;
struct TweenState;

enum class LoopType { Restart, Yoyo, Incremental };
enum class Turn { Numeric, Shortest };

// A value on its way to an end value: Tween::MoveY(tile, 100, 0.3).Ease(Ease::OutBack).OnComplete({this, &View::Done}).
// This is a handle, safe to keep and to use after the tween is over. A tween starts by itself, reads its start value at its first step,
// runs on while its target is hidden and ends silently with it. To await one, give OnComplete an Answer.
class Tween {
public:
    static constexpr int Endless = -1;

    // Moves the object to a local position, in canvas units.
    static Tween Move(Ref<SceneObject> object, Vec2 to, float seconds);
    static Tween MoveX(Ref<SceneObject> object, float to, float seconds);
    static Tween MoveY(Ref<SceneObject> object, float to, float seconds);
    static Tween MoveAnchored(Ref<SceneObject> object, Vec2 to, float seconds);
    static Tween MoveAnchoredX(Ref<SceneObject> object, float to, float seconds);
    static Tween MoveAnchoredY(Ref<SceneObject> object, float to, float seconds);
    // These move an object to a world position, in world units. `Path` takes it along a smooth curve through all the points.
    static Tween MoveWorld(Ref<SceneObject> object, Vec2 to, float seconds);
    static Tween MoveWorldX(Ref<SceneObject> object, float to, float seconds);
    static Tween MoveWorldY(Ref<SceneObject> object, float to, float seconds);
    static Tween Path(Ref<SceneObject> object, const List<Vec2>& worldPoints, float seconds);

    static Tween Scale(Ref<SceneObject> object, float to, float seconds);
    static Tween Scale(Ref<SceneObject> object, Vec2 to, float seconds);
    // Makes the object larger by `amount` for a moment. After that it shrinks and grows by turns, `swings` times in all and less each time,
    // and ends at the scale that it had before.
    static Tween Punch(Ref<SceneObject> object, float amount, float seconds, int swings = 0);
    // Turns the object to the angle `degrees`. `Turn::Shortest` goes the shorter way round. `Turn::Numeric` can make full turns: it takes
    // the present angle as a number from 0 to 360, and goes through all numbers from there to `degrees`, such as 720.
    static Tween Rotate(Ref<SceneObject> object, float degrees, float seconds, Turn turn = Turn::Numeric);
    static Tween Size(Ref<SceneObject> object, Vec2 sizeDelta, float seconds);
    static Tween AnchorMin(Ref<SceneObject> object, Vec2 to, float seconds);
    static Tween AnchorMax(Ref<SceneObject> object, Vec2 to, float seconds);
    static Tween Pivot(Ref<SceneObject> object, Vec2 to, float seconds);

    // `target` must be a graphic, a canvas group or a skeleton.
    static Tween Fade(Ref<Component> target, float alpha, float seconds);
    // `target` must be a graphic or a skeleton.
    static Tween Tint(Ref<Component> target, Color to, float seconds);
    static Tween Fill(Ref<Image> image, float amount, float seconds);
    static Tween MaterialFloat(const Ptr<Material>& material, std::string_view name, float to, float seconds);
    static Tween Volume(Ref<AudioSource> source, float to, float seconds);
    static Tween Pitch(Ref<AudioSource> source, float to, float seconds);

    // Tweens any other value: `set` is called with it at each step, and the tween ends with the owner of `set`. `Count` is exact for all
    // 64-bit numbers.
    static Tween Value(float from, float to, float seconds, Delegate<void(float)> set);
    static Tween Count(std::int64_t from, std::int64_t to, float seconds, Delegate<void(std::int64_t)> set);

    static void KillAll();
    // Ends the tweens that move this object or component.
    static void KillAllOf(const Object& target, bool complete = false);
    static int ActiveCount();

    // Options, to be set before the first step. The default ease is OutQuad.
    Tween Ease(Velquor::Ease ease) const;
    Tween Ease(const Curve& curve) const;
    Tween Delay(float seconds) const;
    Tween Loops(int passes, LoopType type = LoopType::Restart) const;
    Tween Snap() const;
    Tween OnUpdate(Delegate<void()> call) const;
    // Calls `call` when the tween has ended, in place of the callback that was set before. An empty delegate removes that.
    Tween OnComplete(Delegate<void()> call) const;

    // Stops the tween where it is. With `complete` it jumps to its end and calls `OnComplete`, but not the callbacks still due in a
    // sequence.
    void Kill(bool complete = false) const;
    void Complete(bool withCallbacks = false) const;
    // Returns to the start values, and waits there for Play.
    void Rewind() const;
    void Play() const;

    // Whether the tween was neither completed nor killed yet.
    bool IsActive() const;
    bool IsPlaying() const;
    bool IsComplete() const;
    // The length of one pass, without the delay.
    float Duration() const;
    explicit operator bool() const { return IsActive(); }
    bool operator==(const Tween&) const = default;

protected:
    friend struct TweenState;
    Ptr<TweenState> state;
};

// Tweens, pauses and callbacks on one time line: Sequence::New().Append(rise).AppendInterval(0.5).AppendCallback({this, &View::Done}). It
// starts by itself, so it must be filled in the frame that made it. Entries with equal times keep their order.
class Sequence : public Tween {
public:
    static Sequence New();
    // A sequence that belongs to `owner`. If that is destroyed, the sequence ends and calls nothing.
    static Sequence New(const Object* owner);

    Sequence Append(const Tween& tween) const;
    Sequence AppendInterval(float seconds) const;
    Sequence AppendCallback(Delegate<void()> call) const;
    // Starts `tween` at the same time as the tween that was appended last.
    Sequence Join(const Tween& tween) const;
    Sequence Insert(float time, const Tween& tween) const;
    Sequence InsertCallback(float time, Delegate<void()> call) const;
    // Moves all that the sequence has so far to a later time.
    Sequence PrependInterval(float seconds) const;
};

}
