#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct GiftBoxEvents {
    static constexpr const char* GiftBoxChanged = "GiftBoxEvent.GiftBoxChanged";
    static constexpr const char* GiftBoxOpened = "GiftBoxEvent.GiftBoxOpened";
};

// The gift box in the store, which fills with free coins every few hours.
class IGiftBox : public virtual IGameService {
public:
    virtual bool IsGiftBoxReady() const = 0;
};

}
