#pragma once
#include "engine/core/Delegate.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The customer-support chat, which has a window and conversations of its own.
class ISupportChat {
public:
    // The key and the hash are credentials: never log them.
    struct Login {
        std::string accountId, key, userId, userHash;
    };
    struct Callbacks {
        Delegate<void()> onShown, onHidden, onUnreadCountChanged;
    };

    virtual ~ISupportChat() = default;

    virtual void Initialize(const Login& login) = 0;
    virtual bool IsInitialized() const = 0;
    // A window that cannot be shown is reported as hidden.
    virtual void OpenConversation() = 0;
    virtual int UnreadCount() const = 0;
    virtual void SetCallbacks(Callbacks callbacks) = 0;
};

}
