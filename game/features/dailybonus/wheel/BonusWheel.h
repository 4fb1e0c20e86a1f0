#pragma once
#include "engine/core/Color.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Corvane {

// The wheel of the table "BonusWheel": the calendar, the daily rewards and the login bonus each show one.
class BonusWheel : public Wheel {
public:
    // Lays the table's rows. False, with an error, when they are not as many as its wedges.
    bool Populate();
    // The rows in the order of the wedges.
    const List<Ptr<BonusWheelVO>>& Rows() const { return rows; }

private:
    List<Ptr<BonusWheelVO>> rows;

    // One for each wedge; a row may name another.
    List<Color> wedgeColors;

    FIELDS(BonusWheel, Wheel, wedgeColors)
};

}
