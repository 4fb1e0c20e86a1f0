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

// The prize wheel, of which only an arc is seen. Its few wedges step past the middle, and each that leaves comes back with the next row.
class QuetzalStoneWheelView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return totalNumberOfWedges > 0 && wedgeRotation != 0 && Base::IsValidComponent(); }
    void Populate(Ref<BaseSlotsMachineView> machine);
    // Writes the credits anew, which follow the bet.
    void RefreshWedges();
    // Darkens the wheel while the reels turn.
    void Dim();
    // Turns the wheel to that wedge. For an id that names no row, `onLanded` comes at once.
    void StartSpin(std::string_view wedgeId, Delegate<void()> onLanded);
    void ToggleWinHighlighter(bool isOn) { wheelWinHighlighter->SetActive(isOn); }

    const QuetzalStoneWheelWedgeView& MiddleWedge() const { return *wedgesViewsList[Middle()]; }
    // How many steps bring the row at `rotation` to the middle, when `nextRow` is the next to come in. A short turn gets a whole round
    // more.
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
    // By position.
    List<Ref<QuetzalStoneWheelWedgeView>> wedgesViewsList;
    int currentWedgeVoIndex = 0;
    Tween dimming;

    Ptr<Template> wedgeTemplate;
    Ref<SceneObject> wedgesContainer, wheelWinHighlighter;
    Ref<CanvasGroup> wheelDimmer;
    int totalNumberOfWedges = 0;
    // The degrees between two positions.
    float wedgeRotation = 0;

    FIELDS(QuetzalStoneWheelView, BaseViewComponent, wedgeTemplate, wedgesContainer, wheelWinHighlighter, wheelDimmer, totalNumberOfWedges,
           wedgeRotation)
};

}
