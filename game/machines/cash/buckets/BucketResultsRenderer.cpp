#include "game/machines/cash/buckets/BucketMachineView.h"

namespace Com::Velquor::Corvane {

// Counts the win box on from what the buckets have brought there.
class BucketResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    std::int64_t PreviousSpinAccumulatedWinnings() const override {
        return Saturate::Add(Base::PreviousSpinAccumulatedWinnings(), Cast<BucketMachineView>(parentMachineView)->CollectedWinnings());
    }

    bool IsManualRacking() const override {
        if (!onlyBucketsPayInFreeGame || !parentMachineView->IsInFreeGame()) return Base::IsManualRacking();
        return !parentMachineView->HasJackpotWins();
    }

protected:
    // The top bar's coins take the win tune's time, the win box only a second.
    void TweenWinningsText(float duration) override {
        Base::TweenWinningsText(duration);
        WinMeter().CountTo(AccumulatedWinnings(), 1, {this, [this] { OnWinsTextTweenCompleted(); }});
    }

private:
    bool onlyBucketsPayInFreeGame = false;

    FIELDS(BucketResultsRenderer, BaseSlotSymbolsResultRenderer, onlyBucketsPayInFreeGame)
};

COMPONENT(BucketResultsRenderer)

}
