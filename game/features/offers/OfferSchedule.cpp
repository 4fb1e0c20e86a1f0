#include "game/features/offers/OfferSchedule.h"

#include "engine/core/text/Text.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/offers/OffersSettings.h"
#include "game/features/raids/RaidsContract.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreState.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using Offers = List<Ptr<StoreOfferTO>>;

const std::string GlobalCooldownKey = "StoreManager.OGCDD", DisplayCountKey = "StoreManager.ONOD_", LastDisplayKey = "StoreManager.OLDD_";
constexpr int GraceSeconds = 15;

void LogChoice(std::string_view step, const Offers& offers = {}) {
    const List<std::string> ids = offers.Select([](const Ptr<StoreOfferTO>& offer) { return offer->OfferId; });
    GameEngine::LogEntry("StoreManager.ShouldDisplayOffer - {0}{1}", step, Text::Join(ids, ","));
}

template <class Test> Ptr<StoreOfferTO> FirstRunning(Test test) {
    if (!Store().IsInitialized()) return nullptr;
    return OfferSchedule::LiveOffers().Find([&](const auto& offer) { return !OfferSchedule::HasEnded(*offer) && test(*offer); });
}

DateTime FromUnixSeconds(std::int64_t seconds) { return DateTime::UnixEpoch().AddSeconds(seconds); }

// When the countdown of all dynamic offers ends: at midnight (UTC) after Sunday, or earlier if an offer for an event starts before that.
// The offers themselves go on. A dynamic offer chooses its product by what the player has bought before.
DateTime EndOfDynamicOffers() {
    const DateTime now = ServerTime::UtcNow();
    DateTime end = now.Date().AddDays(7 - int(now.DayOfWeek()));
    for (const Ptr<StoreOfferVO>& other : GameEngine::GetVOList<StoreOfferVO>())
        if (const DateTime start = FromUnixSeconds(other->StartTime); other->IsEventOffer && start > now) end = std::min(end, start);
    return end;
}

}

Ptr<StoreOfferTO> OfferSchedule::ShouldDisplaySpecialOffersV2() {
    if (!Store().IsInitialized()) return nullptr;
    if (IsOfferPopupOnGlobalCooldown()) {
        LogChoice("Store Offer is on Global Cooldown");
        return nullptr;
    }

    LogChoice("Current Store Offers ", LiveOffers());
    const Offers candidates =
        LiveOffers().Where([](const auto& offer) { return IsEventActive(*offer) && !HasEnded(*offer) && offer->CheckValidData(); });
    LogChoice("Current Store Offers that have not ended ", candidates);
    if (candidates.IsEmpty()) return nullptr;

    Offers ranked = candidates;
    ranked.Sort([](const auto& a, const auto& b) { return a->Priority < b->Priority; });
    if (GameSettings<OffersSettings>().StoreOfferPopupMinLevel() >= CorvaneEngine::PlayerStats()->PlayerLevel())
        return ranked.Find([](const auto& offer) { return offer->AlwaysShow; });
    if (const auto first = ranked.Find([](const auto& offer) { return offer->Priority != 0 && (offer->AlwaysShow || !HasSeen(*offer)); })) {
        LogChoice("Returning Unseen Highest Priority", {first});
        return first;
    }

    const Offers repeatable = candidates.Where([](const auto& offer) { return CanSeeAgain(*offer); });
    LogChoice("Eligible To See Again ", repeatable);
    return repeatable.IsEmpty() ? nullptr : MiscUtils::GetRandomWeightedItem(repeatable);
}

void OfferSchedule::OnSpecialOfferDisplayed(const StoreOfferTO& offer) {
    GameEngine::LocalPlayerDataManager()->IncInt(DisplayCountKey + offer.OfferId);
    DateTimeExtensions::StoreNow(LastDisplayKey + offer.OfferId);
    DateTimeExtensions::StoreNow(GlobalCooldownKey);
}

bool OfferSchedule::IsOfferPopupOnGlobalCooldown() {
    return DateTimeExtensions::TimeSince(GlobalCooldownKey).TotalMinutes() <
           GameSettings<OffersSettings>().StoreOfferGlobalCooldownMinutes();
}

bool OfferSchedule::HasEnded(const StoreOfferTO& offer) {
    return offer.EndTime != 0 && (FromUnixSeconds(offer.EndTime).AddSeconds(GraceSeconds) - DateTime::UtcNow()).WholeMilliseconds() < 1;
}

bool OfferSchedule::HasSeen(const StoreOfferTO& offer) {
    return GameEngine::LocalPlayerDataManager()->GetInt(DisplayCountKey + offer.OfferId) > 0;
}

bool OfferSchedule::CanSeeAgain(const StoreOfferTO& offer) {
    return DateTimeExtensions::TimeSince(LastDisplayKey + offer.OfferId).TotalMinutes() > offer.DisplayInterVal;
}

bool OfferSchedule::IsEventActive(const StoreOfferTO& offer) {
    const auto* raids = GameEngine::FindService<IRaids>();
    return offer.OfferId != GameSettings<OffersSettings>().RaidsGetMoreEnergyOfferId() || (raids && raids->IsEventActive());
}

Offers OfferSchedule::LiveOffers() { return GameEngine::GetStateController<StoreState>()->Records().StoreOffers; }

Ptr<StoreOfferTO> OfferSchedule::PiggyBankOffer() {
    return FirstRunning(
        [](const StoreOfferTO& offer) { return offer.Product1Id == GameSettings<OffersSettings>().PiggyBankPromoProductId(); });
}

Ptr<StoreOfferTO> OfferSchedule::RaidOffer() {
    return FirstRunning(
        [](const StoreOfferTO& offer) { return offer.OfferId == GameSettings<OffersSettings>().RaidsGetMoreEnergyOfferId(); });
}

Ptr<StoreOfferVO> OfferSchedule::RowOf(const StoreOfferTO& offer) {
    const Ptr<StoreOfferVO> row = GameEngine::GetVO<StoreOfferVO>(offer.OfferId);
    if (!row || row->EndTime != 0) return row;
    const auto run = Create<StoreOfferVO>(*row);
    run->StartTime = offer.StartTime;
    run->EndTime = offer.EndTime;
    return run;
}

DateTime OfferSchedule::EndOf(const StoreOfferVO& offer) {
    if (offer.EndTime != 0) return FromUnixSeconds(offer.EndTime);
    if (offer.OfferTypeEnum() == StoreOfferType::Dynamic) return EndOfDynamicOffers();
    const auto created = DateTime::TryParse(CorvaneEngine::PlayerStats()->PlayerStatsTO()->Created);
    if (offer.OfferTypeEnum() == StoreOfferType::NewPlayer && created) return created->ToUniversalTime().AddSeconds(offer.PlayerAgeMax);
    return {};
}

}
