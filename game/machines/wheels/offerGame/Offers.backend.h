#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/wheels/offerGame/OfferRecords.h"

namespace Com::Velquor::Server {

// Makes random offers out of the prizes on `board`, and keeps the round open until the player takes one. A prize of 1 is worth `factor`
// times the bet's multiplier in coins. `firstStop` is the number that the client gives to the board's first prize.
void DealOffers(Spin& spin, const List<Corvane::Backend::OfferStop>& board, int firstStop = 0, std::int64_t factor = 1);

}
