#pragma once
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

// A player's card: call sign, level and balances.
class MiniProfileView : public BaseViewComponent {
public:
    // A last login that is no date is left blank.
    void Populate(const Backend::PlayerStatsTO& stats);

private:
    Ref<Label> callSignText, levelText, coinsText, gemsText, lastLoginText;

    OPTIONAL(lastLoginText)
    FIELDS(MiniProfileView, BaseViewComponent, callSignText, levelText, coinsText, gemsText, lastLoginText)
};

// The account that the player signed in with belongs to another profile: they may switch to that one, or leave it.
class ProfileConflictView : public BaseWindowView {
public:
    // Sends the provider's request to link the account.
    using LinkAction = Delegate<void(LinkProfileCallback)>;

    static Ref<ProfileConflictView> CreateView(LinkAction linkAction, LinkProfileCallback onLinked, Delegate<void()> onClose,
                                               const Backend::PlayerStatsTO& conflictingStats);
    // After a confirmed link the popup stays hidden, under a spinner that goes with it: `onLinked` destroys it.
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
    std::string source; // the provider's name
    Ref<IModalPopupView> confirmation;
    Latch::Hold spinner;

    Ref<Label> descriptionText;
    Ref<Button> overwriteButton;
    Ref<MiniProfileView> profileView;
    Ref<PlayerProfileImageView> profileImageView;

    FIELDS(ProfileConflictView, BaseWindowView, descriptionText, overwriteButton, profileView, profileImageView)
};

}
