#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A wedge of a `BandWheelView`. There are only a few, so each shows another row of the wheel's table whenever it comes in again at the top.
class BandWedgeView : public BaseViewComponent {
public:
    int Index() const { return index; }
    void SetIndex(int value) { index = value; }
    virtual void OnWin() = 0;

private:
    int index = 0;

    FIELDS(BandWedgeView, BaseViewComponent)
};

// A wheel seen on its edge: three wedges move down through a window. After some seconds, the won wedge enters and stops in the middle. The
// machine's settings name the sounds: "WheelAppearSoundId", and the same with Start, Loop, Stop, Win and Disappear in place of Appear.
class BandWheelView : public BaseViewComponent {
public:
    // The wedge in the middle. Once the wheel has stopped, this is the won one.
    Ref<BandWedgeView> CentreWedge() const { return wedgesList.At(1); }

protected:
    // Shows the wheel, turns it and hides it again. `leaves` is called as it begins to disappear, so that the machine can show again what
    // the wheel has covered.
    void Turn(int wonIndex, float seconds, Delegate<void()> done, Delegate<void()> leaves = {});
    virtual int WedgeCount() const = 0;
    virtual void ShowRow(const Ref<BandWedgeView>& wedge, int index) = 0;
    // Override it to show the prize when the wheel has stopped. The wheel stays in view until `done` is called.
    virtual void ShowPrize(Delegate<void()> done) { done(); }
    void GenerateWedges();

    Ref<Animator> wheelAnimator;

private:
    Routine Run(int wonIndex, float seconds, Delegate<void()> done, Delegate<void()> leaves);
    // Moves the wedges by one frame's step. Returns whether one has left at the bottom and entered at the top.
    bool Roll();
    float RestingHeight(int place) const { return pitch * float(1 - place); }
    void Put(const Ref<BandWedgeView>& wedge, int index);
    std::string SoundOf(std::string_view moment) const;

    List<Ref<BandWedgeView>> wedgesList; // from the top

    Ref<SceneObject> wedgesParent;
    Ptr<Template> wedgeTemplate;
    // `pitch` is the distance between two wedges. They enter at the height `top` and leave at `bottom`. The wheel stops when the won wedge
    // is less than `reach` from the middle.
    float pitch = 0, top = 0, bottom = 0, reach = 0;
    // How far the wedges move in each frame. As a long frame moves them no further, the wheel turns more slowly on a slow device.
    float speed = 0;

    FIELDS(BandWheelView, BaseViewComponent, wheelAnimator, wedgesParent, wedgeTemplate, pitch, top, bottom, reach, speed)
};

}
