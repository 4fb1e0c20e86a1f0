#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;

// Put it on the scene object of a label in a message. If the message's number is 1 or 0, the label gets another text: "FREE SPIN", or
// CONTINUE in place of COLLECT if nothing was won.
class CountedWords : public Component {
public:
    // Shows the text for this number on all labels of the message that have this component.
    static void ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t count);

private:
    void Show(std::int64_t count);

    std::string manyWords;

    // The keys of the texts for the numbers 1 and 0. If a key is empty, the usual text stays.
    std::string oneKey, noneKey;

    FIELDS(CountedWords, Component, oneKey, noneKey)
};

}
