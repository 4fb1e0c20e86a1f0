#pragma once
#include "framework/core/extensions/MiscUtils.h"
#include "game/casino/services/BaseSlotDataSTO.h"
#include "rules/slots/Cell.h"

#include <array>

namespace Com::Velquor::Corvane {

ENUM(EruptionIsleGemTypeEnum, None, Ruby, Sapphire, Jadeite, Opal)

namespace Backend {

// What the player has gathered at one bet. Each kind of gem has a meter of free spins. `VolcanoCount` is how much lava is in the large
// volcano beside the reels.
struct EruptionIsleProgressInfo {
    // How many free spins are on the gem's meter.
    int GetGemCount(EruptionIsleGemTypeEnum gem) const {
        return List<int>{VolcanoCount, RubyCount, SapphireCount, JadeiteCount, OpalCount}.At(int(gem));
    }
    int& GemCount(EruptionIsleGemTypeEnum gem) {
        return *std::array{&VolcanoCount, &RubyCount, &SapphireCount, &JadeiteCount, &OpalCount}.at(int(gem));
    }

    std::int64_t BetMultiplier = 0;
    int RubyCount = 0, OpalCount = 0, SapphireCount = 0, VolcanoCount = 0, JadeiteCount = 0;

    FIELDS(EruptionIsleProgressInfo, void, BetMultiplier, RubyCount, OpalCount, SapphireCount, VolcanoCount, JadeiteCount)
};

struct EruptionIsleProgressMap {
    List<Ptr<EruptionIsleProgressInfo>> ProgressInfoList;

    FIELDS(EruptionIsleProgressMap, void, ProgressInfoList)
};

// In the respins, lava balls that fill a rectangle form a block, which pays more. `Col` and `Row` are its top left cell.
struct EruptionIsleBlockSymbol {
    int Area() const { return Height * Width; }

    int Col = 0, Row = 0;
    std::string BlockType; // such as "ThreeXTwo": three cells wide, two high
    std::int64_t Value = 0;
    int Height = 0, Width = 0;

    FIELDS(EruptionIsleBlockSymbol, void, Col, Row, BlockType, Value, Height, Width)
};

// A wild that the free game has added to the reels.
struct EruptionIsleTransferSymbol {
    std::string Id;
    int Col = 0, Row = 0;
    int Index = 0; // the wild's position on the reel strip
    int Multiplier = 0;

    FIELDS(EruptionIsleTransferSymbol, void, Id, Col, Row, Index, Multiplier)
};

struct EruptionIsleSlotDataSTO : BaseSlotDataSTO {
    EruptionIsleGemTypeEnum FreeGameGem() const { return MiscUtils::TryParseEnum<EruptionIsleGemTypeEnum>(FreeGameGemType); }

    SpinRun Run() const override { return {NumberOfLockNWinSpins, IsLockNWinSpin}; }

    // Whether this is the largest block of joined lava balls. If several are equally large, that is the first of them. A single ball is no
    // block.
    bool IsBiggestBlock(const Ptr<EruptionIsleBlockSymbol>& block) const {
        Ptr<EruptionIsleBlockSymbol> biggest;
        for (const auto& other : BlockSymbolsList)
            if (other && other->Area() > (biggest ? biggest->Area() : 1)) biggest = other;
        return biggest && biggest == block;
    }

    Ptr<EruptionIsleTransferSymbol> GetTransferSymbol(Rules::Cell cell) const {
        return TransferSymbolsList.Find([&](const auto& wild) { return wild && Rules::Cell{wild->Col, wild->Row} == cell; });
    }

    EruptionIsleProgressMap ProgressMap;
    // For each volcano on the reels, the gem that it throws to a meter, or "None". The volcanoes are listed reel by reel, and on each reel
    // from the top.
    List<std::string> GemCollectionList;
    std::string FreeGameGemType;
    int NumberOfLockNWinSpins = 0;
    bool IsLockNWinSpin = false;
    List<Ptr<EruptionIsleTransferSymbol>> TransferSymbolsList;
    List<Ptr<EruptionIsleBlockSymbol>> BlockSymbolsList;
    // The name of the won jackpot. It is shown on the largest block of lava balls.
    std::string JackpotId;
    std::int64_t DefaultBlockValue = 0; // what a lava ball pays if it isn't part of a larger block

    FIELDS(EruptionIsleSlotDataSTO, BaseSlotDataSTO, ProgressMap, GemCollectionList, FreeGameGemType, NumberOfLockNWinSpins, IsLockNWinSpin,
           TransferSymbolsList, BlockSymbolsList, JackpotId, DefaultBlockValue)
};

}

}
