#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enum.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

ENUM(RateUsReasonsEnum, None, Lobby, BigWin, RoomBooking, BuffetBooking, Checkout)

struct RateUsEvents {
    static constexpr const char* OnDisplayed = "RateUsEvent.OnDisplayed";
};

// Asks the player to rate the game: in the lobby, after a big win, or after he has booked a room or buffet.
class IRateUs : public virtual IGameService {
public:
    // Under this key, the device stores the day from which the player can be asked to rate the game after a stay at a resort. The loyalty
    // feature sets it.
    static constexpr const char* RATE_US_CHECKOUT_DATE = "RateUsManager.CheckoutDate";

    virtual bool ShouldDisplayPopup(RateUsReasonsEnum reason) const = 0;
    // The id of the asset that must be loaded for the popup; empty if it needs none.
    virtual std::string AssetIdForPopup(RateUsReasonsEnum reason) const = 0;
    // Shows the popup, and returns false if the player can't be asked now or the asset isn't loaded. It closes by itself when he answers.
    virtual bool DisplayPopup(RateUsReasonsEnum reason, Delegate<void()> onAnswered = {}) = 0;
};

}
