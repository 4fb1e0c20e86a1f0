#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The address to which the player lets the game write, and the popups that ask for it.
class IEmailSubscription : public virtual IGameService {
public:
    // The key on the device of the last address that he gave.
    static constexpr const char* PLAYER_EMAIL_SUB = "Player_Email_Sub";

    // The address of the account, or else the last one that he gave; empty without either.
    virtual std::string KnownAddress() const = 0;
    // Tells the backend, and waits for no answer.
    virtual void RequestEmailSubscription(const std::string& email) = 0;

    // Asks for a first address, or offers to change the known one.
    virtual void OpenFromSettings() = 0;
    // Takes the popups away without telling who opened them.
    virtual void DestroyAllPopupViews() = 0;
};

}
