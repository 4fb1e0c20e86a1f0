#pragma once
#include "engine/core/text/Text.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wheels/potWheel/PotWheelRecords.h"

// The logics of the base game and the free game on machines with a pot wheel. They tell analytics what the wheel has won. `Row` is the
// class for the rows of the machine's table of wedges.
namespace Com::Velquor::Corvane {

// For analytics: the number on which the inner ring has stopped. Empty if the table lacks that wedge.
template <class Row> std::string DescribeInnerWedge(const std::string& format, const PotWheelSlotDataSTO& data) {
    const Ptr<Row> wedge = GameEngine::GetVO<Row>(data.InnerWheelWedgeVoId);
    return wedge ? Format(format, wedge->Value) : "";
}

template <class Row> class PotWheelBaseGameLogic : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<PotWheelSlotDataSTO>();
        if (!data || data->FeatureTypeEnum() != PotWheelFeatureType::Cash) return {};
        return DescribeInnerWedge<Row>(OwnSetting("CashFeatureAnalyticsParam"), *data);
    }
};

template <class Row> class PotWheelFreeGameLogic : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    // Whether this was the last free spin. The free game with pots ends early if there is a pot in every cell. The reply then says that no
    // free spins are left.
    bool IsLastSpin() const override {
        const auto data = Data<PotWheelSlotDataSTO>();
        return (data && data->FeatureTypeEnum() == PotWheelFeatureType::SwiftPot && data->NumberOfFreeSpins == 0) ||
               BaseFreeGameLogicController::IsLastSpin();
    }

    std::string ExtraAnalyticsParam() const override {
        using enum PotWheelFeatureType;
        const auto data = Data<PotWheelSlotDataSTO>();
        const PotWheelFeatureType type = data ? data->FeatureTypeEnum() : None;
        if (type == SwiftPot && IsLastSpin())
            return Format(OwnSetting("SwiftPotFeatureAnalyticsParam"), Text::Split(Text::TrimView(data->StickyMap, ","), ',').Count());
        if (type == WildX) return DescribeInnerWedge<Row>(OwnSetting("WildXFeatureAnalyticsParam"), *data);
        return type == SuperWheel ? Format(OwnSetting("SuperWheelFeatureAnalyticsParam"), data->CurrentMaxWheelValue) : "";
    }
};

}
