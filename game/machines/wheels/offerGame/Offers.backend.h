#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/wheels/offerGame/OfferRecords.h"

namespace Com::Velquor::Server {

// Draws the spin's offers from a board whose first stop has the number `firstStop`, and keeps the round open until one is taken. A credit
// is worth the bet's multiplier, times `factor`.
void DealOffers(Spin& spin, const List<Corvane::Backend::OfferStop>& board, int firstStop = 0, std::int64_t factor = 1);

}
