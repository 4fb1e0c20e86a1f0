#pragma once
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Chooses which of the player's offers the lobby shows, and when. It uses the device's clock, and remembers on the device what it has
// shown.
class OfferSchedule {
public:
    // The offer to show now, or null.
    static Ptr<StoreOfferTO> ShouldDisplaySpecialOffersV2();
    // Call it when the player has answered the offer's popup, which then counts as seen.
    static void OnSpecialOfferDisplayed(const StoreOfferTO& offer);

    static bool IsOfferPopupOnGlobalCooldown();
    // Whether it ended at least fifteen seconds ago. False for an offer without an end.
    static bool HasEnded(const StoreOfferTO& offer);
    static bool HasSeen(const StoreOfferTO& offer);
    static bool CanSeeAgain(const StoreOfferTO& offer);
    // False only for the offer of raid energy while no raid is running.
    static bool IsEventActive(const StoreOfferTO& offer);

    static List<Ptr<StoreOfferTO>> LiveOffers();
    // These two are null if the player has no such offer.
    static Ptr<StoreOfferTO> PiggyBankOffer();
    static Ptr<StoreOfferTO> RaidOffer();

    // The offer's row, or null. A recurring offer's row has no times, so that its copy gets those of the current run.
    static Ptr<StoreOfferVO> RowOf(const StoreOfferTO& offer);
    // When the offer ends, for its countdown. The empty date if it has no end.
    static DateTime EndOf(const StoreOfferVO& offer);
};

}
