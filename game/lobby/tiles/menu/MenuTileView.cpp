#include "game/lobby/tiles/menu/MenuTileView.h"

#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/menu/MenuTiles.h"

namespace Com::Velquor::Corvane {

COMPONENT(TileMessageView)
COMPONENT(MenuTileView)

namespace {

void ShowText(const Ref<Label>& label, std::string_view text) {
    if (!label) return;
    label->SetText(text);
    label->OwnerSceneObject().SetActive(!text.empty());
}

void Report(const ITileInfo& tile, void (CorvaneAnalyticsManager::*record)(std::string_view, OptionalText)) {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (analytics && analytics->IsMenuTileReported(tile.TileId()))
        (*analytics.*record)(tile.TileId(), tile.ContextId().empty() ? OptionalText() : tile.ContextId());
}

}

void TileMessageView::Populate(std::string_view text, DateTime countdown, bool isDimmed, Delegate<void()> onExpired) {
    ShowText(messageText, text);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenHasMessage, !text.empty());
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenNoMessage, text.empty());
    dimmerTransform->SetActive(isDimmed);
    const bool hasCountdown = countdown != DateTime::MinValue();
    timer->ToggleVisibility(hasCountdown);
    if (hasCountdown) timer->Populate(countdown, std::move(onExpired));
}

void MenuTileView::Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool, bool) {
    ownerView = std::move(owner);
    tileInfo = std::move(info);
    tileButton->OnClick().Add({this, &MenuTileView::OnTileButtonClicked});
    RefreshDisplayedMessage();

    const auto menu = Cast<MenuTileInfo>(tileInfo);
    const MenuTileConfigTO config = menu && menu->ConfigTO ? *menu->ConfigTO : MenuTileConfigTO();
    ShowText(titleText, config.Title);
    ShowText(descriptionText, config.Description);
    ShowText(buttonText, config.ButtonText);
    Report(*tileInfo, &CorvaneAnalyticsManager::RecordMenuTileViewed);
}

void MenuTileView::RefreshTileMessageInfo(List<TileMessageInfo> messages) {
    tileInfo->SetMessageInfo(std::move(messages));
    RefreshDisplayedMessage();
}

void MenuTileView::OnUpdate() {
    if (tileInfo && (!displayedMessagedInfo || displayedMessagedInfo->HasEnded())) RefreshDisplayedMessage();
}

void MenuTileView::RefreshDisplayedMessage() {
    for (const TileMessageInfo& message : tileInfo->MessageInfo())
        if (message.IsActive()) return DisplayMessage(message);
    DisplayMessage(std::nullopt);
}

void MenuTileView::DisplayMessage(std::optional<TileMessageInfo> message) {
    displayedMessagedInfo = message;
    tileButton->SetInteractable(!message || !message->EnableDimmer);
    tileMessageView->ToggleVisibility(message.has_value());
    if (!message) return;
    const std::string& key = message->MessageLocKey;
    PopulateTile(!key.empty() && HasLocalizedString(key) ? GetLocalizedString(key) : "", message->CountdownTimer, message->EnableDimmer);
}

void MenuTileView::PopulateTile(const std::string& text, DateTime countdown, bool isDimmed) {
    tileMessageView->Populate(text, countdown, isDimmed);
}

void MenuTileView::OnTileButtonClicked() {
    Report(*tileInfo, &CorvaneAnalyticsManager::RecordMenuTileClicked);
    MenuTiles::MenuTileClicked(*ownerView->HomeView(), tileType, tileInfo->ContextId());
}

}
