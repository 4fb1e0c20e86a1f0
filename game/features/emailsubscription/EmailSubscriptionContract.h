#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The player's e-mail address, to which the game may send news, and the popups in which he enters it.
class IEmailSubscription : public virtual IGameService {
public:
    // The device stores under this key the address that the player has entered last.
    static constexpr const char* PLAYER_EMAIL_SUB = "Player_Email_Sub";

    // The address of the player's account. If it has none, the address that he has entered last, or an empty text.
    virtual std::string KnownAddress() const = 0;
    // Sends the address to the backend, without waiting for an answer.
    virtual void RequestEmailSubscription(const std::string& email) = 0;

    // Lets the player enter an address, or change the one that he has entered before.
    virtual void OpenFromSettings() = 0;
    // Removes the popups without calling their `closeAction`.
    virtual void DestroyAllPopupViews() = 0;
};

}
