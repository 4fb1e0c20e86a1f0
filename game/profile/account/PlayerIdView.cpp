#include "game/profile/account/PlayerIdView.h"

#include "engine/core/files/Digest.h"
#include "engine/platform/Device.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/time/ITimeManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayerIdView)

void PlayerIdView::Populate(const std::string& id) {
    playerId = id;
    copyPlayerIdButton->OwnerSceneObject().SetActive(id == CorvaneEngine::PlayerId());
    copyPlayerIdButton->SetOnClick({this, &PlayerIdView::OnCopyPlayerIdButtonClick});
    ShowPlayerId();
}

void PlayerIdView::OnDisable() {
    if (clipboardTimedTask) ShowPlayerId();
}

void PlayerIdView::OnCopyPlayerIdButtonClick() {
    constexpr int CopiedMs = 3000;
    Device::SetClipboard(playerId);
    AudioUtils::PlayButtonSound();
    ShowText(GetLocalizedString("PlayerIdCopied"), true);
    clipboardTimedTask = GameEngine::TimeManager()->NewTask(CopiedMs, {this, &PlayerIdView::ShowPlayerId});
}

// Shows the player's id. Bots' ids are names, so a number is shown for them, which looks like a player's id.
void PlayerIdView::ShowPlayerId() {
    const bool isNumber = std::ranges::all_of(playerId, [](char c) { return c >= '0' && c <= '9'; });
    ShowText(isNumber ? playerId : ToText(100'000'000 + Digest::Crc32(playerId) % 900'000'000), false);
}

void PlayerIdView::ShowText(const std::string& text, bool isCopied) {
    const Ptr<ITimedTask> pending = std::exchange(clipboardTimedTask, nullptr);
    if (auto* time = GameEngine::FindService<ITimeManager>()) time->RemoveTask(pending);
    playerIdText->SetText(text);
    copyPlayerIdButton->SetInteractable(!isCopied);
    copyPlayerIdCheckmark->SetActive(isCopied);
}

}
