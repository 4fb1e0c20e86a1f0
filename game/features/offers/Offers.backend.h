#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Server {

// All offers that run now, with the times of their current run. Some may not be meant for the calling player. Leaves out the offers of
// events, which the events' own features list (`OfferSource`).
List<Ptr<Corvane::StoreOfferTO>> RunningOffers(Call& call);
// Whether the offer can sell the product. Some offers choose one of several products, by what the player has bought before. They can sell
// each of these products.
bool OfferSells(Call& call, const Corvane::StoreOfferTO& offer, const std::string& productId);

}
