#pragma once
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::QuetzalStone {

// One wedge of the wheel. To move it, rotate its object, whose origin is the middle of the wheel.
class QuetzalStoneWheelWedgeView : public BaseViewComponent {
public:
    void UpdateWedgeDisplay(const Ptr<QuetzalStoneWheelWedgeVO>& wedge, std::int64_t betMultiplier);
    const Ptr<QuetzalStoneWheelWedgeVO>& Row() const { return row; }

private:
    Ptr<QuetzalStoneWheelWedgeVO> row;

    Ref<SceneObject> multiplierContainer, creditsContainer, freeSpinsContainer, extraWildsContainer, jackpotContainer;
    Ref<Label> multiplierAmountText, creditsAmountText, freeSpinsAmountText, extraWildsAmountText;

    FIELDS(QuetzalStoneWheelWedgeView, BaseViewComponent, multiplierContainer, creditsContainer, freeSpinsContainer, extraWildsContainer,
           jackpotContainer, multiplierAmountText, creditsAmountText, freeSpinsAmountText, extraWildsAmountText)
};

// The prize wheel, of which the player sees only a part. There are only as many wedge views as are visible. A wedge that leaves on one side
// comes in again on the other and shows the next row of the table.
class QuetzalStoneWheelView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return totalNumberOfWedges > 0 && wedgeRotation != 0 && Base::IsValidComponent(); }
    void Populate(Ref<BaseSlotsMachineView> machine);
    // Updates the credits on the wedges, which depend on the bet.
    void RefreshWedges();
    // Darkens the wheel while the reels turn.
    void Dim();
    // Turns the wheel to the wedge with this id, and then calls `onLanded`. If there is no such wedge, calls it at once.
    void StartSpin(std::string_view wedgeId, Delegate<void()> onLanded);
    void ToggleWinHighlighter(bool isOn) { wheelWinHighlighter->SetActive(isOn); }

    const QuetzalStoneWheelWedgeView& MiddleWedge() const { return *wedgesViewsList[Middle()]; }
    // Returns by how many wedges the wheel must turn until the won wedge, number `rotation`, is in the middle of the view. If that is only
    // a short way, adds a whole turn. `nextRow` is the number of the wedge that comes into view next, `middle` the index of the middle
    // wedge in view, and `rows` the number of all wedges.
    static int StepsTo(int rotation, int middle, int nextRow, int rows);

private:
    int Middle() const { return (totalNumberOfWedges - 1) / 2; }
    float AngleOf(int position) const { return wedgeRotation * (float(totalNumberOfWedges - 1) / 2 - float(position)); }
    void FadeDimmer(float alpha);
    void Dress(QuetzalStoneWheelWedgeView& wedge, const Ptr<QuetzalStoneWheelWedgeVO>& row) const;
    void RotateAllWedgesOnce(int stepsLeft, Delegate<void()> onLanded);
    void BringLastWedgeRound();

    Ref<BaseSlotsMachineView> ownerMachine;
    List<Ptr<QuetzalStoneWheelWedgeVO>> orderedWedgesVOList;
    // The wedges' views, in the order in which they stand on the wheel. With each step of the wheel, the last one becomes the first.
    List<Ref<QuetzalStoneWheelWedgeView>> wedgesViewsList;
    int currentWedgeVoIndex = 0;
    Tween dimming;

    Ptr<Template> wedgeTemplate;
    Ref<SceneObject> wedgesContainer, wheelWinHighlighter;
    Ref<CanvasGroup> wheelDimmer;
    int totalNumberOfWedges = 0;
    // The angle between two neighbouring wedges, in degrees.
    float wedgeRotation = 0;

    FIELDS(QuetzalStoneWheelView, BaseViewComponent, wedgeTemplate, wedgesContainer, wheelWinHighlighter, wheelDimmer, totalNumberOfWedges,
           wedgeRotation)
};

}
