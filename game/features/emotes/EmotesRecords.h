#pragma once
#include "engine/core/Enum.h"
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(EmoteTypeEnum, None, Text, Image)

// A picture or a phrase that the player can send to his opponent in a battle or to his clan: a row of "EmotesInfo".
struct EmoteInfoVO : BaseValueObject {
    EmoteTypeEnum Type() const { return ValueOf(EmoteType, EmoteTypeEnum::None); }

    std::string EmoteType;
    std::string AssetId; // the template of the emote's view
    std::string SoundId; // played only in a battle
    std::string Text;

    FIELDS(EmoteInfoVO, BaseValueObject, EmoteType, AssetId, SoundId, Text)
};

}
