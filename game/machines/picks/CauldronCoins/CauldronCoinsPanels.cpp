#include "game/machines/picks/CauldronCoins/CauldronCoinsPanels.h"

#include "game/machines/picks/CauldronCoins/CauldronCoinsSettings.h"

namespace Com::Velquor::Corvane::CauldronCoins {

COMPONENT(CauldronCoinsTickerEntry)
COMPONENT(CauldronCoinsTickers)
COMPONENT(CauldronCoinsAccumulator)

namespace {

List<int> CountsFromTheHighest() {
    List<int> counts = GameSettings().CauldronCoinsCashpotsValuesDic().Keys();
    std::ranges::reverse(counts);
    return counts;
}

int TickerOf(int symbols) {
    return CountsFromTheHighest().FindIndex([&](int count) { return count <= symbols; });
}

}

void CauldronCoinsTickerEntry::Populate(const std::string& count, std::int64_t amount) {
    countText->SetText(count);
    valueText->SetText(FormatCount(amount));
}

std::int64_t CauldronCoinsTickers::CashpotOf(int symbols) {
    return GameSettings().CauldronCoinsCashpotsValuesDic().Get(CountsFromTheHighest().At(TickerOf(symbols), -1));
}

void CauldronCoinsTickers::RefreshTickers(std::int64_t betMultiplier) {
    const List<int> counts = CountsFromTheHighest();
    for (int i = 0; i < tickerEntries.Count(); ++i) {
        tickerEntries[i]->ToggleVisibility(counts.HasIndex(i));
        if (!counts.HasIndex(i)) continue;
        // The highest count gets a "+", as even more symbols win the same.
        const std::string count = ToText(counts[i]) + (i == 0 ? "+" : "");
        tickerEntries[i]->Populate(count, Saturate::Multiply(CashpotOf(counts[i]), betMultiplier));
    }
}

void CauldronCoinsTickers::OnCashpotWon(int symbols) {
    const int won = TickerOf(symbols);
    for (int i = 0; i < tickerEntries.Count(); ++i) tickerEntries[i]->ToggleWin(i == won);
}

void CauldronCoinsAccumulator::Open(std::int64_t wildMultiplier) {
    multiplierSkeleton->SetSkin(Format("x_{0}", wildMultiplier));
    for (const Ref<Skeleton>& star : stars) star->SetAnimation(0, "Clean");
}

void CauldronCoinsAccumulator::RefreshStarsCount(const CauldronCoinsSlotDataSTO& record, bool isNewSpin) {
    const bool havePaid = !isNewSpin && record.NumberOfExtraFreeSpins > 0;
    if (havePaid) multiplierSkeleton->SetAnimation(0, "Clean");
    for (int i = 0; i < stars.Count(); ++i) {
        if (i < record.NumOfStars) stars[i]->SetAnimation(0, "TransformedAlive", true);
        else if (isNewSpin || havePaid) stars[i]->SetAnimation(0, "Idle", true);
    }
}

void CauldronCoinsAccumulator::LightAllStars() {
    for (const Ref<Skeleton>& star : stars) star->SetAnimation(0, "TransformedAlive", true);
    multiplierSkeleton->SetAnimation(0, "Clean");
}

}
