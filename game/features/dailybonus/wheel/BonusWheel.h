#pragma once
#include "engine/core/Color.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Corvane {

// The wheel of the table "BonusWheel". The daily bonus, the daily rewards and the login bonus each show one.
class BonusWheel : public Wheel {
public:
    // Fills the wedges with the rows of the table. If there are more or fewer rows than wedges, logs an error and returns false.
    bool Populate();
    // The prizes on the wheel, in the order of its wedges.
    const List<Ptr<BonusWheelVO>>& Rows() const { return rows; }

private:
    List<Ptr<BonusWheelVO>> rows;

    // The usual colour of each wedge. `BonusWheelVO::Color` can replace it.
    List<Color> wedgeColors;

    FIELDS(BonusWheel, Wheel, wedgeColors)
};

}
