#include "game/lobby/bottombar/LobbyBarButton.h"

#include "engine/animation/Tween.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

COMPONENT(LobbyBarButton)

static constexpr float HopHeight = 26, HopSeconds = 0.4f;
static constexpr int Hops = 6;

void LobbyBarButton::Populate(const Ref<PlayerHomeView>& owner) {
    lobby = owner;
    SetOnTap({lobby.Get(), [this] { lobby->OpenWindow(window); }});
}

void LobbyBarButton::Hop() const {
    const Ref<SceneObject> face = OwnerSceneObject().FindChild("face");
    Tween::MoveAnchoredY(face, face->AnchoredPosition().y + HopHeight, HopSeconds / 2).Ease(Ease::OutQuad).Loops(Hops * 2, LoopType::Yoyo);
}

void LobbyBarButton::SetOnTap(Delegate<void()> action) {
    OwnerSceneObject().Get<Button>()->SetOnClick({this, [action = std::move(action)] { AudioUtils::PlayButtonSound(), action(); }});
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
