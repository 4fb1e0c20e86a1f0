#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct GiftBoxEvents {
    static constexpr const char* GiftBoxChanged = "GiftBoxEvent.GiftBoxChanged";
    static constexpr const char* GiftBoxOpened = "GiftBoxEvent.GiftBoxOpened";
};

// The free gift that waits in the store now and then.
class IGiftBox : public virtual IGameService {
public:
    virtual bool IsGiftBoxReady() const = 0;
};

}
