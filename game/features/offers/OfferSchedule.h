#pragma once
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Which of the player's offers the lobby shows, and when. It goes by the device's clock, and keeps its marks on the device.
class OfferSchedule {
public:
    // Null when none is due.
    static Ptr<StoreOfferTO> ShouldDisplaySpecialOffersV2();
    // A popup counts when the player has answered it.
    static void OnSpecialOfferDisplayed(const StoreOfferTO& offer);

    static bool IsOfferPopupOnGlobalCooldown();
    // Fifteen seconds after its end; never for an offer without one.
    static bool HasEnded(const StoreOfferTO& offer);
    static bool HasSeen(const StoreOfferTO& offer);
    static bool CanSeeAgain(const StoreOfferTO& offer);
    // False only for the offer of energy between two raids.
    static bool IsEventActive(const StoreOfferTO& offer);

    static List<Ptr<StoreOfferTO>> LiveOffers();
    // Null if the player has no such offer.
    static Ptr<StoreOfferTO> PiggyBankOffer();
    static Ptr<StoreOfferTO> RaidOffer();

    // The offer's row, or null. That of a recurring offer has no times of its own, and is given those of this run.
    static Ptr<StoreOfferVO> RowOf(const StoreOfferTO& offer);
    // What its countdown runs to; the empty date when it has nothing.
    static DateTime EndOf(const StoreOfferVO& offer);
};

}
