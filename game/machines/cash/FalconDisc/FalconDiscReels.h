#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/machines/cash/FalconDisc/FalconDiscSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::FalconDisc {

// A symbol of this machine. An orb shows its prize. All other symbols are dimmed in the free spins in which orbs stick.
class FalconDiscReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override;

    void ToggleSymbolDimmer(bool isDimmed) { symbolImage->SetColor(isDimmed && !isOrb ? Pale : Color::White()); }
    void OnReturnedToPool() override;

    bool IsOrb() const { return isOrb; }
    const FalconDiscTransferSymbol& Orb() const { return orb; }
    void SetOrbDisplay(const FalconDiscTransferSymbol& shown);
    // Shows a random prize on the orb. For orbs that pay nothing, as they only pass by on the turning reel or aren't in the reply.
    void SetNonWinOrbDisplay();
    void DisableAllOrbTextVisibility();
    void PlayOrbAnimation(std::string_view trigger) { orbAnimator->SetTriggerIfActive(trigger); }

private:
    static constexpr Color Pale{1, 1, 1, 0.3f};

    FalconDiscTransferSymbol orb;

    bool isOrb = false;
    Ref<Label> creditText, multiplierText, jackpotText;
    Ref<SceneObject> multiplierContainer;
    Ref<Animator> orbAnimator;

    OPTIONAL(creditText, multiplierText, jackpotText, multiplierContainer, orbAnimator)
    FIELDS(FalconDiscReelSymbolView, BaseReelSymbolComponent, isOrb, creditText, multiplierText, jackpotText, multiplierContainer,
           orbAnimator)
};

// A reel that shows each orb's prize. Stuck orbs stay in place while the reel spins.
class FalconDiscReelView : public BaseReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    void PlayLandingAnimation();
    // Starts or stops the animation of the orbs, wilds and scatters that have landed.
    void ToggleLandingSymbolAnimation(bool isOn);
    void PlayScatterWinAnimation();
    // Makes the orbs that the reply names for this reel stick to it. Those that stick already stay as they are.
    void UpdateStickySymbols();
    void UndimSymbols();

protected:
    void OnBounceDownComplete() override;

private:
    Ptr<const FalconDiscSlotDataSTO> Record() const { return ActiveController()->Data<FalconDiscSlotDataSTO>(); }
    SymbolViews LandingSymbols() const;
    bool ShouldDimSymbols() const;
    Ptr<FalconDiscTransferSymbol> OrbAt(int symbolIndex) const;

    FIELDS(FalconDiscReelView, BaseReelView)
};

}
