#include "game/machines/picks/PrizeRush/PrizeRushMeters.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/picks/PrizeRush/PrizeRushSettings.h"

namespace Com::Velquor::Corvane::PrizeRush {

COMPONENT(PrizeRushProgressivesValuesDisplayView)

constexpr const char* MeterVoiceOvers[] = {"PRR_JackpotMeterWin_Vo_J1_J2", "PRR_JackpotMeterWin_Vo_J1_J2", "PRR_JackpotMeterWin_Vo_J3_a",
                                           "PRR_JackpotMeterWin_Vo_J3_b",  "PRR_JackpotMeterWin_Vo_J3_c",  "PRR_JackpotMeterWin_Vo_J3_c"};

int PrizeRushProgressivesValuesDisplayView::GetJackpotIndex(std::string_view progressiveId) {
    constexpr const char* Digits = "0123456789";
    const std::string part = Text::Split(progressiveId, '_').At(2);
    const std::size_t first = part.find_first_of(Digits);
    if (first == std::string::npos) return -1;
    return Parse::Int(part.substr(first, part.find_first_not_of(Digits, first) - first)).value_or(0) - 1;
}

void PrizeRushProgressivesValuesDisplayView::PlayWinSounds(int meter) const {
    if (!PoolVOs().HasIndex(meter)) return;
    AudioUtils::PlayAudioClip(Format("{0}{1}", GameSettings().PrizeRushJackpotWinSoundIdPrefix(), meter + 1));
    if (meter < std::ssize(MeterVoiceOvers)) AudioUtils::PlayAudioClip(MeterVoiceOvers[meter]);
}

}
