/*
 * Plays a support chat within the game, with answers chosen by keywords. `Initialize` puts a
 * greeting into `messages`, and `Opening` loads the window and fills it from that list, so a
 * conversation survives the closing of its window. Each text sent from the window goes to
 * `Answering`, which adds it, waits, and adds the reply. `view` is null while the window is
 * closed, and then replies raise the unread count instead of playing a sound.
 */
#include "game/features/hostchat/StandInSupportChat.h"

#include "engine/core/text/Text.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(StandInChatView)

namespace {

constexpr const char *ChatAssetId = "StandInChatView", *GreetingReadKey = "StandInSupportChat.GreetingRead";
constexpr double TypingSeconds = 2;
// The number of general answers, used in turn when no topic fits.
constexpr int HostAnswers = 3;

// The host's answers, and the words in a message that lead to them. Words of three or more letters also stand for longer ones, as "pack"
// does for "packs".
constexpr struct {
    // The order of the rows matters, as the first match wins: "good game" leads to
    // `HostChatOnMachines`, because "good" is in the last row.
    const char *answer, *words;
} Topics[] = {{"HostChatOnPurchase", "buy bought purchas pack pay paid money refund"},
              {"HostChatOnGems", "gem loyalty resort"},
              {"HostChatOnVip", "vip tier crown"},
              {"HostChatOnClans", "clan"},
              {"HostChatOnCards", "card chest album"},
              {"HostChatOnCoins", "coin bonus gift free broke inbox"},
              {"HostChatOnMachines", "machine slot game spin jackpot symbol"},
              {"HostChatOnThanks", "thank thx bye"},
              {"HostChatOnHello", "hello hi hey good"}};

// Returns the key of the host's answer: that of the first row in `Topics` with a word from the message. Empty if there is none.
std::string AnswerTo(std::string_view message) {
    std::string letters = Text::ToLower(message);
    // Digits, punctuation and letters outside a to z become spaces, so "Hi, 2 PACKS!" is read as
    // "hi" and "packs".
    for (char& c : letters)
        if (c < 'a' || c > 'z') c = ' ';
    const List<std::string> said = Text::Split(letters, ' ');
    // Short words must match exactly, or "hi" would also be found in "high". Longer ones match as
    // beginnings, so "purchas" covers both "purchase" and "purchasing".
    for (const auto& [answer, words] : Topics)
        for (const std::string& word : Text::Split(words, ' '))
            if (said.Any([&](const std::string& each) { return word.size() < 3 ? each == word : each.starts_with(word); })) return answer;
    return {};
}

}

void StandInChatView::OnComponentReady() {
    Base::OnComponentReady();
    sendButton->OnClick().Add({this, &StandInChatView::Send});
    input->OnSubmit().Add({this, [this](const std::string&) { Send(); }});
}

void StandInChatView::Send() {
    AudioUtils::PlayButtonSound();
    // Copies the text before the field is emptied. A message of blanks clears the field but isn't
    // sent.
    const std::string text(Text::Trim(input->Text()));
    input->SetText("");
    if (!text.empty()) onSend(text);
}

void StandInChatView::AddMessage(bool isOfHost, const std::string& text) {
    (isOfHost ? hostMessageTemplate : playerMessageTemplate)->Instantiate(content)->GetInChildren<Label>()->SetText(text);
    Start(ScrollToLatest());
}

Routine StandInChatView::ScrollToLatest() {
    // The new message counts towards the height of the content only after the layout, so scrolling
    // at once would stop short of it. Position 0 is the bottom.
    co_await EndOfFrame{};
    conversation->SetVerticalNormalizedPosition(0);
}

void StandInSupportChat::Initialize(const Login&) {
    // Also makes `IsInitialized` true, since that tests whether there are messages.
    messages.Add({true, GameEngine::GetLocalizedString("HostChatGreeting")});
    // The greeting counts as unread until the chat has been opened once on this device.
    SetUnreadCount(GameEngine::LocalPlayerDataManager()->GetBool(GreetingReadKey) ? 0 : 1);
    GameEngine::AddEventListener(GameEngineEvent::OnApplicationPauseChange, {this, &StandInSupportChat::OnPauseChange});
}

Routine StandInSupportChat::Opening() {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    Answer<> loaded;
    assets->LoadAssetsBatch({ChatAssetId}, loaded, {}, true);
    co_await loaded;
    // Another call of `OpenConversation` may have created the window during the wait, and a second
    // one must not replace it.
    if (view) co_return;
    if (loaded.HasCome()) view = assets->InstantiateComponentFromAvailableSources<StandInChatView>(ChatAssetId);
    // Reports a failed opening as a closing, so that the manager turns the screen back and
    // releases its spinner.
    if (!view) co_return callbacks.onHidden();

    // `view` is cleared before the callback, so that an answer still on its way counts as unread.
    view->SetOnClose({this, [this] { view = nullptr, callbacks.onHidden(); }});
    view->SetOnSend({this, [this](std::string text) { Start(Answering(std::move(text))); }});
    for (const Message& message : messages) view->AddMessage(message.isOfHost, message.text);
    GameEngine::LocalPlayerDataManager()->SetBool(GreetingReadKey, true);
    SetUnreadCount(0);
    callbacks.onShown();
}

Routine StandInSupportChat::Answering(std::string text) {
    Add(false, text);
    // Real time, because the game's time stands still while the window is open and a wait in game
    // time wouldn't end.
    co_await RealSeconds{TypingSeconds};
    const std::string answer = AnswerTo(text);
    // `answerCount` rises only when no topic fits. Its values 0, 1, 2, 3 give the answers 1, 2, 3
    // and 1 again.
    Add(true, GameEngine::GetLocalizedString(answer.empty() ? Format("HostChatAnswer{0}", answerCount++ % HostAnswers + 1) : answer));
    // Checked after the wait, as the player may have closed the window meanwhile.
    if (view) AudioUtils::PlayAudioClip("notificationSound");
    else SetUnreadCount(unreadCount + 1);
}

void StandInSupportChat::Add(bool isOfHost, const std::string& text) {
    // Stored even without a window, so that the next `Opening` shows it.
    messages.Add({isOfHost, text});
    if (view) view->AddMessage(isOfHost, text);
}

void StandInSupportChat::SetUnreadCount(int count) {
    // The new count is stored before the callback, so a listener that asks for `UnreadCount` gets
    // the new value.
    if (std::exchange(unreadCount, count) != count) callbacks.onUnreadCountChanged();
}

// Closes the chat when the player comes back to the game, as the real chat does on a phone.
void StandInSupportChat::OnPauseChange(const GameEngineEvent& event) {
    if (!event.IsPaused && view) view->Close();
}

}
