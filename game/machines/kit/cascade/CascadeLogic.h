#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Corvane {

// What the `CascadeResultsRenderer` asks of a machine's logic, in the base game and in the free game.
class ICascadeLogicController {
public:
    virtual ~ICascadeLogicController() = default;
    virtual SlotPayResults GetPayResultFromInfo(const List<Ptr<SlotPayResultInfo>>& infos) const = 0;
};

// Makes the logic of a base game or free game pay the wins of all cascade steps together with the spin, when its reels stop.
template <class Mode> class CascadeLogic : public Mode, public ICascadeLogicController {
public:
    using Mode::Mode;

    SlotPayResults GetPayResultFromInfo(const List<Ptr<SlotPayResultInfo>>& infos) const override { return this->PayResultsOf(infos); }

protected:
    SlotPayResults PrePayRewards(SlotPayResults payResults) override {
        for (const WildFeatureInfo& step : this->template Data<CascadeSlotDataSTO>()->WildFeatureInfos)
            payResults.AddRange(GetPayResultFromInfo(step.WildFeaturePayResults));
        return Mode::PrePayRewards(std::move(payResults));
    }
};

}
