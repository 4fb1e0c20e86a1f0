#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Server {

// All active offers that run now, with the times of their current run. The calling player may not get all of them. Leaves out the offers of
// events.
List<Ptr<Corvane::StoreOfferTO>> RunningOffers(Call& call);
// Whether the offer can sell the product. Some offers choose their product by what the player has bought before: this is true for each that
// they can choose.
bool OfferSells(Call& call, const Corvane::StoreOfferTO& offer, const std::string& productId);

}
