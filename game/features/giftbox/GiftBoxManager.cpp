#include "game/features/giftbox/GiftBoxManager.h"

#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/giftbox/GiftBoxState.h"
#include "game/hud/rewards/Payout.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::GiftBox, RegisterNew<GiftBoxManager, IGiftBox>);

const WaitingCoins waitingGift(5, {.icon = "iconGift", .name = "GiftButtonLabel", .window = nullptr, .find = [] {
                                       const auto* box = GameEngine::FindService<GiftBoxManager>();
                                       return box && box->IsGiftBoxReady() ? std::optional(box->GiftBoxValue()) : std::nullopt;
                                   }});

constexpr BackendService<GiftBoxResponse> ClaimGiftBoxService{"giftBoxService", "claimGiftBox"};

}

std::int64_t GiftBoxManager::GiftBoxValue() const {
    return GameEngine::HasStateController<GiftBoxState>() ? GameEngine::GetStateController<GiftBoxState>()->GiftBoxValue() : 0;
}

// Sends only one request at a time, as a second one would find the box empty.
void GiftBoxManager::RequestOpenGiftBox(Delegate<void()> onDone) {
    if (!IsGiftBoxReady() || claiming) return onDone();
    claiming = Routines::Start(Claim(std::move(onDone)));
}

Routine GiftBoxManager::Claim(Delegate<void()> onDone) {
    auto claim = ClaimGiftBoxService({.hasSpinner = false});
    co_await claim;
    if (claim) OnClaimed(*claim.Reply());
    onDone();
}

void GiftBoxManager::OnClaimed(const GiftBoxResponse& reply) {
    GameEngine::GetStateController<GiftBoxState>()->SetGiftBoxValue(reply.GiftBoxValue);
    if (reply.AwardedCoins <= 0) return CorvaneEngine::PlayerStats()->OnCoinsDiffer(); // another device of the player has claimed the coins
    Payout payout;
    payout.Store(GameSettings().RegularCurrencyId(), reply.AwardedCoins);
    payout.Fly();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordGiftboxClaim(reply.AwardedCoins);
    GameEngine::Dispatch<BaseGameEvent>(GiftBoxEvents::GiftBoxOpened);
}

}
