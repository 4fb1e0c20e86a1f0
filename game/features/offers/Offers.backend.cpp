#include "game/features/offers/Offers.backend.h"

#include "backend/Dates.h"
#include "backend/Schedule.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "game/features/offers/OffersRecords.h"
#include "game/features/piggybank/PiggyBankRecords.h"
#include "game/features/raids/server/Raider.backend.h"
#include "game/features/store/Store.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

struct PlayersOffers {
    Dictionary<std::string, std::int64_t> BoughtRuns; // by the offer's id: the start of the last run in which he bought it
    // The only offer that the player gets, if a developer has chosen one with the "offers" command.
    std::string OnlyOfferId;

    FIELDS(PlayersOffers, void, BoughtRuns, OnlyOfferId)
};

const FeatureSwitch offersSwitch("offers");

const StoreOfferVO& RowOf(Call& call, const std::string& offerId) { return call.Config().Row<StoreOfferVO>("StoreOffers", offerId); }

// The offer as a record for the client. If the offer recurs, the record has the times of its latest run. If a developer has asked for the
// offer, it has no pauses: a run then lasts until the next one starts.
Ptr<StoreOfferTO> RecordOf(Call& call, const StoreOfferVO& row, bool isAskedFor) {
    const auto offer = FromJsonValue<StoreOfferTO>(JsonValueOf(row));
    offer->OfferId = row.Id;
    offer->Product1Id = row.Product1;
    offer->Product2Id = row.Product2;
    offer->Product3Id = row.Product3;
    if (const auto turns = call.Config().Rows<OfferScheduleVO>("OfferSchedules").Get(row.Id)) {
        const Schedule schedule{TimeSpan::FromHours(turns->Hours), TimeSpan::FromHours(turns->PauseHours),
                                TimeSpan::FromHours(turns->OffsetHours)};
        const Occurrence run = schedule.Latest(call.Now());
        offer->StartTime = run.start / 1000;
        offer->EndTime = (isAskedFor && !run.IsRunning(call.Now()) ? schedule.Next(call.Now()).start : run.end) / 1000;
    }
    offer->AlwaysShow |= isAskedFor;
    return offer;
}

bool IsWithin(std::int64_t value, std::int64_t least, std::int64_t most) { return value >= least && (most == 0 || value < most); }

// Whether the offer is for players of this age and with these payments. `PayerMin` and `PayerMax` are in dollars, but `TotalPayments` is in
// cents.
bool IsMeantFor(const PlayerStatsTO& player, const StoreOfferVO& row, std::int64_t now) {
    const std::int64_t age = (now - Dates::FromText(player.Created)) / 1000;
    return IsWithin(age, row.PlayerAgeMin, row.PlayerAgeMax) && IsWithin(player.TotalPayments / 100, row.PayerMin, row.PayerMax);
}

// The lobby offers raid energy only to a player who has less than this, and has raided before. In the raids' window he can always buy it.
constexpr std::int64_t LittleEnergy = 10;

bool IsOfNoUse(Call& call, const StoreOfferTO& offer) {
    if (offer.OfferId != call.Config().Setting("RaidsGetMoreEnergyOfferId")) return false;
    return call.Player().Peek<RaidLedger>().LastPlayed == 0 ||
           Raider(call).Holds(call.Config().Setting("RaidEnergyCurrencyId")) >= LittleEnergy;
}

// Whether the offer sells a break of the piggy bank although the player's next one is free.
bool IsFreeAnyway(Call& call, const StoreOfferTO& offer) {
    const StampCard card{Account(call).Stats().PiggyBankBreakCounter, call.Config().WholeSetting("PiggyBankStampCount")};
    return card.IsNextBreakFree() && offer.Product1Id == call.Config().Setting("PiggyBankPromoProductId");
}

OfferSource::Offers OffersOfPlayer(Call& call) {
    const Ptr<PlayersOffers> own = call.Player().Get<PlayersOffers>();
    const bool isOff = offersSwitch.IsOff(call);
    const OfferSource::Offers offers = RunningOffers(call).Where([&](const Ptr<StoreOfferTO>& offer) {
        if (const std::int64_t* bought = own->BoughtRuns.Find(offer->OfferId); bought && *bought == offer->StartTime) return false;
        if (IsFreeAnyway(call, *offer)) return false;
        if (!own->OnlyOfferId.empty()) return offer->OfferId == own->OnlyOfferId;
        return !isOff && IsMeantFor(Account(call).Stats(), RowOf(call, offer->OfferId), call.Now());
    });
    for (const Ptr<StoreOfferTO>& offer : offers)
        if (own->OnlyOfferId.empty() && IsOfNoUse(call, *offer))
            offer->DisplayInterVal = std::numeric_limits<int>::max(); // so high that the lobby never shows the offer
    return offers;
}

// After a purchase, hides the offers that sell the same product until they run again. Some stay, as the player may want them several times:
// those with a raffle, those of raid energy, and those whose product changes (`DynamicPriceSelectorGroup`). An offer also stays if its run
// began only after he ordered.
void CloseBoughtOffers(Call& call, Purchase& purchase) {
    for (const Ptr<StoreOfferTO>& offer : RunningOffers(call)) {
        const bool stays = offer->RafflePrizeAmount > 0 || !RowOf(call, offer->OfferId).DynamicPriceSelectorGroup.empty() ||
                           purchase.product.RewardSystemEnum() == StoreRewardSystemEnum::Raid ||
                           purchase.IsFromBefore(offer->StartTime * 1000);
        if (!stays && OfferSells(call, *offer, purchase.product.Id))
            call.Player().Get<PlayersOffers>()->BoughtRuns.Set(offer->OfferId, offer->StartTime);
    }
}

std::string ChooseOffers(Call& call, const DevCommand::Words& words) {
    const bool isSwitch = offersSwitch.TryTurn(call, words[0]);
    if (isSwitch && !call.HasPlayer()) return "ok";
    const Ptr<PlayersOffers> own = call.Player().Get<PlayersOffers>();
    own->OnlyOfferId = isSwitch ? "" : RowOf(call, words[0]).Id;
    own->BoughtRuns.Remove(words[0]);
    return "ok";
}

const OfferSource offers(OffersOfPlayer);
const PurchaseHook boughtOffers(CloseBoughtOffers);
const DevCommand offersCommand("offers <on|off|row>", ChooseOffers);

}

List<Ptr<StoreOfferTO>> RunningOffers(Call& call) {
    const std::string askedFor = call.Player().Get<PlayersOffers>()->OnlyOfferId;
    List<Ptr<StoreOfferTO>> running;
    for (const auto& [id, row] : call.Config().Rows<StoreOfferVO>("StoreOffers")) {
        const Ptr<StoreOfferTO> offer = row->IsActive && !row->IsEventOffer ? RecordOf(call, *row, id == askedFor) : nullptr;
        if (offer && IsWithin(call.Now() / 1000, offer->StartTime, offer->EndTime)) running.Add(offer);
    }
    return running;
}

bool OfferSells(Call& call, const StoreOfferTO& offer, const std::string& productId) {
    List<std::string> ids{offer.Product1Id, offer.Product2Id, offer.Product3Id};
    const std::string& group = RowOf(call, offer.OfferId).DynamicPriceSelectorGroup;
    for (const auto& [id, selector] : call.Config().Rows<DynamicStoreProductSelectorVO>("DynamicStoreProductSelector"))
        if (selector->GroupId == group) ids.AddRange(Text::Split(selector->ProductIds, '&', Text::Empties::Drop));
    return ids.Contains(productId);
}

}
