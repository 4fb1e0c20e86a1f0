#pragma once
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "game/lobby/tiles/BaseLobbyTile.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

// A message that covers a menu tile, with a text, a countdown and a dimmer. Each is optional.
class TileMessageView : public BaseViewComponent {
public:
    void Populate(std::string_view text, DateTime countdown, bool isDimmed, Delegate<void()> onExpired = {});

private:
    Ref<BaseCountdownTimer> timer;
    Ref<Label> messageText;
    Ref<SceneObject> dimmerTransform;
    List<Ref<SceneObject>> visibleWhenHasMessage, visibleWhenNoMessage;

    OPTIONAL(visibleWhenHasMessage, visibleWhenNoMessage)
    FIELDS(TileMessageView, BaseViewComponent, timer, messageText, dimmerTransform, visibleWhenHasMessage, visibleWhenNoMessage)
};

// A feature's tile. It shows the first of its messages that is active now. If that message darkens the tile, the player can't tap it.
class MenuTileView : public BaseLobbyTile {
public:
    void Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) override;
    void RefreshTileMessageInfo(List<TileMessageInfo> messages) override;

protected:
    bool IsValidComponent() override { return !tileType.empty() && Base::IsValidComponent(); }
    void OnUpdate() override;

    virtual void RefreshDisplayedMessage();
    virtual void PopulateTile(const std::string& text, DateTime countdown, bool isDimmed);
    virtual void OnTileButtonClicked();
    void DisplayMessage(std::optional<TileMessageInfo> message);

    Ref<BaseGamesListView> ownerView;
    Ptr<ITileInfo> tileInfo;
    Ref<TileMessageView> tileMessageView;

private:
    std::optional<TileMessageInfo> displayedMessagedInfo;

    Ref<Button> tileButton;
    std::string tileType;
    Ref<Label> titleText, descriptionText, buttonText;

    OPTIONAL(titleText, descriptionText, buttonText)
    FIELDS(MenuTileView, BaseLobbyTile, tileButton, tileType, tileMessageView, titleText, descriptionText, buttonText)
};

}
