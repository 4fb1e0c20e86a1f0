#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct StoreShare {
    JsonValue StoreOffers = JsonValue::Array(), StoreSale = JsonValue::Array(), OfferUpSellConfig;
    std::string RecentTransactions;

    FIELDS(StoreShare, void, StoreOffers, StoreSale, OfferUpSellConfig, RecentTransactions)
};

}
