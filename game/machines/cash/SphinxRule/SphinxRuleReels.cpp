#include "game/machines/cash/SphinxRule/SphinxRuleReels.h"

namespace Com::Velquor::Corvane::SphinxRule {

COMPONENT(SphinxRuleReelSymbolView)

void SphinxRuleReelSymbolView::ShowPayLineMultiplier(int multiplier) {
    payLineMultiplierText->SetText(Format("×{0}", multiplier));
    payLineMultiplier->SetActive(multiplier > 1);
}

void SphinxRuleReelSymbolView::OnReturnedToPool() {
    ResetSymbolState();
    Base::OnReturnedToPool();
}

void SphinxRuleReelSymbolView::ResetSymbolState() {
    ShowPayLineMultiplier(1);
    if (!IsWild()) return;
    HideCashpotStar();
    SetValueText("");
    UseRenderTarget(SphinxRuleWildAnimationEnum::None);
}

void SphinxRuleReelSymbolView::UseRenderTarget(SphinxRuleWildAnimationEnum layer) { wildAnimator->SetInteger("Layer", int(layer)); }

void SphinxRuleReelSymbolView::SetValueText(const std::string& text) { valueText->SetText(text); }

void SphinxRuleReelSymbolView::AnimateCashpotStar(Vec2 target, float seconds) {
    cashpotStar->SetWorldPosition(cashpotStarTarget->WorldPosition());
    cashpotStar->SetActive(true);
    starFlight = Tween::MoveWorld(cashpotStar, target, seconds).Ease(Ease::InQuad);
}

void SphinxRuleReelSymbolView::HideCashpotStar() {
    starFlight.Kill();
    cashpotStar->SetActive(false);
    cashpotStar->SetWorldPosition(cashpotStarTarget->WorldPosition());
}

}
