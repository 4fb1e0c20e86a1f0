#pragma once
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/social/SocialRecords.h"

#include <optional>

namespace Com::Velquor::Corvane {

// Replaces the login screen of the social network or the device. The player chooses one of three made-up accounts, cancels, or lets the
// login fail. A switch sets an option of the login, such as whether he shares his friends.
class StandInSignInDialog : public BaseViewComponent {
public:
    // The player's choice: an account, or to cancel. If neither is set, the login fails.
    struct Choice {
        std::optional<StandInAccount> account;
        bool isCancelled = false, isOptionOn = false;
    };

    // Loads the dialog and opens it. If `only` is not 0, only the account with that id can be chosen.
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
