#include "game/features/store/StoreManager.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/IMachineGuest.h"

namespace Com::Velquor::Corvane {

// Opens the store on top of a machine. The machine waits until the store closes.
class StoreAtMachine : public Component, public IMachineGuest {
public:
    bool CoversMachine() const override { return Store().IsStoreOpen(); }
    void OnCoinsWanted() override { Store().OpenStore(); }
};

static const GuestOf<BaseSlotsHomeView> atMachine([](BaseSlotsHomeView& screen) {
    screen.Guests().Adopt(screen.OwnerSceneObject().GetOrAdd<StoreAtMachine>());
});

}
