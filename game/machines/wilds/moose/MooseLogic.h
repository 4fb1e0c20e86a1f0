#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/moose/MooseRecords.h"

namespace Com::Velquor::Corvane {

// Lets a placeholder roll in as the form that the reply names for its place on the strip. The last entry for a place wins.
inline void DrawTransfer(Shown& shown, const MooseSlotDataSTO& data) {
    for (const auto& transfer : data.TransferSymbolsInfo)
        if (transfer && shown.IsOnStrip(Rules::CellText::Read(transfer->Location).At(0, {-1}).col, transfer->ResultIndex))
            shown.As(transfer->Id);
}

// Whether a logic's own grid has the forms too, or the strips' placeholders.
enum class Transfers { OnlyDrawn, Counted };

// A mode whose wilds may land with a multiplier, and whose moose may land golden.
template <class Mode, Transfers transfers> class GoldenMooseLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        const auto data = this->template Data<MooseSlotDataSTO>();
        if (data->TransferSymbolsInfo.IsEmpty()) return;
        if (!shown.IsDrawn()) {
            if (transfers == Transfers::Counted) shown.Entries(data->TransferSymbolsInfo);
        } else if (shown.Id() == this->OwnSetting("WildMultiplierPrefix") || shown.Id() == this->OwnSetting("MooseSymbolId")) {
            DrawTransfer(shown, *data);
        }
    }
};

// Its last spin tells analytics how many golden moose were collected.
class GoldenMooseFreeLogic : public GoldenMooseLogic<BaseFreeGameLogicController, Transfers::Counted> {
public:
    using GoldenMooseLogic::GoldenMooseLogic;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<GoldenMooseSlotDataSTO>();
        return data->NumberOfFreeSpins != 0 ? "" : AnalyticsKey() + ToText(data->NumberOfGoldenSymbols);
    }

protected:
    virtual std::string AnalyticsKey() const = 0;
};

}
