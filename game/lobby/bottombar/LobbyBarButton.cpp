#include "game/lobby/bottombar/LobbyBarButton.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

COMPONENT(LobbyBarButton)

void LobbyBarButton::Populate(const Ref<PlayerHomeView>& owner) {
    lobby = owner;
    SetOnTap(!padlock || PlayerHomeView::CanOpen(window), {lobby.Get(), [this] { lobby->OpenWindow(window); }});
}

void LobbyBarButton::SetOnTap(bool isOpen, Delegate<void()> action) {
    onTap = isOpen ? std::move(action) : nullptr;
    if (padlock) padlock->OwnerSceneObject().SetActive(!isOpen);
    OwnerSceneObject().Get<Button>()->SetOnClick({this, &LobbyBarButton::OnTap});
}

void LobbyBarButton::OnTap() {
    if (onTap) {
        AudioUtils::PlayButtonSound();
        return onTap();
    }
    AudioUtils::PlaySadButtonSound();
    padlock->SetTrigger("Wiggle");
    lockTooltip->ToggleTooltip(true);
}

void LobbyBarButton::KeepUpToDate(Delegate<void()> newUpdate, List<std::string> newEvents) {
    update = std::move(newUpdate);
    events = std::move(newEvents);
    LobbyBarButton::Resume();
}

void LobbyBarButton::Resume() {
    Listen(true);
    Refresh();
}

void LobbyBarButton::Listen(bool isOn) {
    for (const std::string& event : events) ToggleListener(isOn, event, {this, &LobbyBarButton::Refresh});
}

}
