#include "game/features/giftbox/GiftBoxState.h"

#include "framework/core/GameEngine.h"
#include "game/features/giftbox/GiftBoxContract.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(GiftBoxState)

void GiftBoxState::SetGiftBoxValue(std::int64_t value) {
    if (std::exchange(giftBoxValue, value) != value) GameEngine::Dispatch<BaseGameEvent>(GiftBoxEvents::GiftBoxChanged);
}

void GiftBoxState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    const std::int64_t value = reply.Shares.As<GiftBoxShare>()->GiftBoxValue;
    if (road == RecordsRoad::Fetch) giftBoxValue = value;
    else SetGiftBoxValue(value);
}

}
