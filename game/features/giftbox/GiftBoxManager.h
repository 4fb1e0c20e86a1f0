#pragma once
#include "engine/core/Routine.h"
#include "game/features/giftbox/GiftBoxContract.h"
#include "game/features/giftbox/GiftBoxRecords.h"

namespace Com::Velquor::Corvane {

class GiftBoxManager : public Object, public virtual IGiftBox {
public:
    std::int64_t GiftBoxValue() const;
    bool IsGiftBoxReady() const override { return GiftBoxValue() != 0; }

    // Asks the backend for the gift box's coins. Always calls `onDone`, but sends `GiftBoxOpened` only if the player gets coins.
    void RequestOpenGiftBox(Delegate<void()> onDone = {});

    void Destroy() override {}

private:
    Routine Claim(Delegate<void()> onDone);
    void OnClaimed(const GiftBoxResponse& reply);

    Running claiming;
};

}
