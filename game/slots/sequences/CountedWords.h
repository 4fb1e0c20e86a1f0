#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;

// Stands on a label that goes with a message's number, and has other words for 1 or for nothing: "FREE SPIN", or CONTINUE where no coins
// wait for COLLECT.
class CountedWords : public Component {
public:
    // Sets the words on all such labels of the message.
    static void ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t count);

private:
    void Show(std::int64_t count);

    std::string manyWords;

    // Empty where the number makes no difference.
    std::string oneKey, noneKey;

    FIELDS(CountedWords, Component, oneKey, noneKey)
};

}
