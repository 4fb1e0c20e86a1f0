#pragma once

#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane {

// Counts up a number in a message as the message appears. Add it to the number's scene object: "RisingNumber": { "seconds": 1 }.
class RisingNumber : public Component {
public:
    // Sets the number to which `label` counts up when its message appears. Does nothing if the label has no RisingNumber.
    static void Prepare(const Ref<Label>& label, std::int64_t number);
    static bool IsOn(const Ref<Label>& label);
    // Call this when the player wants to go on. Shows the whole number at once, even if its count hasn't started, and returns whether it
    // was counting.
    static bool FinishIn(const Component& message);

protected:
    void OnEnable() override;

private:
    Counter shown;
    std::int64_t number = 0;
    bool isPassed = false;

    float seconds = 1;

    FIELDS(RisingNumber, Component, seconds)
};

}
