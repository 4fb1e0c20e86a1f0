#pragma once
#include "engine/animation/Curve.h"
#include "engine/animation/Tween.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Animator;
class Image;
class Label;
class Template;
}

namespace Com::Velquor::Pelmont {

// One slice of a wheel. In the template, its pictures cover the whole disc. `Cut` reduces them to the slice, which points upwards.
class WheelWedge : public BaseViewComponent {
public:
    enum class State { Plain, Won, Lost };

    // Makes the wedge this many degrees wide. Of each image with a radial fill, only that part is shown.
    void Cut(float degrees);
    void SetColor(Color color);
    void SetText(std::string_view text);
    virtual void SetState(State state);

protected:
    Ref<Image> sectionBG;
    Ref<Label> label;
    // The two lines at the edges of the wedge.
    List<Ref<SceneObject>> spokes;
    Ref<Animator> animator;

    OPTIONAL(label, spokes)
    FIELDS(WheelWedge, BaseViewComponent, sectionBG, label, spokes, animator)
};

// A prize wheel. It doesn't choose the prize: the caller names the wedge, and the wheel stops with that wedge under its pointer.
class Wheel : public BaseViewComponent {
public:
    struct Place {
        std::string id;
        float rotation = 0;
    };
    struct Pace {
        int turns = 0;
        float seconds = 0;
        // If set, used instead of the template's `wheelSpinEase`.
        Curve ease;
    };

    // Fills the wheel with one wedge for each of these places, in the given order. Then the wheel stands in its first position,
    // and no wedge is marked as won.
    void Lay(List<Place> value);
    // Makes a wedge for each of these rows of the configuration, which must have an `Id` and a `Rotation`.
    template <class Row> void Lay(const List<Ptr<Row>>& rows) {
        Lay(rows.Select([](const Ptr<Row>& row) { return Place{row->Id, float(row->Rotation)}; }));
    }
    const List<Ref<WheelWedge>>& Wedges() const { return wedges; }
    bool Has(std::string_view wedgeId) const {
        return places.Any([&](const Place& place) { return place.id == wedgeId; });
    }
    // The index of the wedge that is nearest to the pointer; -1 on an empty wheel.
    int UnderPointer() const;

    // Each of the next four functions ends the motion before it, whose `done` is then never called.

    // Turns the wheel round `pace.turns` times and on to the wedge, which it then marks as won. If the id is unknown, that is logged, and
    // `done` called at once.
    void Turn(std::string_view wedgeId, const Pace& pace, Delegate<void()> done);
    // Turns the wheel to exactly this angle, and marks no wedge. The turn always starts from an angle between 0 and 360. So the wheel makes
    // whole turns if you add multiples of 360 to `angle`, or subtract them to turn clockwise.
    void TurnTo(float angle, const Pace& pace, Delegate<void()> done);
    // Shows the wheel as it is after a turn to that wedge, for a game that is resumed.
    void Set(std::string_view wedgeId);
    // Turns evenly, silently and without end; counterclockwise for a positive speed.
    void Drift(float degreesPerSecond);
    void Stop() { motion.Kill(); }
    bool IsMoving() const { return motion.IsActive(); }
    // Removes the mark from the wedge that has won. The wheel doesn't move.
    void ResetWedgesState();

    float Angle() const { return wedgeParent->Rotation(); }
    float EndAngle(float rotation, int turns) const;

    // Raised when another wedge has come under the pointer. A quick wheel may skip some.
    Listeners<int> onWedgePassed;

protected:
    void OnComponentDestroyed() override { Stop(); }

private:
    float RestAngle(float rotation) const { return isRotationThePlace ? -rotation : rotation; }
    int IndexOf(std::string_view wedgeId) const;
    void FollowPointer(bool ticks);
    // Marks the wedge of that index as won; -1 marks none.
    void Mark(int won);
    void ShowLights(const char* trigger);

    List<Place> places;
    List<Ref<WheelWedge>> wedges;
    Tween motion;
    int lastUnderPointer = -1;

    Ref<SceneObject> wedgeParent;
    // The template of a wedge. Empty for a wheel whose wedges are part of its picture.
    Ptr<Template> wedgeTemplate;
    // The lights get the triggers "Idle", "Spin" and "Win", the pointer gets "Tick".
    Ref<Animator> lights, pointer;
    Curve wheelSpinEase;
    std::string tickSoundId;
    // What the `rotation` of a `Place` means. If true, it says where on the wheel the wedge lies. If false, it says how far the wheel must
    // be turned to stop at that wedge.
    bool isRotationThePlace = false;
    bool isClockwise = true;
    // Lets a template make its wheel turn more or less often than the caller says: this number is added to the caller's `turns`, and can be
    // negative.
    int extraTurns = 0;

    OPTIONAL(wedgeTemplate, lights, pointer)
    FIELDS(Wheel, BaseViewComponent, wedgeParent, wedgeTemplate, lights, pointer, wheelSpinEase, tickSoundId, isRotationThePlace,
           isClockwise, extraTurns)
};

}
