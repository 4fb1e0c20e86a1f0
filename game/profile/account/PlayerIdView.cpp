/*
 * Shows an id and, for the local player, a button that copies it. ShowText switches between the id
 * and the note that it was copied, and a timer switches back.
 */
#include "game/profile/account/PlayerIdView.h"

#include "engine/core/files/Digest.h"
#include "engine/platform/Device.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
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
    if (copied) ShowPlayerId();
}

void PlayerIdView::OnCopyPlayerIdButtonClick() {
    constexpr double CopiedSeconds = 3;
    Device::SetClipboard(playerId);
    AudioUtils::PlayButtonSound();
    ShowText(GetLocalizedString("PlayerIdCopied"), true);
    // Must come after ShowText, which stops this timer.
    copied = CallAfter(CopiedSeconds, {this, &PlayerIdView::ShowPlayerId});
}

// Shows the player's id. Bots' ids are names, so a number is shown for them, which looks like a player's id.
void PlayerIdView::ShowPlayerId() {
    const bool isNumber = std::ranges::all_of(playerId, [](char c) { return c >= '0' && c <= '9'; });
    // The checksum's remainder is below 900,000,000, so the sum has nine digits and stays the same
    // for the same name. A checksum of 1,000,000,000 leaves 100,000,000 and shows 200,000,000. An
    // empty id counts as a number and is shown as it is.
    ShowText(isNumber ? playerId : ToText(100'000'000 + Digest::Crc32(playerId) % 900'000'000), false);
}

void PlayerIdView::ShowText(const std::string& text, bool isCopied) {
    copied.Stop();
    playerIdText->SetText(text);
    copyPlayerIdButton->SetInteractable(!isCopied);
    copyPlayerIdCheckmark->SetActive(isCopied);
}

}
