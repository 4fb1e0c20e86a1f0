#include "game/casino/registry/Machine.h"
#include "game/machines/respins/SparklerMax/SparklerMaxSettings.h"
#include "game/machines/respins/twin/TwinGridMachineView.h"

namespace Com::Velquor::Corvane::Backend {

// These fields are part of the reply's format, but the game doesn't use them.
struct SparklerMaxSlotDataSTO : TwinGridSlotDataSTO {
    int NumberOfAdditionalRespinSymbols = 0;
    bool IsPlatinumJPRewarded = false;
    std::int64_t PlatinumJPWinAmount = 0, MaxJPWinAmount = 0;

    FIELDS(SparklerMaxSlotDataSTO, TwinGridSlotDataSTO, NumberOfAdditionalRespinSymbols, IsPlatinumJPRewarded, PlatinumJPWinAmount,
           MaxJPWinAmount)
};

}

namespace Com::Velquor::Corvane::SparklerMax {

MACHINE(SparklerMax, TwinGridLogic<BaseRespinBaseGameLogicController>, TwinGridLogic<BaseRespinFreeGameLogicController>)

class SparklerMaxMachineView : public TwinGridMachineView {
public:
    void EndRespinGame() override {
        const bool isInFreeGame = IsInFreeGame();
        Base::EndRespinGame();
        if (isInFreeGame && IsHyperBonusOffered()) hyperBonusContainer->SetActive(true);
    }

protected:
    std::string ExtraAnalyticsText() const override {
        const std::int64_t multiplier = Record()->HyperBonusMultiplier;
        return Format(GameSettings().SparklerMaxMaxAnalyticsExtraParam(), multiplier < 1 ? "N/A" : ToText(multiplier));
    }

    FIELDS(SparklerMaxMachineView, TwinGridMachineView)
};

COMPONENT(SparklerMaxMachineView)

}
