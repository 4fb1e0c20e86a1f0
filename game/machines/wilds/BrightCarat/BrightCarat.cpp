#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/BrightCarat/BrightCaratSettings.h"
#include "game/machines/wilds/BrightCarat/BrightCaratSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::BrightCarat {

// Marks the symbols that carry a multiplier.
class BrightCaratBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

protected:
    void Replace(Shown& shown) const override {
        const auto entry = Data<BrightCaratSlotDataSTO>()->MultiplierMapInfo.Find([&](const auto& info) {
            return info && shown.IsOnStrip(Rules::CellText::Read(info->Location).At(0, {-1}).col, info->ResultIndex);
        });
        if (entry) shown.SetMark(entry->CurrentMultiplier);
    }
};

MACHINE(BrightCarat, BrightCaratBaseGameLogicController)

// A symbol with a badge for each multiplier that it can carry.
class BrightCaratReelSymbolView : public BaseReelSymbolComponent {
public:
    static constexpr int winningMultipliers[] = {2, 3, 5};

    bool IsValidComponent() override {
        return multipliersChildObject.Count() == std::ssize(winningMultipliers) && Base::IsValidComponent();
    }

    void ShowMark(std::int64_t multiplier) override {
        multiplierParent->SetActive(std::ranges::count(winningMultipliers, multiplier) > 0);
        for (int i = 0; i < multipliersChildObject.Count(); ++i) multipliersChildObject[i]->SetActive(winningMultipliers[i] == multiplier);
    }

private:
    Ref<SceneObject> multiplierParent;
    List<Ref<SceneObject>> multipliersChildObject;

    FIELDS(BrightCaratReelSymbolView, BaseReelSymbolComponent, multiplierParent, multipliersChildObject)
};

// Five reels under a logo that gives a win away from the first reel's stop on.
class BrightCaratMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        PlayLogo("Idle");
        iconeFiveAnimator->SetBool("isFive", true);
    }

    void StartSpin() override {
        Base::StartSpin();
        PlayLogo("Idle");
    }

    void OnReelStopped(Ref<IReelView> reelView) override {
        Base::OnReelStopped(std::move(reelView));
        PlayLogo(Data()->MatchesWins >= 1 ? "animation" : "Idle");
    }

private:
    void PlayLogo(const char* state) { topLogoSkeletonAnimation->Play(state, {}, {}, true); }

    Ref<Skeleton4AnimationControllerComponent> topLogoSkeletonAnimation;
    Ref<Animator> iconeFiveAnimator;

    FIELDS(BrightCaratMachineView, BaseSlotsMachineView, topLogoSkeletonAnimation, iconeFiveAnimator)
};

COMPONENT(BrightCaratReelSymbolView)
COMPONENT(BrightCaratMachineView)

}
