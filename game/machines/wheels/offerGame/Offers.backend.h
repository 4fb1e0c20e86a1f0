#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/wheels/offerGame/OfferRecords.h"

namespace Com::Velquor::Server {

// Makes random offers, each of several prizes from `board`, and keeps the round open until the player takes one. An offer pays the credits
// of its prizes, times the bet's multiplier and `factor`. The client numbers the board's prizes from `firstStop` on.
void DealOffers(Spin& spin, const List<Corvane::Backend::OfferStop>& board, int firstStop = 0, std::int64_t factor = 1);

}
