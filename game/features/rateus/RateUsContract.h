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

// The prompt to rate the game, which the lobby, a big win or a booking may bring.
class IRateUs : public virtual IGameService {
public:
    // The key on the device of the date from which a prompt is due after a stay. The loyalty programme writes it.
    static constexpr const char* RATE_US_CHECKOUT_DATE = "RateUsManager.CheckoutDate";

    virtual bool ShouldDisplayPopup(RateUsReasonsEnum reason) const = 0;
    // Empty where the prompt needs none.
    virtual std::string AssetIdForPopup(RateUsReasonsEnum reason) const = 0;
    // False when this is not the time to ask, or the asset is not loaded. The service handles the answer, and closes the popup.
    virtual bool DisplayPopup(RateUsReasonsEnum reason, Delegate<void()> onAnswered = {}) = 0;
};

}
