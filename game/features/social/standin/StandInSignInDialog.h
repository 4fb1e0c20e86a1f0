#pragma once
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/social/SocialRecords.h"

#include <optional>

namespace Com::Velquor::Corvane {

// What stands in for a provider's own screen: three made-up accounts, one option, and two ways not to sign in.
class StandInSignInDialog : public BaseViewComponent {
public:
    // Without an account or a cancel, it has failed.
    struct Choice {
        std::optional<StandInAccount> account;
        bool isCancelled = false, isOptionOn = false;
    };

    // Loads the dialog first. With `only`, the other accounts are switched off.
    static void Ask(const std::string& assetId, const Object& asker, Delegate<void(const Choice&)> onChosen, std::int64_t only = 0);
    static std::string NewTokenFor(const StandInAccount& account);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && accountButtons.Count() == 3; }

private:
    static std::int64_t OwnAccountId();
    void Populate(Delegate<void(const Choice&)> onChosen, std::int64_t only);

    List<Ref<Button>> accountButtons;
    Ref<Toggle> option;
    Ref<Button> cancelButton, failButton;

    FIELDS(StandInSignInDialog, BaseViewComponent, accountButtons, option, cancelButton, failButton)
};

}
