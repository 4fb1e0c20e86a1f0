#pragma once
#include "engine/animation/Skeleton.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::CauldronCoins {

// One cashpot: how many symbols it takes, and what it pays.
class CauldronCoinsTickerEntry : public BaseViewComponent {
public:
    void Populate(const std::string& count, std::int64_t amount);
    void ToggleWin(bool isWon) { skeleton->SetAnimation(0, isWon ? "Win" : "Alive_1", true); }

private:
    Ref<Label> countText, valueText;
    Ref<Skeleton> skeleton;

    FIELDS(CauldronCoinsTickerEntry, BaseViewComponent, countText, valueText, skeleton)
};

// The table of cashpots beside the reels, the highest first.
class CauldronCoinsTickers : public BaseViewComponent {
public:
    bool IsValidComponent() override { return tickerEntries.Count() == 9 && Base::IsValidComponent(); }
    void RefreshTickers(std::int64_t betMultiplier);
    // Lights only the highest cashpot that this number of symbols wins. 0 lights none.
    void OnCashpotWon(int symbols);

    // What so many symbols pay for each unit of the bet multiplier: the entry of the highest count in the table that is not above
    // `symbols`, else 0.
    static std::int64_t CashpotOf(int symbols);

private:
    List<Ref<CauldronCoinsTickerEntry>> tickerEntries;

    FIELDS(CauldronCoinsTickers, BaseViewComponent, tickerEntries)
};

// Shown in the free game: the wilds' multiplier, above the three stars that together add spins.
class CauldronCoinsAccumulator : public BaseViewComponent {
public:
    bool IsValidComponent() override { return stars.Count() == CauldronCoinsSlotDataSTO::Stars && Base::IsValidComponent(); }
    void Open(std::int64_t wildMultiplier);
    // Lights as many stars as the record has. Puts out the others only as a new spin starts, or if the last star has just added spins.
    void RefreshStarsCount(const CauldronCoinsSlotDataSTO& record, bool isNewSpin);
    void LightAllStars();
    void Rest() { multiplierSkeleton->SetAnimation(0, "Alive", true); }

private:
    Ref<Skeleton> multiplierSkeleton;
    List<Ref<Skeleton>> stars;

    FIELDS(CauldronCoinsAccumulator, BaseViewComponent, multiplierSkeleton, stars)
};

}
