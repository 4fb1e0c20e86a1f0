#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;

// Stands on the caption of a message that tells a win, and names the jackpot that is part of it.
class JackpotWords : public Component {
public:
    // Names the jackpot on all such captions of the message.
    static void ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings);

private:
    std::optional<std::string> usualWords;

    FIELDS(JackpotWords, Component)
};

}
