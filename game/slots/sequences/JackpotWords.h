#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;

// Replaces the caption of a message about a win by the name of the jackpot that is part of the win.
class JackpotWords : public Component {
public:
    // Shows the name of the won jackpot in all captions of this message that have the component. If no jackpot was won, they show their
    // usual text.
    static void ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings);

private:
    std::optional<std::string> usualWords;

    FIELDS(JackpotWords, Component)
};

}
