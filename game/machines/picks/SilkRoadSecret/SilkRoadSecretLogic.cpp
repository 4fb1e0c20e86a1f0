#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretSettings.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretSlotDataSTO.h"

namespace Com::Velquor::Corvane::SilkRoadSecret {

// The next three tables are part of the configuration's format, but the game doesn't use them, and the content has no rows for them.
struct SilkRoadSecretFGReelSetWeightsVO : BaseValueObject {
    int Index = 0, Reel1 = 0, Reel2 = 0, Reel3 = 0, Reel4 = 0, Reel5 = 0;

    FIELDS(SilkRoadSecretFGReelSetWeightsVO, BaseValueObject, Index, Reel1, Reel2, Reel3, Reel4, Reel5)
};
PLAIN_ROW(SilkRoadSecretHBReelHeightWeightsVO, SilkRoadSecretFGReelSetWeightsVO)
PLAIN_ROW(SilkRoadSecretJPRevealWeightVO, BaseValueObject)
CONFIG_TABLE(SilkRoadSecretFGReelSetWeights, SilkRoadSecretFGReelSetWeightsVO)
CONFIG_TABLE(SilkRoadSecretHBReelHeightWeights, SilkRoadSecretHBReelHeightWeightsVO)
CONFIG_TABLE(SilkRoadSecretJPRevealWeights, SilkRoadSecretJPRevealWeightVO)

// The free game's strips have a placeholder, the reveal symbol. The reply's `RevealSymbolId` takes its place.
template <class Mode> class SilkRoadSecretLogic : public Mode {
public:
    using Mode::Mode;

    // The number of columns. The configuration has more reels than that, as it lists each reel once for each of its heights.
    int NumberOfReels() const override { return SilkRoadSecretSlotDataSTO::Reels; }

protected:
    const SilkRoadSecretSlotDataSTO& Record() const {
        static const SilkRoadSecretSlotDataSTO& none = *new SilkRoadSecretSlotDataSTO;
        const auto data = this->template Data<SilkRoadSecretSlotDataSTO>();
        return data ? *data : none;
    }

    void Replace(Shown& shown) const override {
        if (shown.IsSwap() || (!shown.IsDrawn() && std::is_same_v<Mode, BaseGameLogicController>)) return;
        const std::string reveal = GameSettings().SilkRoadSecretRevealSymbolId();
        shown.Symbol(reveal, Record().RevealSymbolId);
        if (shown.IsDrawn()) shown.Symbol(reveal, GameSettings().SilkRoadSecretDummyReplacementSymbolId());
    }
};

using SilkRoadSecretBaseGameLogicController = SilkRoadSecretLogic<BaseGameLogicController>;

// The logic of the free game. The reply says how many rows each reel has, and that number decides from which set the reel's strip is taken.
class SilkRoadSecretFreeGameLogicController : public SilkRoadSecretLogic<BaseFreeGameLogicController> {
public:
    using SilkRoadSecretLogic::SilkRoadSecretLogic;

    int NumberOfRowsInReel(int reelIndex) const override { return Record().RowsOf(reelIndex); }

    ReelStrips GetPositionReelsSymbols(std::string_view) const override {
        ReelStrips strips;
        for (int reel = 0; reel < NumberOfReels(); ++reel)
            strips.Add(SilkRoadSecretLogic::GetPositionReelsSymbols(Record().ReelSetIdOf(reel))[reel]);
        return strips;
    }
};

MACHINE(SilkRoadSecret, SilkRoadSecretBaseGameLogicController, SilkRoadSecretFreeGameLogicController)

}
