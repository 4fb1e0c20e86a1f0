#pragma once
#include "game/machines/kit/collect/TransferLogic.h"

namespace Com::Velquor::Corvane {

// The logic of machines on which some wilds land with a multiplier, and some moose land as golden ones. On the strips these are
// placeholders, and the reply names the symbols that replace them.
template <class Mode, Transfers transfers> class GoldenMooseLogic : public TransferLogic<Mode, transfers> {
public:
    using TransferLogic<Mode, transfers>::TransferLogic;

protected:
    bool IsPlaceholder(const std::string& id) const override {
        return id == this->OwnSetting("WildMultiplierPrefix") || id == this->OwnSetting("MooseSymbolId");
    }
};

// After the last free spin, tells analytics how many golden moose the free game has collected.
class GoldenMooseFreeLogic : public GoldenMooseLogic<BaseFreeGameLogicController, Transfers::Counted> {
public:
    using GoldenMooseLogic::GoldenMooseLogic;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<GoldenSlotDataSTO>();
        return data->NumberOfFreeSpins != 0 ? "" : AnalyticsKey() + ToText(data->NumberOfGoldenSymbols);
    }

protected:
    virtual std::string AnalyticsKey() const = 0;
};

}
