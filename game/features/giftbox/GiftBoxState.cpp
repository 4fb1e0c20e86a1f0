#include "game/features/giftbox/GiftBoxState.h"

#include "framework/core/GameEngine.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/giftbox/GiftBoxContract.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(GiftBoxState)

void GiftBoxState::SetGiftBoxValue(std::int64_t value) {
    if (std::exchange(giftBoxValue, value) != value) GameEngine::Dispatch<BaseGameEvent>(GiftBoxEvents::GiftBoxChanged);
}

void GiftBoxState::TakePayload(const FetchPlayerServiceResponse& reply) {
    const Ptr<GiftBoxSlice> box = reply.Slices.As<GiftBoxSlice>();
    SetGiftBoxValue(box->GiftBoxValue);
    FetchAfter(DateTime::FromUnixMilliseconds(box->GiftBoxFullAt)); // fetches when the box is full, so that the top bar can show that
}

}
