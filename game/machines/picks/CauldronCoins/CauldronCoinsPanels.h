#pragma once
#include "engine/animation/Skeleton.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::CauldronCoins {

// One cashpot: how many symbols win it, and how much it pays.
class CauldronCoinsTickerEntry : public BaseViewComponent {
public:
    void Populate(const std::string& count, std::int64_t amount);
    void ToggleWin(bool isWon) { skeleton->SetAnimation(0, isWon ? "Win" : "Alive_1", true); }

private:
    Ref<Label> countText, valueText;
    Ref<Skeleton> skeleton;

    FIELDS(CauldronCoinsTickerEntry, BaseViewComponent, countText, valueText, skeleton)
};

// The table of cashpots beside the reels. A cashpot is the prize for a certain number of cauldron symbols. The highest comes first.
class CauldronCoinsTickers : public BaseViewComponent {
public:
    bool IsValidComponent() override { return tickerEntries.Count() == 9 && Base::IsValidComponent(); }
    void RefreshTickers(std::int64_t betMultiplier);
    // Lights only the cashpot that is won with `symbols` cashpot symbols. 0 lights none.
    void OnCashpotWon(int symbols);

    // The coins that `symbols` cashpot symbols win at bet multiplier 1. 0 if they are too few.
    static std::int64_t CashpotOf(int symbols);

private:
    List<Ref<CauldronCoinsTickerEntry>> tickerEntries;

    FIELDS(CauldronCoinsTickers, BaseViewComponent, tickerEntries)
};

// The free game's meter: the wilds' multiplier, and the three stars that together add free spins.
class CauldronCoinsAccumulator : public BaseViewComponent {
public:
    bool IsValidComponent() override { return stars.Count() == CauldronCoinsSlotDataSTO::Stars && Base::IsValidComponent(); }
    void Open(std::int64_t wildMultiplier);
    // Lights `NumOfStars` stars. The others go out only when a new spin starts, or when the third star has just added free spins.
    void RefreshStarsCount(const CauldronCoinsSlotDataSTO& record, bool isNewSpin);
    void LightAllStars();
    void Rest() { multiplierSkeleton->SetAnimation(0, "Alive", true); }

private:
    Ref<Skeleton> multiplierSkeleton;
    List<Ref<Skeleton>> stars;

    FIELDS(CauldronCoinsAccumulator, BaseViewComponent, multiplierSkeleton, stars)
};

}
