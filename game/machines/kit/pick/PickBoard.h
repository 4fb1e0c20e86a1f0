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

// A covered tile of a pick. It has a face for each tier, called like it; any other name leaves it empty.
class PickTile : public BaseViewComponent {
public:
    void Cover(Delegate<void()> onClick);
    void ActivateReveal(std::string_view tier);
    void ActivateWin();
    // Darkens the tile beside the winners.
    void Dim();
    bool IsClicked() const { return isClicked; }

private:
    bool isClicked = false;

    Ref<Button> symbolButton;
    List<Ref<SceneObject>> faces;
    // It gets "Reveal", which takes the cover away, "Win" and "Dim".
    Ref<Animator> animator;

    FIELDS(PickTile, BaseViewComponent, symbolButton, faces, animator)
};

// Tiles that the player turns over. It decides nothing: whichever tile is touched shows the next tier of a list, whose last one is won.
class PickBoard : public BaseViewComponent {
public:
    // Lays fresh tiles, also while it is hidden. `done` comes once, a while after the list or the tiles are used up. Without a winner no
    // tile celebrates.
    void Open(List<std::string> reveals, Delegate<void()> done, bool hasWinner = true);
    const List<Ref<PickTile>>& Tiles() const { return tiles; }

    // The sounds of each tile, and of the last pick and any click after it.
    std::string revealSoundId, endSoundId;

protected:
    // Called for each pick.
    virtual void ShowFind(const PickTile& /*tile*/, const std::string& /*tier*/) {}
    // Lets the winning tiles celebrate.
    virtual void ShowWin(const std::string& tier);

    // Shown before the first pick, and from then on.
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
    Tween winTimer, endTimer;

    // Each gets `tilesPerLayout` tiles and arranges them.
    List<Ref<SceneObject>> layouts;
    int tilesPerLayout = 12;
    Ptr<Template> featureSymboTemplate;

    OPTIONAL(primaryText, secondaryText)
    FIELDS(PickBoard, BaseViewComponent, layouts, tilesPerLayout, featureSymboTemplate, primaryText, secondaryText)
};

}
