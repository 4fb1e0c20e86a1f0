#pragma once
#include "framework/core/time/Latch.h"
#include "framework/ui/popups/IModalPopupView.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

namespace Backend {
struct PlayerStatsTO;
}
class PlayerProfileImageView;

// A small card with a player's name, level and balances.
class MiniProfileView : public BaseViewComponent {
public:
    // Shows the player's data. Leaves out the time of his last login if it can't be read.
    void Populate(const Backend::PlayerStatsTO& stats);

private:
    Ref<Label> callSignText, levelText, coinsText, gemsText, lastLoginText;

    OPTIONAL(lastLoginText)
    FIELDS(MiniProfileView, BaseViewComponent, callSignText, levelText, coinsText, gemsText, lastLoginText)
};

// Opens if the player has signed in with an account that belongs to another profile. He can switch to that profile, or cancel.
class ProfileConflictView : public BaseWindowView {
public:
    using LinkAction = Delegate<void(LinkProfileCallback)>;

    static Ref<ProfileConflictView> CreateView(LinkAction linkAction, LinkProfileCallback onLinked, Delegate<void()> onClose,
                                               const Backend::PlayerStatsTO& conflictingStats);
    // Shows the profile to which the account belongs. If the player confirms that he wants to switch to it, the popup is hidden and a
    // spinner is shown until `onLinked` destroys the popup.
    void Populate(LinkAction linkAction, LinkProfileCallback onLinked, Delegate<void()> onClose,
                  const Backend::PlayerStatsTO& conflictingStats);
    void Close() override;

protected:
    void OnComponentDestroyed() override;

private:
    void OnOverwriteButtonClicked();
    void OnConfirmCancelPopupAction(int result, const JsonValue&);
    void ToggleButtons(bool isOn);

    LinkAction linkAction;
    LinkProfileCallback onLinkProfileAccount;
    std::string source; // the service with whose account the player has signed in, as the texts name it
    Ref<IModalPopupView> confirmation;
    Latch::Hold spinner;

    Ref<Label> descriptionText;
    Ref<Button> overwriteButton;
    Ref<MiniProfileView> profileView;
    Ref<PlayerProfileImageView> profileImageView;

    FIELDS(ProfileConflictView, BaseWindowView, descriptionText, overwriteButton, profileView, profileImageView)
};

}
