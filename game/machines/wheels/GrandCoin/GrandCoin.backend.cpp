#include "game/machines/wheels/GrandCoin/GrandCoinRecords.h"
#include "game/machines/wheels/offerGame/Offers.backend.h"

namespace Com::Velquor::Server::GrandCoin {

namespace {

void Settle(Spin& spin) {
    if (spin.step.own != "offers") return;
    List<Corvane::Backend::OfferStop> board;
    for (const auto& [id, stop] : spin.Rows<Corvane::GrandCoinFeatureStopsInfoVO>()) board.Add({stop->IsMultiplier, stop->Value});
    DealOffers(spin, board);
}

const MachineHooks hooks("GrandCoin", {.settle = Settle});

}

}
