#include "game/casino/config/SlotsConfigVO.h"
#include "game/slots/info/BaseSlotsInfoScreenView.h"

namespace Com::Velquor::Corvane {

// The page that says what the jackpots are worth. A machine without any doesn't have it.
class JackpotsInfoPage : public Component, public ISlotInfoPage {
public:
    void PopulatePage(const SlotsConfigVO& config) override { OwnerSceneObject().SetActive(config.HasProgressives); }

    FIELDS(JackpotsInfoPage, Component)
};

COMPONENT(JackpotsInfoPage)

}
