#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/wheels/offerGame/OfferRecords.h"

namespace Com::Velquor::Server {

// Makes random offers out of the prizes on `board`, and keeps the round open until the player takes one. The client numbers the board's
// prizes from `firstStop` on. For each credit of a prize, he gets the bet's multiplier times `factor` coins.
void DealOffers(Spin& spin, const List<Corvane::Backend::OfferStop>& board, int firstStop = 0, std::int64_t factor = 1);

}
