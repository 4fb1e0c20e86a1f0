#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SphinxRule {

// What a wild shows. `None`: a plain wild. `Asked`: the wild just before it reveals what it hides. `WildCashpot`: a star. `WildCredit`:
// coins. `Emptied`: the wild again, once the star or the coins have flown away.
ENUM(SphinxRuleWildAnimationEnum, None, Asked, WildCashpot, WildCredit, Emptied)

// A symbol with a badge, which can show the multiplier of the winning line. A wild can also reveal what it hides: coins, or a star for the
// free game's meter.
class SphinxRuleReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsWild() const { return bool(wildAnimator); }

    // Shows the multiplier in the symbol's badge. 1 hides the badge.
    void ShowPayLineMultiplier(int multiplier);
    // Hides the badge, and the coins or the star that a wild has revealed.
    void ResetSymbolState();
    void OnReturnedToPool() override;

    // The functions below are for wilds only.
    void UseRenderTarget(SphinxRuleWildAnimationEnum layer);
    void SetValueText(const std::string& text);
    Vec2 ValueTextPosition() const { return valueText->OwnerSceneObject().WorldPosition(); }
    void AnimateCashpotStar(Vec2 target, float seconds);
    void HideCashpotStar();

private:
    Tween starFlight;

    Ref<SceneObject> payLineMultiplier;
    Ref<Label> payLineMultiplierText;
    Ref<Animator> wildAnimator;
    Ref<Label> valueText;
    Ref<SceneObject> cashpotStar, cashpotStarTarget;

    OPTIONAL(wildAnimator, valueText, cashpotStar, cashpotStarTarget)
    FIELDS(SphinxRuleReelSymbolView, BaseReelSymbolComponent, payLineMultiplier, payLineMultiplierText, wildAnimator, valueText,
           cashpotStar, cashpotStarTarget)
};

}
