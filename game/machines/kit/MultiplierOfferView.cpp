#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// An offer that also says what its wins are multiplied by.
class MultiplierOfferView : public BaseHyperBonusButtonView {
public:
    void Populate(Callback callback, int option, int spins, std::int64_t price, int sideBet, std::string multiplier) override {
        Base::Populate(std::move(callback), option, spins, price, sideBet, std::move(multiplier));
        multiplierText->SetText(Format(GetLocalizedString(multiplierKey), AdditionalParam()));
    }

private:
    Ref<Label> multiplierText;
    // A text with a place for the purchase's parameter.
    std::string multiplierKey = "OfferWinsTimes";

    FIELDS(MultiplierOfferView, BaseHyperBonusButtonView, multiplierText, multiplierKey)
};

COMPONENT(MultiplierOfferView)

}
