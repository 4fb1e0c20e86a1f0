#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Server {

// All active offers that run now, with the times of their current run. The calling player may not get all of them. Leaves out the offers of
// events.
List<Ptr<Corvane::StoreOfferTO>> RunningOffers(Call& call);
// Whether the offer sells the product. A dynamic offer sells each product that it may choose.
bool OfferSells(Call& call, const Corvane::StoreOfferTO& offer, const std::string& productId);

}
