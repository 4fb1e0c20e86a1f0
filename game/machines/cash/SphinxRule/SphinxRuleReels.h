#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SphinxRule {

// What the wild shows: itself, as it thinks, its star, its coins, and itself again once these have left it.
ENUM(SphinxRuleWildAnimationEnum, None, Asked, WildCashpot, WildCredit, Emptied)

// A symbol with a badge for the lines that a wild multiplies. The wild also hides coins, or a star, which can leave it.
class SphinxRuleReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsWild() const { return bool(wildAnimator); }

    // The badge is shown from 2 on.
    void ShowPayLineMultiplier(int multiplier);
    // Takes the badge away, and shows a wild as it has landed.
    void ResetSymbolState();
    void OnReturnedToPool() override;

    // These are for the wild only.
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
