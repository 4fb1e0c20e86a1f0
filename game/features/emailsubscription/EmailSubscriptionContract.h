#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Subscribes the player to news by e-mail, and shows the popups in which he enters his address.
class IEmailSubscription : public virtual IGameService {
public:
    // The device stores under this key the address that the player has entered last.
    static constexpr const char* PLAYER_EMAIL_SUB = "Player_Email_Sub";

    // Returns the address of the player's account. If it has none, returns the one that he entered last, or an empty text.
    virtual std::string KnownAddress() const = 0;
    // Sends the address to the backend, without waiting for an answer.
    virtual void RequestEmailSubscription(const std::string& email) = 0;

    // Opens the popups from the settings, where the player can enter or change his address.
    virtual void OpenFromSettings() = 0;
    // Removes the open popup without calling `EmailChain::closeAction`, which tells the lobby that the player has closed it.
    virtual void DestroyAllPopupViews() = 0;
};

}
