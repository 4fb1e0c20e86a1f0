#include "game/machines/wheels/offerGame/Offers.backend.h"

#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/slots/BattleReferee.h"
#include "backend/slots/SlotsService.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

using Corvane::Backend::FeatureRewardSelectionServiceResponse;
using Corvane::Backend::OfferSlotDataSTO;
using Corvane::Backend::OfferStop;

void DealOffers(Spin& spin, const List<OfferStop>& board, int firstStop, std::int64_t factor) {
    List<int> places;
    for (int place = 0; place < board.Count(); ++place) places.Add(place);

    const int tryAgains = spin.NumbersIn("FeatureTotalOffer").First();
    for (int offer = 0; offer <= tryAgains; ++offer) {
        spin.random.Shuffle(places);
        List<OfferStop> stops;
        List<std::string> numbers;
        for (int i = 0; i < OfferStop::InOffer; ++i) {
            stops.Add(board[places[i]]);
            numbers.Add(ToText(firstStop + places[i]));
        }
        spin.Record<OfferSlotDataSTO>().FeatureStops.Add(Text::Join(numbers, "@"));
        spin.round.offers.Add(Saturate::Multiply(WorthOf(stops), Saturate::Multiply(spin.round.multiplier, factor)));
    }
}

namespace {

FeatureRewardSelectionServiceResponse SelectReward(Call& call, const std::string& slotConfigId, int rewardIndex) {
    const Ptr<SlotSession> session = call.Player().Get<SlotSession>();
    if (session->title != slotConfigId || !session->round || !session->round->offers.HasIndex(rewardIndex))
        RefuseDeviceBehind("There is no such offer");
    TakeTurnAtSlots(call, Turn::GoOn);
    const Round round = *std::exchange(session->round, {});

    FeatureRewardSelectionServiceResponse reply;
    const std::int64_t coins = reply.FeatureRewardAmount = round.offers[rewardIndex];
    if (round.IsForChips()) Account(call).AppendInvitationalCurrency(coins);
    else Account(call).Win(coins);
    for (const SpinHook* hook : SpinHook::All())
        if (hook->set.offerTaken) hook->set.offerTaken(call, round, coins);
    return reply;
}

const ServiceMethod grandCoinSelect("slotsService/grandCoinFeatureRewardSelect", SelectReward, RunsOnce);
const ServiceMethod zanyCoinSelect("slotsService/zanyCoinFeatureRewardSelect", SelectReward, RunsOnce);

}

}
