#include "game/casino/registry/Machine.h"
#include "game/machines/classic/ClassicMachineView.h"
#include "game/machines/classic/ScorchPepper/ScorchPepperSettings.h"

namespace Com::Velquor::Corvane::ScorchPepper {

using ScorchPepperSlotDataSTO = BaseSlotDataSTO;
MACHINE(ScorchPepper)

// A classic machine with a pepper beside it, which dances when a jackpot is won.
class ScorchPepperMachineView : public ClassicMachineView {
protected:
    void SetMachineState(MachineStates state) override {
        Base::SetMachineState(state);
        const bool isJackpot = state == MachineStates::Win && Data()->ProgressivesWins > 0;
        mascotSkeleton->Play(isJackpot ? "JackpotWin" : "GameTile", {}, {}, true);
    }

private:
    Ref<SkeletonAnimationControllerComponent> mascotSkeleton;

    FIELDS(ScorchPepperMachineView, ClassicMachineView, mascotSkeleton)
};

// A reel that finds the symbols of its result by their positions on the strip.
class ScorchPepperReelView : public BaseReelView {
protected:
    bool IsCurrentResultSymbol(const BaseReelSymbolComponent& view) const override {
        const auto& indices = ActiveController()->CurrentSpinIndices();
        return indices.HasIndex(ReelNumber()) && indices[ReelNumber()].Contains(view.Index());
    }

    FIELDS(ScorchPepperReelView, BaseReelView)
};

// A symbol, or the blank between two symbols, which is never animated.
class ScorchPepperReelSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleAnimation(bool animating) override {
        if (!isBlank) Base::ToggleAnimation(animating);
    }

private:
    bool isBlank = false;

    FIELDS(ScorchPepperReelSymbolView, BaseReelSymbolComponent, isBlank)
};

COMPONENT(ScorchPepperMachineView)
COMPONENT(ScorchPepperReelView)
COMPONENT(ScorchPepperReelSymbolView)

}
