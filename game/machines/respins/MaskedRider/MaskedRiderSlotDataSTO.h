#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A burning frame around a cell of the respin grid. It multiplies the coin that is held there.
struct MaskedRiderRespinMultiplierInfo {
    int Col = 0, Row = 0;
    int Multiplier = 0;

    FIELDS(MaskedRiderRespinMultiplierInfo, void, Col, Row, Multiplier)
};

struct MaskedRiderSlotDataSTO : BaseRespinSlotDataSTO {
    int GetRespinMultiplier(int col, int row) const {
        const auto frame = RespinMultiplierInfoList.Find([&](const auto& info) { return info && info->Col == col && info->Row == row; });
        return frame ? frame->Multiplier : 1;
    }
    std::int64_t JackpotValue(JackpotTypeEnum kind) const override {
        return kind == JackpotTypeEnum::Platinum ? PlatinumJpValue : BaseRespinSlotDataSTO::JackpotValue(kind);
    }

    List<Ptr<MaskedRiderRespinMultiplierInfo>> RespinMultiplierInfoList;
    std::string Reveal1SymbolId, Reveal2SymbolId;
    // At their end, respins pay one bonus for many held coins, and another for a full grid. These are the two bonuses as multiples of the
    // bet. 0 means that a bonus hasn't changed since the player opened the machine.
    int MiniMultiplier = 0, MajorMultiplier = 0;
    std::int64_t PlatinumJpValue = 0;
    bool IsMiniBonusAwarded = false, IsMajorBonusAwarded = false;
    bool IsRespinTriggered = false;

    FIELDS(MaskedRiderSlotDataSTO, BaseRespinSlotDataSTO, RespinMultiplierInfoList, Reveal1SymbolId, Reveal2SymbolId, MiniMultiplier,
           MajorMultiplier, PlatinumJpValue, IsMiniBonusAwarded, IsMajorBonusAwarded, IsRespinTriggered)
};

}
