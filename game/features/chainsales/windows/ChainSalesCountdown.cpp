#include "game/features/chainsales/windows/ChainSalesCountdown.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "game/features/chainsales/ChainSalesManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(ChainSalesCountdown)

void ChainSalesCountdown::Populate(Delegate<void()> action) {
    if (!ChainSales().EndTime()) return;
    onExpired = std::move(action);
    endEpochSecond = ChainSales().ActiveChainSalesInfoTO()->EndEpochSecond;
    GameEngine::AddOnUpdateListener({this, &ChainSalesCountdown::OnFrameUpdate});
}

void ChainSalesCountdown::OnFrameUpdate() {
    const auto info = ChainSales().ActiveChainSalesInfoTO();
    if (info && info->EndEpochSecond == endEpochSecond && !info->Time().HasEnded())
        return countdownTimerText->SetText(
            Format(GetLocalizedString("SpecialOfferTimeRemaining"), TimeSpanExtensions::ToFriendlyString(info->Time().TimeLeft())));

    countdownTimerText->SetText(GetLocalizedString("SpecialOfferLastChance"));
    GameEngine::RemoveOnUpdateListener({this, &ChainSalesCountdown::OnFrameUpdate});
    isExpired = true;
    onExpired();
}

}
