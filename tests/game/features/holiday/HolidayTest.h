#pragma once
#include "engine/platform/Preferences.h"
#include "game/features/holiday/HolidayEventsManager.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {

// The real game with its holidays. The one in January gives points, that in February keepsakes, and that in March boxes.
class HolidayTest : public LobbyScreenTest {
public:
    HolidayTest() {
        AddRows(JsonValue::Object({{"HolidayEvents", backend.Table("HolidayEvents")}}).ToText());
        backend.Command("holiday on");
    }

    static HolidayInventory& Inventory() { return Holidays().Inventory(); }
    static void OpenPopup() { Press("holidayEventButton"), Play("wait for openCalendarButton \n wait 500ms"); }

    void StartAt(DateTime now) { WallClock::Set(now), Start(), StepSeconds(1); }
    // Starts in the middle of the month. The calendar opens only on request.
    void StartIn(int month, const List<std::string>& gifts = {}) {
        Preferences::SetBool(IHoliday::CalendarOnRequestOnlyKey, true);
        StartAt(DateTime(2026, month, 15, 12));
        for (const std::string& gift : gifts) backend.Command("give " + gift);
        Holidays().RefreshAll();
        StepSeconds(1);
    }

    // The amounts of all holiday items: points, keys, boxes and keepsakes.
    std::string Holdings() const {
        return Text::Join(Inventory().SupportedItems().Select([](const std::string& id) { return Inventory().CurrentStoredAmount(id); }),
                          " ");
    }
    // Whether client and backend agree on all holiday items and balances, and the coin counter shows them.
    testing::AssertionResult IsAllInSync() {
        StepSeconds(5);
        const std::string counted = Holdings();
        Holidays().RefreshAll();
        StepSeconds(1);
        if (counted != Holdings()) return testing::AssertionFailure() << "client: " << counted << "\nserver: " << Holdings();
        if (ShownCoins() != Coins()) return testing::AssertionFailure() << "the counter shows " << ShownCoins();
        return IsInSync();
    }
};

}
