#include "game/machines/kit/pick/PickBoard.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(PickTile)
COMPONENT(PickBoard)

namespace {

// Seconds from the last pick until the winning tiles are animated, and until `onDone` is called.
constexpr float WinSeconds = 1, EndSeconds = 2;

}

void PickTile::Cover(Delegate<void()> onClick) {
    symbolButton->SetOnClick(std::move(onClick));
    for (const Ref<SceneObject>& face : faces) face->SetActive(false);
}

void PickTile::ActivateReveal(std::string_view tier) {
    isClicked = true;
    for (const Ref<SceneObject>& face : faces) face->SetActive(face->Name() == tier);
    animator->SetTriggerIfActive("Reveal");
}

void PickTile::ActivateWin() { animator->SetTriggerIfActive("Win"); }
void PickTile::Dim() { animator->SetTriggerIfActive("Dim"); }

void PickBoard::Open(List<std::string> reveals, Delegate<void()> done, bool hasWinner) {
    winTimer.Stop();
    endTimer.Stop();
    revealList = std::move(reveals);
    onDone = std::move(done);
    isWon = hasWinner && !revealList.IsEmpty();
    jackpotWinArrayIndex = 0;
    wonSymbolViewsList.Clear();
    if (primaryText) primaryText->SetActive(true);
    if (secondaryText) secondaryText->SetActive(false);

    tiles.Clear();
    for (const Ref<SceneObject>& layout : layouts) {
        layout->RemoveAllChildren();
        for (int i = 0; i < tilesPerLayout; ++i) {
            const Ref<PickTile> tile = tiles.Add(featureSymboTemplate->Instantiate<PickTile>(layout));
            tile->OwnerSceneObject().SetName("tile" + std::to_string(tiles.Count() - 1));
            tile->Cover({this, [this, tile] { OnSymbolClicked(*tile); }});
        }
    }
}

void PickBoard::OnSymbolClicked(PickTile& tile) {
    const int picks = std::min(revealList.Count(), tiles.Count());
    if (jackpotWinArrayIndex < picks && !tile.IsClicked()) Reveal(tile);
    if (jackpotWinArrayIndex == picks) End();
}

void PickBoard::Reveal(PickTile& tile) {
    const std::string& tier = revealList[jackpotWinArrayIndex++];
    tile.ActivateReveal(tier);
    AudioUtils::PlayAudioClip(revealSoundId);
    if (tier == revealList.Last()) wonSymbolViewsList.Add(&tile);
    if (primaryText) primaryText->SetActive(false);
    if (secondaryText) secondaryText->SetActive(true);
    ShowFind(tile, tier);
}

// Ends the game after the last pick. Each later click comes here, too: it repeats the sound and the animation of the win, but `onDone` is
// called only once.
void PickBoard::End() {
    AudioUtils::PlayAudioClip(endSoundId);
    if (isWon && !winTimer) winTimer = CallAfter(WinSeconds, {this, [this] { ShowWin(revealList.Last()); }});
    if (onDone) endTimer = CallAfter(EndSeconds, std::exchange(onDone, nullptr));
}

void PickBoard::ShowWin(const std::string&) {
    for (const Ref<PickTile>& tile : tiles) wonSymbolViewsList.Contains(tile) ? tile->ActivateWin() : tile->Dim();
}

}
