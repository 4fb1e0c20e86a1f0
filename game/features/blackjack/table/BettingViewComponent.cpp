#include "game/features/blackjack/table/BettingViewComponent.h"

#include "engine/core/values/Saturate.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(BettingViewComponent)

bool BettingViewComponent::IsValidComponent() {
    if (Base::IsValidComponent()) return true;
    GameEngine::LogError("Invalid component [{0}] please validate all required parameters are set", GetClass().Name());
    return false;
}

void BettingViewComponent::Populate(std::int64_t tableMinBet, List<std::int64_t> multipliers, std::string upSoundId,
                                    std::string downSoundId) {
    minBet = tableMinBet;
    betMultipliers = std::move(multipliers);
    betUpSoundId = std::move(upSoundId);
    betDownSoundId = std::move(downSoundId);
    SetBet(minBet);
    moreButton->SetOnClick({this, [this] { BetBy(1); }});
    lessButton->SetOnClick({this, [this] { BetBy(-1); }});
    ToggleInteraction(true);
}

void BettingViewComponent::SetBet(std::int64_t bet) {
    currentBet = std::max(minBet, bet);
    betText->SetText(FormatCount(currentBet));
}

void BettingViewComponent::BetBy(int delta) {
    if (!betMultipliers.HasIndex(currentMultiplierIndex + delta)) return;
    SetMultiplierIndex(currentMultiplierIndex + delta);
    AudioUtils::PlayAudioClip(delta > 0 ? betUpSoundId : betDownSoundId);
    onChange(delta, currentMultiplierIndex);
}

void BettingViewComponent::SetMultiplierIndex(int index) {
    SetBet(Saturate::Multiply(minBet, betMultipliers[index]));
    currentMultiplierIndex = index;
    CheckButtonsInteractionSanity();
}

BetStep BettingViewComponent::LowerBet() const { return StepToLowerBet(minBet, betMultipliers, currentMultiplierIndex); }

void BettingViewComponent::ToggleInteraction(bool isOn) {
    isInteractionEnabled = isOn;
    CheckButtonsInteractionSanity();
}

void BettingViewComponent::CheckButtonsInteractionSanity() {
    lessButton->SetInteractable(isInteractionEnabled && currentMultiplierIndex > 0);
    moreButton->SetInteractable(isInteractionEnabled && currentMultiplierIndex < betMultipliers.Count() - 1);
}

}
