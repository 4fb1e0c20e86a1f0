#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/cash/queues/QueueRecords.h"

namespace Com::Velquor::Corvane {

// Wherever the placeholder (the "reveal symbol") has landed, shows the symbol that the reply names for this spin.
template <class Mode> class QueueLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (const auto data = this->template Data<QueueSlotDataSTO>())
            shown.Symbol(this->OwnSetting("RevealSymbolId"), data->RevealSymbolId);
    }
};

using QueueBaseLogic = QueueLogic<BaseGameLogicController>;

// The logic of the free game. At its end, it hands its last record to the base game, which so goes on with the same prizes in the queues.
class QueueFreeLogic : public QueueLogic<BaseFreeGameLogicController> {
public:
    using QueueLogic::QueueLogic;

    void GameEnded() override {
        QueueLogic::GameEnded();
        BaseGameLogicController()->SetCurrentSpinData(CurrentSpinData());
    }
};

}
