#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;

// Replaces the caption of a message about a win by the name of the jackpot that is part of the win.
class JackpotWords : public Component {
public:
    // Replaces each caption of the message whose object has this component.
    static void ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings);

private:
    std::optional<std::string> usualWords;

    FIELDS(JackpotWords, Component)
};

}
