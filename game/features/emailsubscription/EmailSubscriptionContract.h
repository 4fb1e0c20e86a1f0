#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The address to which the player lets the game write, and the popups that ask for it.
class IEmailSubscription : public virtual IGameService {
public:
    // The account's, or else the last that he gave on this device; empty without one.
    virtual std::string KnownAddress() const = 0;
    // Tells the backend, and waits for no answer.
    virtual void RequestEmailSubscription(const std::string& email) = 0;

    // Asks for a first address, or offers to change the known one. The popups end with `owner`, a top bar.
    virtual void OpenFromSettings(const Object& owner) = 0;
    // Takes the popups away without telling who opened them.
    virtual void DestroyAllPopupViews() = 0;
};

}
