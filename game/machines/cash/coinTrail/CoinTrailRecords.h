#pragma once
#include "game/casino/config/SlotsEnum.h"
#include "game/machines/kit/BoughtTimes.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane::Backend {

// A coin that has landed.
struct TrailCoin {
    std::string Location; // the coin's reel and row: "2~1", or on some machines "2@1"
    std::string CoinSymbolId;
    std::string Jackpot; // the name of the jackpot; empty if the coin shows a plain amount
    std::int64_t Value = 0;
    int ResultIndex = 0; // the coin's position on the reel strip
    bool IsWon = false;

    Rules::Cell Cell() const { return Rules::CellText::Read(Location).At(0, {-1, -1}); }
    JackpotTypeEnum JackpotEnum() const;

    FIELDS(TrailCoin, void, Location, CoinSymbolId, Jackpot, Value, ResultIndex, IsWon)
};

struct CoinTrailSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    List<Ptr<TrailCoin>> CoinSymbolsInfo;

    Ptr<TrailCoin> CoinOnStrip(int col, int index) const {
        return CoinSymbolsInfo.Find([=](const auto& coin) { return coin && coin->ResultIndex == index && coin->Cell().col == col; });
    }
    // The symbol of the greatest jackpot that the coins to the left of `reel` can still win. Coins pay only if each of the first reels has
    // one, so the result is empty if one of these reels has none. It is also empty if no coin has a jackpot.
    std::string JackpotSymbolBefore(int reel) const;
    virtual Rules::CellText::Form LocationForm() const { return Rules::CellText::Positions; }
    virtual bool IsWon(const TrailCoin& coin) const { return coin.IsWon; }
    virtual std::string SymbolIdOf(const TrailCoin& coin) const { return coin.CoinSymbolId; }

    FIELDS(CoinTrailSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, CoinSymbolsInfo)
};

}
