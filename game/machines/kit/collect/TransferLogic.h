#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/kit/collect/TransferRecords.h"

namespace Com::Velquor::Corvane {

// Draws a placeholder as the symbol that the reply names for its place on the strip.
inline void DrawTransfer(Shown& shown, const TransferSlotDataSTO& data) {
    for (const auto& transfer : data.TransferSymbolsInfo)
        if (transfer && shown.IsOnStrip(Rules::CellText::Read(transfer->Location).At(0, {-1}).col, transfer->ResultIndex))
            shown.As(transfer->Id);
}

// Whether the symbol that the reply puts in place of a placeholder also counts in wins. With `OnlyDrawn` the reels only show it, and the
// placeholder itself counts.
enum class Transfers { OnlyDrawn, Counted };

// The logic of a base game or free game whose strips have placeholders, which land as the symbols that the reply names.
template <class Mode, Transfers transfers> class TransferLogic : public Mode {
public:
    using Mode::Mode;

protected:
    virtual bool IsPlaceholder(const std::string& id) const = 0;

    void Replace(Shown& shown) const override {
        const auto data = this->template Data<TransferSlotDataSTO>();
        if (data->TransferSymbolsInfo.IsEmpty()) return;
        if (!shown.IsDrawn()) {
            if (transfers == Transfers::Counted) shown.Entries(data->TransferSymbolsInfo);
        } else if (IsPlaceholder(shown.Id())) {
            DrawTransfer(shown, *data);
        }
    }
};

}
