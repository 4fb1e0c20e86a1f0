#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/time/Latch.h"
#include "game/features/hostchat/SupportChat.h"
#include "game/features/vip/VIPContract.h"

namespace Com::Velquor::Corvane {

// The chat with the player's VIP host. It logs in when the backend has sent the credentials. While the chat is open, the game's time stands
// still.
class InGameHostManager : public Object, public virtual IInGameHostManager {
public:
    static bool IsEnabled();

    explicit InGameHostManager(Ptr<ISupportChat> chat) : chat(std::move(chat)) {}

    bool HasValidUserData() const override;
    int UnreadMessageCount() const override { return chat->UnreadCount(); }
    void Init();
    // Opens the chat. The screen is turned upright until it is closed.
    void ShowSupport(Delegate<void()> onClose) override;

    void Destroy() override;

protected:
    void OnCreated() override;

private:
    void OnStateUpdate();
    void PollUnreadCount(float);
    Routine Opening();
    void OnHidden();
    void OnPauseChange(const GameEngineEvent& event);

    Ptr<ISupportChat> chat;
    Delegate<void()> closeAction;
    Latch::Hold spinner;
    int lastUnreadMessageCount = 0;
    bool hasTurnedScreen = false;
};

}
