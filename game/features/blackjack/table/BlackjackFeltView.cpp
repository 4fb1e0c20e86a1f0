#include "game/features/blackjack/table/BlackjackFeltView.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/animation/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/CorvaneEngine.h"
#include "game/features/blackjack/table/BlackjackPlayerView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BlackjackFeltView)

void BlackjackFeltView::OnComponentReady() {
    BlackjackPlayerView::SetBetIcon(betIcon);
    betSpot->SetActive(false);
    gain->SetActive(false);
}

void BlackjackFeltView::ShowBetSpot() { betSpot->SetActive(true); }

void BlackjackFeltView::ShowBet(std::int64_t bet, float height) {
    ImageExtension::LoadSprite(betChips, Format("betChips{0}", 1 + int(std::lround(height * (ChipPictures - 1)))));
    betSum->SetText(FormatCount(bet));
    betAnimator->SetTriggerIfActive("Hop");
}

// Counts the gain up from 0. This takes 0.8 to 3 seconds: the higher the gain compared to the bet, the longer.
void BlackjackFeltView::ShowGain(std::int64_t amount, std::int64_t bet) {
    if (amount < 1) return;
    const double bets = std::clamp(double(amount) / double(std::max<std::int64_t>(bet, 1)), 1., 10.);
    words->SetActive(false);
    gain->SetActive(true);
    Label* sum = gainSum.Get();
    Tween::Count(0, amount, float(0.8 + (bets - 1) * 0.24), {sum, [sum](std::int64_t value) { sum->SetText("+" + FormatCount(value)); }});
    if (!CorvaneEngine::IsInvitational()) gainCoins->Emit(int(10 + bets * 5));
}

void BlackjackFeltView::Clear() {
    betAnimator->SetTriggerIfActive("Deal");
    gain->SetActive(false);
    words->SetActive(true);
}

}
