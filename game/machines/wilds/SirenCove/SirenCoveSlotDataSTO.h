#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

struct SirenCoveSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    // Each mermaid pays the spin's win once more. The first function returns this win, the second one how much all mermaids have added.
    std::int64_t CurrentRepeatWinAmount() const { return MermaidMultiplier < 1 ? 0 : MatchesWins / MermaidMultiplier; }
    std::int64_t CurrentTotalRepeatWinAmount() const {
        return MermaidMultiplier < 1 ? 0 : Saturate::Multiply(MatchesWins, MermaidMultiplier - 1) / MermaidMultiplier;
    }

    int MermaidMultiplier = 0; // how many times the spin's win is paid: once, and once more for each mermaid

    FIELDS(SirenCoveSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, MermaidMultiplier)
};

}
