#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// One level of the player's own piggy bank.
struct PiggyBankLevelsVO : BaseValueObject {
    // The row of `level`. If the table has none, the lowest row, so that every player has a piggy bank. Null if `rows` is empty.
    static Ptr<PiggyBankLevelsVO> Of(const List<Ptr<PiggyBankLevelsVO>>& rows, int level) {
        Ptr<PiggyBankLevelsVO> lowest;
        for (const Ptr<PiggyBankLevelsVO>& row : rows) {
            if (row->Level == level) return row;
            if (!lowest || row->Level < lowest->Level) lowest = row;
        }
        return lowest;
    }

    int Level = 0;
    std::int64_t SeedAmount = 0, MaxAmount = 0;
    std::string ProductId, PromoOfferId;
    int PiggyBankPercent = 0; // the share of each bet that the bank gets

    FIELDS(PiggyBankLevelsVO, BaseValueObject, Level, SeedAmount, MaxAmount, ProductId, PromoOfferId, PiggyBankPercent)
};

// Each break of the piggy bank earns a stamp. The break that completes the card is free.
struct StampCard {
    std::int64_t OwnedStamps() const { return stamps == 0 ? breaks : breaks % stamps; }
    bool IsNextBreakFree() const { return OwnedStamps() + 1 == stamps; }

    std::int64_t breaks, stamps;
};

// How many coins are in the player's piggy bank: a part of each reply to a spin or a purchase at a machine.
struct PiggyBankSlotsSlice {
    std::int64_t PiggyBankAmount = 0;

    FIELDS(PiggyBankSlotsSlice, void, PiggyBankAmount)
};

}
