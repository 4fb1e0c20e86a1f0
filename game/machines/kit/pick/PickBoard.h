#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Button;
class Template;
}

namespace Com::Velquor::Corvane {

// A covered tile of a `PickBoard`. `ActivateReveal` uncovers it and shows what the player has found, such as a jackpot: the one of the
// `faces` whose name is `tier`. If there is none, the tile is empty.
class PickTile : public BaseViewComponent {
public:
    void Cover(Delegate<void()> onClick);
    void ActivateReveal(std::string_view tier);
    void ActivateWin();
    void Dim();
    bool IsClicked() const { return isClicked; }

private:
    bool isClicked = false;

    Ref<Button> symbolButton;
    List<Ref<SceneObject>> faces;
    // This animator gets the triggers "Reveal", which removes the cover, "Win" and "Dim".
    Ref<Animator> animator;

    FIELDS(PickTile, BaseViewComponent, symbolButton, faces, animator)
};

// Tiles that the player turns over. Which ones he touches doesn't matter: the first that he turns over shows the first entry of `reveals`,
// and so on. The last entry is what he wins.
class PickBoard : public BaseViewComponent {
public:
    // Begins a new game: lays out new tiles, which will show `reveals`. When all of these are shown, or no tile is left, the winning tiles
    // are animated (unless `hasWinner` is false), and then `done` is called. The board may still be hidden.
    void Open(List<std::string> reveals, Delegate<void()> done, bool hasWinner = true);
    bool HasWinner() const { return isWon; }
    const List<Ref<PickTile>>& Tiles() const { return tiles; }

    // `revealSoundId` is played for each tile that the player turns over. `endSoundId` is played after the last one, and again each time he
    // still taps a tile.
    std::string revealSoundId, endSoundId;

protected:
    // Override it to show more about a tile that was just turned over.
    virtual void ShowFind(const PickTile& /*tile*/, const std::string& /*tier*/) {}
    // Animates the winning tiles and darkens the others.
    virtual void ShowWin(const std::string& tier);

    // `primaryText` is shown until the first pick, `secondaryText` from then on.
    Ref<SceneObject> primaryText, secondaryText;

private:
    void OnSymbolClicked(PickTile& tile);
    void Reveal(PickTile& tile);
    void End();

    List<std::string> revealList;
    List<Ref<PickTile>> tiles, wonSymbolViewsList;
    int jackpotWinArrayIndex = 0;
    bool isWon = false;
    Delegate<void()> onDone;
    Running winTimer, endTimer;

    // The parents of the tiles. Each gets `tilesPerLayout` of them.
    List<Ref<SceneObject>> layouts;
    int tilesPerLayout = 12;
    Ptr<Template> featureSymboTemplate;

    OPTIONAL(primaryText, secondaryText)
    FIELDS(PickBoard, BaseViewComponent, layouts, tilesPerLayout, featureSymboTemplate, primaryText, secondaryText)
};

}
