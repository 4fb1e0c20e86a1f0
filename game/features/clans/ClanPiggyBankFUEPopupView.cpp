#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// Explains the clan's piggy bank. When a member breaks it, the others can do so too for some hours, which is called a frenzy.
class ClanPiggyBankFUEPopupView : public BaseFeatureFUEPopupView {
public:
    void Populate(const std::string& fueId, CloseCallback onClose) override {
        coinFrenzyHoursText->SetText(
            Format(GetLocalizedString("NewFeatureClanPiggyBankDescription2"), GameSettings().ClanPiggyBankBreakBonusWindowInHours()));
        Base::Populate(fueId, std::move(onClose));
    }

private:
    Ref<Label> coinFrenzyHoursText;

    FIELDS(ClanPiggyBankFUEPopupView, BaseFeatureFUEPopupView, coinFrenzyHoursText)
};

COMPONENT(ClanPiggyBankFUEPopupView)

}
