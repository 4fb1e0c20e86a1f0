#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/kit/walking/WalkingWildRecords.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::IslandMyth {

struct IslandMythWalkingWildVO : WalkingWildVO {
    FIELDS(IslandMythWalkingWildVO, WalkingWildVO)
};

struct IslandMythSlotDataSTO : BaseSlotDataSTO {
    WalkingWildStates WalkingWildStateMap;
    std::string StuckWilds; // of the free game: "1@2,3@0,"

    FIELDS(IslandMythSlotDataSTO, BaseSlotDataSTO, WalkingWildStateMap, StuckWilds)
};

inline constexpr const char* WX_SYMBOL_ID = "IM_WR_X";

// The wild with the multiplier of the logic's level. A level without one, which the minimum bet has reported, shows the plain wild.
inline std::string TargetWildSymbolId(const ISlotsLogicController& logic) {
    return Format("IM_Wild{0}X", GameSettings().IslandMythWildMultipliersList().At(logic.AdditionalBetIndex(), 1));
}

// The wilds count in lines, and leave a scatter under them a scatter. On the reels they show their multiplier.
template <class Mode> class IslandMythLogic : public Mode {
public:
    using Mode::Mode;

    // The cells that they cover.
    virtual List<Cell> Wilds() const = 0;

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsDrawn()) {
            if (shown.Id().ends_with('X')) shown.As(TargetWildSymbolId(*this));
        } else if (!shown.IsForScatters()) {
            for (const Cell cell : Wilds()) shown.At(cell, WX_SYMBOL_ID);
        }
    }
};

// Its wilds are the walking ones of the chosen bet and level.
class IslandMythBaseGameLogicController : public IslandMythLogic<SideBetLogic<>> {
public:
    using IslandMythLogic::IslandMythLogic;

    List<Cell> Wilds() const override {
        const auto data = Data<IslandMythSlotDataSTO>();
        return data ? PerBet::Find(data->WalkingWildStateMap.WalkingWildState, *this)->Cells<IslandMythWalkingWildVO>() : List<Cell>();
    }
};

// Its wilds are the stuck ones.
class IslandMythFreeGameLogicController : public IslandMythLogic<SideBetFreeLogic<>> {
public:
    using IslandMythLogic::IslandMythLogic;

    List<Cell> Wilds() const override {
        const auto data = Data<IslandMythSlotDataSTO>();
        return data ? Rules::CellText::Read(data->StuckWilds) : List<Cell>();
    }
};

}
