#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

#include <array>

namespace Com::Velquor::Corvane::Backend {

// The values of `FreeGameMode`. In the free spins, orbs stick to the reels ("FREES_PINS" is misspelt in the protocol, too). In the
// "feature" after them, each orb brings one more spin, which pays the orb's prize.
inline constexpr const char *FG_MODE_FEATURE = "FEATURE", *FG_MODE_FREE_SPINS = "FREES_PINS";
inline constexpr const char *ORB_TYPE_CREDIT = "CREDIT", *ORB_TYPE_MULTIPLIER = "MULTIPLIER", *ORB_TYPE_JACKPOT = "JACKPOT";

// The names of the jackpots. Each orb of a jackpot lights one of its lamps, and the last lamp wins it.
inline constexpr std::array FalconDiscJackpots{"Grand", "Major", "Minor", "Mini"};

struct FalconDiscTransferSymbol {
    std::string Type;
    int Multiplier = 0;
    std::string Jackpot;
    std::int64_t Credit = 0;
    int Col = 0, Row = 0;
    int Index = 0;               // the orb's position on the reel strip
    std::int64_t SpinNumber = 0; // the number of the free spin in which the orb landed, from 1

    FIELDS(FalconDiscTransferSymbol, void, Type, Multiplier, Jackpot, Credit, Col, Row, Index, SpinNumber)
};

using FalconDiscOrbs = List<Ptr<FalconDiscTransferSymbol>>;

struct FalconDiscSlotDataSTO : BaseSlotDataSTO {
    Ptr<FalconDiscTransferSymbol> GetTransferSymbol(int col, int row) const {
        return TransferSymbols.Find([=](const auto& orb) { return orb && orb->Col == col && orb->Row == row; });
    }
    Ptr<FalconDiscTransferSymbol> GetTransferSymbolByIndex(int col, int index) const {
        return TransferSymbols.Find([=](const auto& orb) { return orb && orb->Col == col && orb->Index == index; });
    }
    Ptr<FalconDiscTransferSymbol> GetTransferSymbolByIndex(int col, int index, std::int64_t currentSpin) const {
        return TransferSymbols.Find(
            [=](const auto& orb) { return orb && orb->Col == col && orb->Index == index && orb->SpinNumber == currentSpin; });
    }

    std::string FreeGameMode;       // FG_MODE_FREE_SPINS while orbs are collected, and then FG_MODE_FEATURE, while each orb pays
    FalconDiscOrbs TransferSymbols; // the orbs of this spin; in the free spins in which orbs stick, also those of earlier spins
    FalconDiscOrbs OrbsStack;       // the collected orbs that haven't paid yet; each brings one spin, and the last one is the next
    std::string JackpotProgressStr; // how many lamps of each jackpot are lit, "Grand~2&Mini~1"
    bool IsFeatureTrigger = false;  // whether this was the last spin in which orbs stick; they now move to `OrbsStack`

    FIELDS(FalconDiscSlotDataSTO, BaseSlotDataSTO, FreeGameMode, TransferSymbols, OrbsStack, JackpotProgressStr, IsFeatureTrigger)
};

}
