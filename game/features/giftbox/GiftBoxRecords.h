#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// What the reply `FetchPlayerServiceResponse` says about the gift box.
struct GiftBoxSlice {
    std::int64_t GiftBoxValue = 0;
    std::int64_t GiftBoxFullAt = 0; // Unix milliseconds

    FIELDS(GiftBoxSlice, void, GiftBoxValue, GiftBoxFullAt)
};

struct GiftBoxResponse : BaseServiceResponse {
    std::int64_t AwardedCoins = 0;
    std::int64_t GiftBoxValue = 0; // the coins that are in the box now

    FIELDS(GiftBoxResponse, BaseServiceResponse, AwardedCoins, GiftBoxValue)
};

}
