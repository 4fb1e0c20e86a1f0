#pragma once
#include "engine/core/Enum.h"
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(EmoteTypeEnum, None, Text, Image)

// A picture or a phrase that a player may send to his opponent or his clan: a row of "EmotesInfo".
struct EmoteInfoVO : BaseValueObject {
    EmoteTypeEnum Type() const { return ValueOf(EmoteType, EmoteTypeEnum::None); }

    std::string EmoteType;
    std::string AssetId; // the template of its button
    std::string SoundId; // heard in a battle only
    std::string Text;

    FIELDS(EmoteInfoVO, BaseValueObject, EmoteType, AssetId, SoundId, Text)
};

}
