/*
 * Offers the player a rating popup at a slot machine once a win's multiplier reaches the
 * configured minimum, through a guest that joins the machine's screen.
 */
#include "framework/core/GameEngine.h"
#include "game/features/rateus/RateUsContract.h"
#include "game/features/rateus/RateUsSettings.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/IMachineGuest.h"

namespace Com::Velquor::Corvane {

// Asks a player for a rating when he has just won big.
class MachineRateUs : public Component, public IMachineGuest {
public:
    bool ShowBigWin(double multiplier, const Delegate<void()>& done) override {
        IRateUs* rateUs = GameEngine::FindService<IRateUs>();
        // With a minimum of 20, a multiplier of 19.5 stops here, before `DisplayPopup` can store
        // any dates.
        return rateUs && multiplier >= double(GameSettings<RateUsSettings>().RateUsBigWinMultiplierRequired()) &&
               rateUs->DisplayPopup(RateUsReasonsEnum::BigWin, done);
    }
};

static const GuestOf<BaseSlotsHomeView> atMachine([](BaseSlotsHomeView& screen) {
    screen.Guests().Adopt(screen.OwnerSceneObject().GetOrAdd<MachineRateUs>());
});

}
