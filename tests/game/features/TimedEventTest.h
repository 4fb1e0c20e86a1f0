#pragma once
#include "tests/game/features/store/StoreTest.h"

namespace Com::Velquor::Corvane {

// The words for a feature that has a tile further along the strip and pays on a claim.
class TimedEventTest : public StoreTest {
public:
    static void ScrollTo(std::string_view tile) {
        Play("wait lobby \n wait 1s");
        if (!CanTap(tile)) Play("drag HighRollerTile -1100 0 \n wait 1s");
    }
    static void ScratchACard() { Press("ScratcherView/nextButton"), Press("revealButton"), Press("ScratcherView/nextButton"); }

    // The client hears of them at its start, and no toast tells of them.
    void StartWith(const List<std::string>& commands) {
        for (const std::string& command : commands) ASSERT_EQ(backend.Command(command), "ok") << command;
        Restart();
    }
};

}
