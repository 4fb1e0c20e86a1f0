#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/RiverIdol/RiverIdolSettings.h"
#include "game/machines/cash/RiverIdol/RiverIdolSlotDataSTO.h"
#include "game/machines/cash/queues/QueueLogic.h"
#include "game/machines/cash/queues/QueueMachineView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::RiverIdol {

PLAIN_ROW(RiverIdolJewelMatrixVO, QueuePrizeVO)
CONFIG_TABLE(RiverIdolJewelMatrix, RiverIdolJewelMatrixVO)

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
struct RiverIdolFGReelWeightsVO : BaseValueObject {
    std::string ReelSetId;
    bool Reel2 = false, Reel3 = false, Reel4 = false;

    FIELDS(RiverIdolFGReelWeightsVO, BaseValueObject, ReelSetId, Reel2, Reel3, Reel4)
};
CONFIG_TABLE(RiverIdolFGReelWeights, RiverIdolFGReelWeightsVO)

// The logic of the free game. Its strips have no reveal symbols, as these would look like the symbol that the reply names without counting
// as that.
class RiverIdolFreeGameLogicController : public QueueFreeLogic {
public:
    using QueueFreeLogic::QueueFreeLogic;

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsDrawn()) QueueFreeLogic::Replace(shown);
    }
};

MACHINE(RiverIdol, QueueBaseLogic, RiverIdolFreeGameLogicController)

// A jewel that waits over a reel until the player wins it. Several wait in a queue; all but the first are dark.
class RiverIdolJewelSymbolView : public QueuedPrizeView {
public:
    void SetIsFront(bool isFront) override {
        dimmer->SetAlpha(isFront ? 0 : 1);
        ToggleShine(false, false);
    }

    void ToggleShine(bool isOn, bool playsSound) override {
        shine->SetActive(isOn);
        if (!isOn || !playsSound) return;
        AudioUtils::PlayAudioClip(IsJackpot() ? GameSettings().RiverIdolGemJpCollectSoundId()
                                              : GameSettings().RiverIdolGemCollectSoundId());
    }

private:
    Ref<CanvasGroup> dimmer;
    Ref<SceneObject> shine;

    FIELDS(RiverIdolJewelSymbolView, QueuedPrizeView, dimmer, shine)
};

// If a butterfly lands on the first reel, each frog idol wins the jewel that waits over its reel.
class RiverIdolMachineView : public QueueMachineView {
public:
    const char* LayoutName() const override { return "JewelSymbol"; }

protected:
    List<Ptr<QueuePrizeVO>> CreatePrizes() const override { return PrizesOfTable<RiverIdolJewelMatrixVO>(); }
    void ShiftQueues() override {
        Base::ShiftQueues();
        AudioUtils::PlayAudioClip(GameSettings().RiverIdolGemMoveSoundId());
    }

    FIELDS(RiverIdolMachineView, QueueMachineView)
};

// The message before the free game. While it hides the reels, the jewels that wait over them are replaced by those of the free game.
class RiverIdolFreeIntroSequenceView : public BaseFreeGameIntroSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Insert(0, {Step::Message, At(0), Music(GameSettings().RiverIdolFreeGameIntroSoundId())});
        rows.Insert(1, {Step::Message, At(StageVeil::ClosedTime), {this, &RiverIdolFreeIntroSequenceView::ShowJewels}});
        return rows;
    }

private:
    void ShowJewels() {
        const auto machine = Cast<RiverIdolMachineView>(OwnerMachineView());
        if (machine->Data<RiverIdolSlotDataSTO>()->FGTriggered) machine->PopulateQueues();
    }

    FIELDS(RiverIdolFreeIntroSequenceView, BaseFreeGameIntroSequenceView)
};

COMPONENT(RiverIdolJewelSymbolView)
COMPONENT(RiverIdolMachineView)
COMPONENT(RiverIdolFreeIntroSequenceView)

}
