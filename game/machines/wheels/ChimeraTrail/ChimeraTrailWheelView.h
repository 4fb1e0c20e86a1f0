#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailRecords.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::ChimeraTrail {

// What the wedges say depends on the spin.
struct WheelStakes {
    std::int64_t betMultiplier = 0;
    ChimeraTrailSpinsInfo meters;
};

// One place of the wheel's band, which shows row after row: coins, free spins, or a wild with the free spins of its meter.
class ChimeraTrailWheelWedgeView : public BaseViewComponent {
public:
    int Index() const { return index; }
    void SetWedgeIndex(int value, const WheelStakes& stakes);
    void IncrementIndex(const WheelStakes& stakes);
    void OnWin();

private:
    using Tile = Ref<SkeletonAnimationControllerComponent>;

    int index = 0;
    Tile shownTile;

    Tile creditTile, freeSpinsTile, spinLevelTile;
    Ref<Label> creditText, freeSpinsText;
    List<Ref<Label>> spinLevelTexts;

    FIELDS(ChimeraTrailWheelWedgeView, BaseViewComponent, creditTile, freeSpinsTile, spinLevelTile, creditText, freeSpinsText,
           spinLevelTexts)
};

// A wheel seen on edge: three wedges pass a window downwards. When its time is up, the one that is won is planted above and rolls in.
class ChimeraTrailWheelView : public BaseViewComponent {
public:
    void StartSequence(int wonIndex, WheelStakes newStakes, Delegate<void()> done);
    // From the moment that it settles.
    Ref<ChimeraTrailWheelWedgeView> CentreWedge() const { return wedgesList.At(1); }

protected:
    void OnComponentDestroyed() override;

private:
    void GenerateWedges();
    void StartSpin();
    void OnSpinFrame(float seconds);
    void WinAnimation();

    List<Ref<ChimeraTrailWheelWedgeView>> wedgesList;
    WheelStakes stakes;
    int targetIndex = 0;
    float elapsedTime = 0;
    bool isWinningIndexSet = false;
    Delegate<void()> onSpinComplete;
    TimedCall nextStep, leaving;

    Ref<SceneObject> wedgesParent;
    Ptr<Template> wedgeTemplate;
    Ref<Animator> wheelAnimator;

    FIELDS(ChimeraTrailWheelView, BaseViewComponent, wedgesParent, wedgeTemplate, wheelAnimator)
};

}
