#pragma once
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::QuetzalStone {

// One wedge of the wheel's visible arc. It turns about its own origin, which lies on the hub.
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

// The prize wheel, of which only an arc is seen. There are only as many wedge views as fit there: one that leaves the arc comes in again at
// the other end, with the next row.
class QuetzalStoneWheelView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return totalNumberOfWedges > 0 && wedgeRotation != 0 && Base::IsValidComponent(); }
    void Populate(Ref<BaseSlotsMachineView> machine);
    // Updates the credits on the wedges, which depend on the bet.
    void RefreshWedges();
    // Darkens the wheel while the reels turn.
    void Dim();
    // Turns the wheel to that wedge, and then calls `onLanded`. Calls it at once if no row has this id.
    void StartSpin(std::string_view wedgeId, Delegate<void()> onLanded);
    void ToggleWinHighlighter(bool isOn) { wheelWinHighlighter->SetActive(isOn); }

    const QuetzalStoneWheelWedgeView& MiddleWedge() const { return *wedgesViewsList[Middle()]; }
    // How many steps bring the row at `rotation` to the middle, if `nextRow` is the next one to come in. A short turn is made longer by a
    // whole round.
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
    // From the wedge that has come in last to the one that leaves next.
    List<Ref<QuetzalStoneWheelWedgeView>> wedgesViewsList;
    int currentWedgeVoIndex = 0;
    Tween dimming;

    Ptr<Template> wedgeTemplate;
    Ref<SceneObject> wedgesContainer, wheelWinHighlighter;
    Ref<CanvasGroup> wheelDimmer;
    int totalNumberOfWedges = 0;
    // The degrees between two neighbouring wedges.
    float wedgeRotation = 0;

    FIELDS(QuetzalStoneWheelView, BaseViewComponent, wedgeTemplate, wedgesContainer, wheelWinHighlighter, wheelDimmer, totalNumberOfWedges,
           wedgeRotation)
};

}
