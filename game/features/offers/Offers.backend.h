#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Server {

// All active offers that run now, with the times of the current run, even if the calling player doesn't get them. Offers of events are left
// out.
List<Ptr<Corvane::StoreOfferTO>> RunningOffers(Call& call);
// Whether the offer sells the product, or may choose it as a dynamic offer.
bool OfferSells(Call& call, const Corvane::StoreOfferTO& offer, const std::string& productId);

}
