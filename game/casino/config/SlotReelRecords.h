#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

// The rows of symbols, reels and strips. Functions that look up other rows exist only in the client.
namespace Com::Velquor::Corvane {

struct SlotSymbolVO : BaseValueObject {
    bool HasTags() const { return !Tags.empty(); }
    List<std::string> TagsList() const;

    std::string Description; // a text key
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

// One reel: what can stand on it and how it moves. Speeds and the bounce are fractions of a symbol's height.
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

// One strip for each reel; its positions are rows of their own.
struct SlotReelSetVO : BaseValueObject {
    FIELDS(SlotReelSetVO, BaseValueObject)
};

// One position across the strips of a set. The order of the table counts, not Position.
struct SlotReelsPositionVO : BaseValueObject {
    // An entry is empty where that reel's strip has no symbol.
    List<Ptr<SlotSymbolVO>> ReelsSymbolsVOsList() const;

    std::string SetId;
    int Position = 0;
    List<std::string> Reels;

    FIELDS(SlotReelsPositionVO, BaseValueObject, SetId, Position, Reels)
};

}
