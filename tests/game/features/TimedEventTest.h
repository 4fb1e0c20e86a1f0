#pragma once
#include "tests/game/features/store/StoreTest.h"

namespace Com::Velquor::Corvane {

// What the tests of the journey and the puzzle share.
class TimedEventTest : public StoreTest {
public:
    static void ScrollTo(std::string_view tile) {
        Play("wait lobby \n wait 1s");
        if (!CanTap(tile)) Play("drag HighRollerTile -1100 0 \n wait 1s");
    }
    static void ScratchACard() { Press("ScratcherView/nextButton"), Press("revealButton"), Press("ScratcherView/nextButton"); }

    // Runs the commands before the game starts, so that no toast reports what they do.
    void StartWith(const List<std::string>& commands) {
        for (const std::string& command : commands) ASSERT_EQ(backend.Command(command), "ok") << command;
        Restart();
    }
};

}
