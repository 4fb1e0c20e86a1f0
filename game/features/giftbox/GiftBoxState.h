#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/giftbox/GiftBoxRecords.h"

namespace Com::Velquor::Corvane {

class GiftBoxState : public FeatureState {
public:
    GiftBoxState() : FeatureState(Place{30}) {}

    std::int64_t GiftBoxValue() const { return giftBoxValue; }
    void SetGiftBoxValue(std::int64_t value);

private:
    void TakePayload(const FetchPlayerServiceResponse& reply) override;

    std::int64_t giftBoxValue = 0;
};

}
