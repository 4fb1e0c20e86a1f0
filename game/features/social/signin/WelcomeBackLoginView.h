#pragma once
#include "engine/ui/graphics/Label.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/profile/conflict/ProfileConflictView.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

// Greets the player after he has signed in. If he continues as another player, the game restarts when he closes the window.
class WelcomeBackLoginView : public BaseWindowView {
public:
    // The kind of account with which the player has just signed in. He may have linked both kinds.
    enum class Account { Social, Platform };

    // Opens the window instead of the lobby's content, or on top of a machine. When it closes, the bonus flies to the coin counter.
    static void Open(Account account, std::int64_t loginBonus, bool requiresRestart, Delegate<void(bool)> onClose);

    void Populate(Delegate<void()> closed, const Backend::PlayerStatsTO& stats, Account account, std::int64_t loginBonus,
                  bool isRestartRequired);
    void Close() override;

protected:
    void OnComponentReady() override;

private:
    Delegate<void()> onClosed;
    bool requiresRestart = false;

    Ref<Label> headerText, descriptionText, buttonText, bonusAmountText;
    Ref<Button> button;
    Ref<SceneObject> facebookContainer, bonusContainer;
    Ref<MiniProfileView> profileView;
    Ref<PlayerProfileImageView> profileImageView;

    FIELDS(WelcomeBackLoginView, BaseWindowView, headerText, descriptionText, buttonText, bonusAmountText, button, facebookContainer,
           bonusContainer, profileView, profileImageView)
};

}
