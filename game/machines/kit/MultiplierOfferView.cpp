#include "game/settings/SettingsConfigController.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// An offer that also says what its wins are multiplied by.
class MultiplierOfferView : public BaseHyperBonusButtonView {
public:
    void Populate(Callback callback, int option, int spins, std::int64_t price, int sideBet, std::string multiplier) override {
        Base::Populate(std::move(callback), option, spins, price, sideBet, std::move(multiplier));
        const List<std::string> listed =
            multipliersSetting.empty() ? List<std::string>() : GameSettings().Get<SettingKind::Texts>(multipliersSetting);
        multiplierText->SetText(Format(GetLocalizedString(multiplierKey), listed.At(option, AdditionalParam())));
    }

private:
    Ref<Label> multiplierText;
    // A text with a place for the multiplier.
    std::string multiplierKey = "OfferWinsTimes";
    // The full name of the setting that lists the options' multipliers. Without it the purchase's parameter is one.
    std::string multipliersSetting;

    FIELDS(MultiplierOfferView, BaseHyperBonusButtonView, multiplierText, multiplierKey, multipliersSetting)
};

COMPONENT(MultiplierOfferView)

}
