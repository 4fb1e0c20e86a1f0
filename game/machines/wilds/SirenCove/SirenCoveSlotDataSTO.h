#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

struct SirenCoveSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    // The spin's win is paid once, and again for each mermaid. `CurrentRepeatWinAmount` is what is paid each time, and
    // `CurrentTotalRepeatWinAmount` what all mermaids add together.
    std::int64_t CurrentRepeatWinAmount() const { return MermaidMultiplier < 1 ? 0 : MatchesWins / MermaidMultiplier; }
    std::int64_t CurrentTotalRepeatWinAmount() const {
        return MermaidMultiplier < 1 ? 0 : Saturate::Multiply(MatchesWins, MermaidMultiplier - 1) / MermaidMultiplier;
    }

    int MermaidMultiplier = 0; // how many times the spin's win is paid: once, and once more for each mermaid

    FIELDS(SirenCoveSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, MermaidMultiplier)
};

}
