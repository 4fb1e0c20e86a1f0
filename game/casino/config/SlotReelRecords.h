#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

// The configuration's tables of symbols, reels and strips: each struct is a row of one table. Functions that look up rows of other tables
// only exist in the client, not in the backend.
namespace Com::Velquor::Corvane {

struct SlotSymbolVO : BaseValueObject {
    List<std::string> TagsList() const;

    std::string Description; // the key of the symbol's name among the localized texts
    std::string SpriteAssetId;
    std::string ReelSymbolAssetId;
    std::string Tags;
    bool IsAnimated = false;
    std::string SymbolSoundId;
    int MinMatchesToPlaySound = 0;
    float MinWinMultiplierToPlaySound = 0;

    FIELDS(SlotSymbolVO, BaseValueObject, Description, SpriteAssetId, ReelSymbolAssetId, Tags, IsAnimated, SymbolSoundId,
           MinMatchesToPlaySound, MinWinMultiplierToPlaySound)
};

// One reel: the symbols on it, and how it moves. The fields ending in Percent aren't percentages: 1 is the height of a symbol. They say how
// far the reel moves in a frame, and how far it bounces.
struct SlotReelVO : BaseValueObject {
    const List<Ptr<SlotSymbolVO>>& SymbolsVOs() const;

    std::string ReelTemplateId;
    std::string Symbols;
    int MinReelSpinTimeMS = 0, MaxReelSpinTimeMS = 0;
    int ReelMinSpinSpeed = 0, ReelMaxSpinSpeed = 0;
    std::string SpinSound, StopSound;
    int ConstantSpinTimeMS = 0;
    float ConstantSpeedPercent = 0;
    int AccelerationTimeMS = 0;
    float StartingSpeedPercent = 0;
    float BouncePercent = 0;
    int BounceDownTimeMS = 0, BounceUpTimeMS = 0;
    int SymbolDisappearBuffer = 0;

private:
    mutable std::optional<List<Ptr<SlotSymbolVO>>> symbolsVOs;

    FIELDS(SlotReelVO, BaseValueObject, ReelTemplateId, Symbols, MinReelSpinTimeMS, MaxReelSpinTimeMS, ReelMinSpinSpeed, ReelMaxSpinSpeed,
           SpinSound, StopSound, ConstantSpinTimeMS, ConstantSpeedPercent, AccelerationTimeMS, StartingSpeedPercent, BouncePercent,
           BounceDownTimeMS, BounceUpTimeMS, SymbolDisappearBuffer)
};

// A set of strips, one for each reel. Their symbols are in the rows of SlotReelsPositionVO.
struct SlotReelSetVO : BaseValueObject {
    FIELDS(SlotReelSetVO, BaseValueObject)
};

// One row of a reel set: the symbols that lie at the same position on the strips of all reels. The game takes the rows in the order of the
// table; nothing reads `Position`.
struct SlotReelsPositionVO : BaseValueObject {
    // The symbol on each reel, or null where the reel's strip is too short to have this position.
    List<Ptr<SlotSymbolVO>> ReelsSymbolsVOsList() const;

    std::string SetId;
    int Position = 0;
    List<std::string> Reels;

    FIELDS(SlotReelsPositionVO, BaseValueObject, SetId, Position, Reels)
};

}
