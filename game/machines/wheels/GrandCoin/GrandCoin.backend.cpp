#include "game/machines/wheels/offerGame/Offers.backend.h"

namespace Com::Velquor::Server::GrandCoin {

namespace {

void SettleGrandCoinSpin(Spin& spin) {
    if (spin.step.own != "offers") return;
    List<Corvane::Backend::OfferStop> board;
    for (const auto& [id, row] : spin.machine.plan.tables["GrandCoinFeatureStopsInfo"].Members())
        board.Add({row["IsMultiplier"] == true, row["Value"].AsInt64()});
    DealOffers(spin, board);
}

const MachineHooks grandCoinHooks("GrandCoin", {.settle = SettleGrandCoinSpin});

}

}
