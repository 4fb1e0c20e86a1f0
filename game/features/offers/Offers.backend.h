#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Server {

// The active offers that run now, each with the times of this run, whether or not the calling player gets them. An event lists its own.
List<Ptr<Corvane::StoreOfferTO>> RunningOffers(Call& call);
// Whether the product is one of its own, or one that its selector may choose.
bool OfferSells(Call& call, const Corvane::StoreOfferTO& offer, const std::string& productId);

}
