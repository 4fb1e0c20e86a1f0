/*
 * Adds short ways to read the scene by path and to wait for a point of a spin: the arrival of its
 * result or the showing of its winnings.
 */
#pragma once
#include "engine/core/text/Text.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

class PickMachineFixture : public MachineFixture {
protected:
    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
    static bool IsShown(std::string_view path) { return Child(path)->IsActiveInHierarchy(); }

    template <class Record> static Ptr<const Record> AwaitReply() {
        // ASSERT_TRUE cannot be used in a method that returns a value.
        EXPECT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
        return Machine()->Data<Record>();
    }
    // Plays until the results of the reply with this number are shown, from 1.
    void AwaitResultsOf(int reply) {
        // A higher count will do as well, so this returns at once if the winnings of this or a
        // later reply are already shown.
        PlayUntil([&] { return replies.Count() >= reply && Machine()->IsShowingWinnings(); });
    }
    std::string LastFace() const { return replies.Last().record["SlotFace"].AsText(); }
};

}
