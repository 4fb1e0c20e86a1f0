#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Server {

// The active offers that run now, each with the times of this run, whether or not the calling player gets them. An event lists its own.
List<Ptr<Corvane::StoreOfferTO>> RunningOffers(Call& call);
// Whether the offer sells the product itself, or its selector may choose it.
bool OfferSells(Call& call, const Corvane::StoreOfferTO& offer, const std::string& productId);

}
