#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/hostchat/SupportChat.h"

namespace Com::Velquor {
class InputField;
class ScrollView;
class Template;
}

namespace Com::Velquor::Corvane {

// The window of `StandInSupportChat`. It has no animations, as the game's time stands still while it is open.
class StandInChatView : public BaseWindowView {
public:
    void SetOnSend(Delegate<void(std::string)> action) { onSend = std::move(action); }
    void AddMessage(bool isOfHost, const std::string& text);

protected:
    void OnComponentReady() override;

private:
    void Send();
    Routine ScrollToLatest();

    Delegate<void(std::string)> onSend;

    Ref<ScrollView> conversation;
    Ref<SceneObject> content;
    Ref<InputField> input;
    Ref<Button> sendButton;
    Ptr<Template> hostMessageTemplate, playerMessageTemplate;

    FIELDS(StandInChatView, BaseWindowView, conversation, content, input, sendButton, hostMessageTemplate, playerMessageTemplate)
};

// Replaces the real support chat on development devices. It sends nothing: a scripted host greets the player, and answers each message
// after a moment.
class StandInSupportChat : public Object, public ISupportChat {
public:
    void Initialize(const Login& login) override;
    bool IsInitialized() const override { return !messages.IsEmpty(); }
    void OpenConversation() override { Start(Opening()); }
    int UnreadCount() const override { return unreadCount; }
    void SetCallbacks(Callbacks listeners) override { callbacks = std::move(listeners); }

private:
    struct Message {
        bool isOfHost;
        std::string text;
    };

    Routine Opening();
    Routine Answering(std::string text);
    void Add(bool isOfHost, const std::string& text);
    void SetUnreadCount(int count);
    void OnPauseChange(const GameEngineEvent& event);

    Callbacks callbacks;
    List<Message> messages;
    Ref<StandInChatView> view;
    int unreadCount = 0, answerCount = 0;
};

}
