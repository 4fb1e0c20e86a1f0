#include "game/machines/cash/buckets/BucketLogic.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Corvane {

BucketReels::BucketReels(const BaseSlotsLogicController& logic) : logic(logic) {
    const auto data = logic.Data<BucketSlotDataSTO>();
    if (!data) return;
    const bool isFreeGame = logic.SlotsConfigVO()->SlotGameMode == "Free";
    reels = isFreeGame ? data->FGReelInfoList : PerBet::Find(data->Bets(), logic)->ReelInfoList;
}

const BucketReel& BucketReels::operator[](int col) const {
    static const BucketReel none;
    const Ptr<BucketReel> reel = reels.At(col);
    return reel ? *reel : none;
}

Ptr<BucketValue> BucketReels::At(Cell cell) const {
    return (*this)[cell.col].TransferSymbolsList.Find(
        [&](const auto& value) { return value && value->Col == cell.col && value->Row == cell.row; });
}

bool BucketReels::AreAllFull() const {
    for (int col = 0; col < logic.NumberOfReels(); ++col)
        if (!IsFull(col)) return false;
    return true;
}

std::int64_t BucketReels::FactorOf(int col) const { return std::max<std::int64_t>((*this)[col].ReelRewardMultiplier, 0) + 1; }

std::int64_t BucketReels::WorthOf(Cell cell) const {
    const Ptr<BucketValue> value = At(cell);
    if (!value) return 0;
    return Saturate::Multiply(value->Value, value->Jackpot.empty() ? FactorOf(cell.col) : 1);
}

std::string BucketReels::Sums(bool onlyOfFullReels) const {
    List<std::string> sums;
    for (int col = 0; col < logic.NumberOfReels(); ++col) {
        std::int64_t sum = (*this)[col].MysteryReward;
        for (int row = 0; row < logic.NumberOfRowsInReel(col); ++row)
            if (const auto value = At({col, row})) sum = Saturate::Add(sum, value->Value);
        sums.Add(ToText(onlyOfFullReels && !IsFull(col) ? 0 : sum));
    }
    return Text::Join(sums, "&");
}

std::string BucketBaseLogic::ExtraAnalyticsParam() const {
    return Format(OwnSetting("BaseGameExtraParamKey"), BucketReels(*this).Sums(true));
}

std::string BucketFreeLogic::ExtraAnalyticsParam() const {
    const auto data = Data<BucketSlotDataSTO>();
    if (!data || data->NumberOfFreeSpins != 0) return {};
    const std::string sums = Format(OwnSetting("FreeGameExtraParamKey"), BucketReels(*this).Sums(false));
    if (data->HyperBonusMultiplier < 2) return sums;
    return sums + ";" + Format(OwnSetting("HBMultiplierExtraParamKey"), ToText(data->HyperBonusMultiplier) + "x");
}

}
