#pragma once
#include "engine/core/Delegate.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The customer support chat of an external library, which has its own window and stores the conversations.
class ISupportChat {
public:
    // What the library needs to open the player's chat. `key` and `userHash` are credentials: never log them.
    struct Login {
        std::string accountId, key, userId, userHash;
    };
    struct Callbacks {
        Delegate<void()> onShown, onHidden, onUnreadCountChanged;
    };

    virtual ~ISupportChat() = default;

    virtual void Initialize(const Login& login) = 0;
    virtual bool IsInitialized() const = 0;
    // Opens the chat's window. Calls `onHidden` if it can't be shown.
    virtual void OpenConversation() = 0;
    virtual int UnreadCount() const = 0;
    virtual void SetCallbacks(Callbacks callbacks) = 0;
};

}
