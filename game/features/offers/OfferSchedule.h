#pragma once
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Chooses which of the player's offers the lobby shows, and when. It goes by the device's clock. What it has already shown is stored only
// on the device.
class OfferSchedule {
public:
    // The offer to show now, or null.
    static Ptr<StoreOfferTO> ShouldDisplaySpecialOffersV2();
    // Call this when the player has answered the offer's popup. The offer then counts as seen, and no other popup with an offer opens for a
    // while.
    static void OnSpecialOfferDisplayed(const StoreOfferTO& offer);

    static bool IsOfferPopupOnGlobalCooldown();
    // Whether the offer has ended. The player has fifteen seconds more than `EndTime` says. An offer without an end never ends.
    static bool HasEnded(const StoreOfferTO& offer);
    static bool HasSeen(const StoreOfferTO& offer);
    static bool CanSeeAgain(const StoreOfferTO& offer);
    // For the offer of raid energy, whether a raid event is running, as energy is of no use without one. True for all other offers.
    static bool IsEventActive(const StoreOfferTO& offer);

    static List<Ptr<StoreOfferTO>> LiveOffers();
    // These return null if the player has no such offer now.
    static Ptr<StoreOfferTO> PiggyBankOffer();
    static Ptr<StoreOfferTO> RaidOffer();

    // The offer's row, or null. If the offer recurs, this is a copy with the times of its current run, as the row itself has none.
    static Ptr<StoreOfferVO> RowOf(const StoreOfferTO& offer);
    // When the offer ends, for its countdown. The empty date if it has no end.
    static DateTime EndOf(const StoreOfferVO& offer);
};

}
