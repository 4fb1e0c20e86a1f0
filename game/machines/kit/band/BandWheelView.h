#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// One place on a band, which shows row after row of the wheel's table.
class BandWedgeView : public BaseViewComponent {
public:
    int Index() const { return index; }
    void SetIndex(int value) { index = value; }
    virtual void OnWin() = 0;

private:
    int index = 0;

    FIELDS(BandWedgeView, BaseViewComponent)
};

// A wheel seen on edge: three wedges pass a window downwards. When its time is up, the next one that comes in is the won one, and stops in
// the middle. Its sounds are the machine's settings "Wheel" + Appear, Start, Loop, Stop, Win and Disappear + "SoundId".
class BandWheelView : public BaseViewComponent {
public:
    // The won wedge, from the moment that the band settles.
    Ref<BandWedgeView> CentreWedge() const { return wedgesList.At(1); }

protected:
    // Comes up, turns and leaves again. `leaves` is called as it begins to leave, when what it has covered may come back.
    void Turn(int wonIndex, float seconds, Delegate<void()> done, Delegate<void()> leaves = {});
    virtual int WedgeCount() const = 0;
    virtual void ShowRow(const Ref<BandWedgeView>& wedge, int index) = 0;
    // Called while the won wedge celebrates.
    virtual void ShowPrize(Delegate<void()> done) { done(); }
    void GenerateWedges();

    Ref<Animator> wheelAnimator;

private:
    Routine Run(int wonIndex, float seconds, Delegate<void()> done, Delegate<void()> leaves);
    // Moves the band by one frame's step. Answers whether a wedge has come in above.
    bool Roll();
    float RestingHeight(int place) const { return pitch * float(1 - place); }
    void Put(const Ref<BandWedgeView>& wedge, int index);
    std::string SoundOf(std::string_view moment) const;

    List<Ref<BandWedgeView>> wedgesList; // from the top

    Ref<SceneObject> wedgesParent;
    Ptr<Template> wedgeTemplate;
    // The distance of two wedges, where they come in and go out, and how near to the middle one may be caught.
    float pitch = 0, top = 0, bottom = 0, reach = 0;
    // How far the band moves in a frame, however long that is.
    float speed = 0;

    FIELDS(BandWheelView, BaseViewComponent, wheelAnimator, wedgesParent, wedgeTemplate, pitch, top, bottom, reach, speed)
};

}
