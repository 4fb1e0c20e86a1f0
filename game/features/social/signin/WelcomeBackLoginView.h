#pragma once
#include "engine/ui/graphics/Label.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/profile/conflict/ProfileConflictView.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

// Greets the player after he has signed in. If he is another player than before, the game restarts when he closes it.
class WelcomeBackLoginView : public BaseWindowView {
public:
    // The account with which he has just signed in. He may have linked both.
    enum class Account { Social, Platform };

    // Opens instead of the lobby's content, or on top of a machine. The bonus flies to the counter when it closes.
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
