#include "game/lobby/windows/LobbyWindows.h"

#include "engine/ui/graphics/Afterimage.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/bundles/BaseAssetBundle.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/services/assets/views/ReadAhead.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"
#include "game/hud/windows/FeatureWindowView.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

std::string Read(std::string_view id) { return id.starts_with('$') ? GameSettings().GetText(id.substr(1)) : std::string(id); }

bool NeedsDownload(const std::string& assetId) {
    const auto row = RowNamed<IAssetManifestVO>(assetId);
    return row && !row->BundleId().empty() && !BaseAssetBundle::IsOnDevice(row->BundleId());
}

bool Has(std::string_view window, LobbyWindow::Trait trait) { return LobbyWindow::Of(window)->traits & trait; }

void ReportFailure(const std::string& window, const std::string& assetId) {
    if (const auto report = LobbyWindow::Of(window)->reportFailure) report(assetId);
    else GameEngine::LogWarning("Could not open [{1}] with [{0}]", assetId, window);
}

}

LobbyWindows::LobbyWindows(PlayerHomeView& lobby, Ref<SceneObject> container, Ref<SceneObject> featureFUEContainer)
    : lobby(lobby), container(std::move(container)), featureFUEContainer(std::move(featureFUEContainer)) {
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &LobbyWindows::ReopenOutdated});
}

// Opens outdated windows anew. So if a season ends while its window is open, the player sees the new season.
void LobbyWindows::ReopenOutdated() {
    for (const std::string& window : views.Keys())
        if (const auto view = Cast<FeatureWindowView>(ViewOf(window)); view && view->IsOutdated()) Open(window, openedWith.Get(window), {});
}

bool LobbyWindows::Open(const std::string& window, const JsonValue& parameters, Delegate<void()> onClosed) {
    if (!LobbyWindow::IsAvailable(window)) return false;
    if (const auto enter = LobbyWindow::Of(window)->enter) {
        enter();
        return true;
    }
    if (IsForAnotherTime(AssetIdsOf(window, parameters))) return false;
    if (onClosed) closeActions.Set(window, std::move(onClosed));
    opening = Start(Opening(window, parameters));
    return true;
}

List<std::string> LobbyWindows::AssetIdsOf(const std::string& window, const JsonValue& parameters) {
    const LobbyWindow::Hooks& feature = *LobbyWindow::Of(window);
    List<std::string> ids;
    if (feature.assetIds) Guarded([&] { ids = feature.assetIds(parameters); });
    return ids.IsEmpty() ? List<std::string>{Read(feature.assetId)} : ids;
}

Routine LobbyWindows::Opening(std::string window, JsonValue parameters) {
    const LobbyWindow::Hooks feature = *LobbyWindow::Of(window);
    const FirstUse firstUse = FirstUseOf(window);

    List<std::string> assetIds = AssetIdsOf(window, parameters);
    if (IsFueDue(firstUse)) assetIds.Add(firstUse.assetId);
    if (Answer<bool> loaded; !CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return OnOpeningFailed(window, assetIds.First());
    }

    if (Answer<> explained; CheckForFeatureFUEPopup(firstUse, explained)) {
        co_await explained;
        if (!explained.HasCome()) co_return;
        if (Answer<> done; feature.afterFirstUse) {
            Guarded([&] { feature.afterFirstUse(done); });
            co_await done;
        }
    }

    if (Answer<bool> refreshed; feature.refresh && (!feature.needsRefresh || feature.needsRefresh())) {
        const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner(Has(window, LobbyWindow::SilentRefresh) ? "" : "Loading");
        Guarded([&] { feature.refresh(parameters, refreshed); });
        co_await refreshed;
        if (!refreshed.value) co_return OnOpeningFailed(window, assetIds.First());
    }

    // The feature's event may have ended during the steps above, or its state may need another view now.
    if (!LobbyWindow::IsAvailable(window)) co_return SkipWindow(window);
    assetIds = AssetIdsOf(window, parameters);
    if (Answer<bool> loaded; !CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return OnOpeningFailed(window, assetIds.First());
    }
    const Ptr<Object> next = Afterimage::AwaitNext();
    while (!Has(window, LobbyWindow::AtOnce) && ReadAhead(assetIds.First())) co_await NextFrame{};
    if (lobby.IsSuspended() || !Present(window, assetIds.First(), parameters)) SkipWindow(window);
}

bool LobbyWindows::Present(const std::string& window, const std::string& assetId, const JsonValue& parameters) {
    Ref<BaseViewComponent> view = ViewOf(window);
    views.Remove(window); // or `ToggleMainContent` below would destroy this view
    if (view && (Has(window, LobbyWindow::MadeAnew) || view->OwnerSceneObject().Name() != assetId)) std::exchange(view, {})->Hide(true);
    if (!Has(window, LobbyWindow::OverContent)) lobby.ToggleMainContent(false);
    if (!view) view = MakeView(window, assetId);
    if (!view) return false;

    views.Set(window, view);
    openedWith.Set(window, parameters);
    lobby.HoldToastsWhileCovered();
    if (Has(window, LobbyWindow::OwnBackground)) lobby.ToggleBackground(false);
    if (Has(window, LobbyWindow::HoldsHolidayText)) lobby.BottomBar()->PauseHolidayFloatingText();
    if (Guarded([&] { LobbyWindow::Of(window)->fill(view, &lobby, parameters); })) return true;
    Destroy(window);
    return false;
}

Ref<BaseViewComponent> LobbyWindows::MakeView(const std::string& window, const std::string& assetId) {
    const Ref<SceneObject> object = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(assetId);
    const Ref<BaseViewComponent> view = object ? object->Get<BaseViewComponent>() : nullptr;
    if (!view) {
        ReportFailure(window, assetId);
        if (object) object->Destroy();
        return {};
    }
    object->SetName(assetId);
    object->SetParentAndResetTransform(container);

    if (const auto closable = Cast<BaseWindowView>(view)) closable->SetOnClose({this, [this, window] { Close(window, {}); }});
    if (const auto helped = Cast<FeatureWindowView>(view); helped && !FirstUseOf(window).assetId.empty())
        helped->SetOnHelp({this, [this, window] { Start(Explaining(FirstUseOf(window))); }});
    return view;
}

void LobbyWindows::OnOpeningFailed(const std::string& window, const std::string& assetId) {
    if (lobby.IsSuspended()) return SkipWindow(window);
    ReportFailure(window, assetId);
    ShowMessageBox({.title = "LobbyWindowFailedTitle",
                    .content = "LobbyWindowFailedContent",
                    .confirmText = "Okay",
                    .resultCallback = {this, [this, window] { SkipWindow(window); }}});
}

void LobbyWindows::SkipWindow(std::string window) {
    if (lobby.IsSuspended()) return void(closeActions.Remove(window));
    SkipCurrent();
    TellOpener(window);
}

void LobbyWindows::SkipCurrent() {
    lobby.PopupQueue().SkipCurrent();
    lobby.ContinueQueueOrShowContent();
}

void LobbyWindows::Close(std::string window, const JsonValue& result) {
    Destroy(window);
    const LobbyWindow::Hooks& feature = *LobbyWindow::Of(window);
    bool isShowingMore = false;
    if (feature.closed) Guarded([&] { isShowingMore = feature.closed(lobby, result); });
    if (isShowingMore) return;

    if (!Has(window, LobbyWindow::NothingAfter)) lobby.ContinueQueueOrShowContent();
    // Tells the code that has opened the window that it is closed. But the queue of popups may have opened the same window again, for
    // instance for the next scratch card. Then the code is told when that one closes.
    if (!ViewOf(window)) TellOpener(window);
}

void LobbyWindows::TellOpener(const std::string& window) {
    const Delegate<void()> onClosed = closeActions.Get(window);
    closeActions.Remove(window);
    onClosed();
}

Ref<BaseViewComponent> LobbyWindows::ViewOf(const std::string& window) const { return views.Get(window); }

void LobbyWindows::Destroy(const std::string& window) {
    const Ref<BaseViewComponent> view = ViewOf(window);
    views.Remove(window);
    if (view) view->Hide(true);
    lobby.HoldToastsWhileCovered();
    if (Has(window, LobbyWindow::OwnBackground)) lobby.ToggleBackground(true);
}

void LobbyWindows::DestroyOpenWindows() {
    for (const std::string& window : views.Keys()) {
        if (Has(window, LobbyWindow::OutlivesToggle)) continue;
        Destroy(window);
        closeActions.Remove(window);
    }
}

void LobbyWindows::Leave() {
    for (const std::string& window : views.Keys())
        if (Has(window, LobbyWindow::OwnBackground)) Destroy(window);
    DestroyOpenWindows();
}

// Whether these assets are for a popup that the player hasn't asked for, and need a download. The popup is then left out this time, and the
// download goes on in the background.
bool LobbyWindows::IsForAnotherTime(const List<std::string>& assetIds) {
    if (!lobby.PopupQueue().IsAskingForWhatCanWait() || !assetIds.Any(NeedsDownload)) return false;
    GameEngine::AssetsManager()->LoadAssetsBatch(assetIds, {}, {}, true);
    return true;
}

bool LobbyWindows::CheckIfAssetsAreLoaded(const List<std::string>& assetIds, Delegate<void(bool)> whenLoaded) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (assetIds.Contains("") || IsForAnotherTime(assetIds)) {
        whenLoaded(false);
        return false;
    }
    if (assetIds.All([&](const std::string& id) { return assets->IsAssetLoaded(id); })) return true;

    const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    const auto endWith = [&](bool isLoaded) -> LoadAssetsBatchDelegate {
        return {this, [this, whenLoaded, isLoaded, spinner] {
                    if (!lobby.IsSuspended()) whenLoaded(isLoaded);
                }};
    };
    assets->LoadAssetsBatch(assetIds, endWith(true), endWith(false), true);
    return false;
}

FirstUse LobbyWindows::FirstUseOf(const std::string& window) {
    const LobbyWindow::Hooks& feature = *LobbyWindow::Of(window);
    const FirstUse firstUse = feature.chooseFirstUse ? feature.chooseFirstUse() : feature.firstUse;
    return {Read(firstUse.assetId), Read(firstUse.key), firstUse.level};
}

Routine LobbyWindows::Explaining(FirstUse firstUse) {
    const List<std::string> assetIds{firstUse.assetId};
    if (Answer<bool> loaded; !CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return;
    }
    ShowFUE(firstUse.assetId, firstUse.key);
}

bool LobbyWindows::SkipFueLevelCheck(const FirstUse& firstUse) {
    return firstUse.level == FirstUse::AtAnyLevel ||
           CorvaneEngine::PlayerStats()->PlayerLevel() >= GameSettings().FeaturePopupMinimumLevel();
}

bool LobbyWindows::IsFueDue(const FirstUse& firstUse) {
    return !firstUse.assetId.empty() && !CorvaneEngine::PlayerStats()->WasOneTimePopupDisplayed(firstUse.key) &&
           SkipFueLevelCheck(firstUse);
}

bool LobbyWindows::CheckForFeatureFUEPopup(const FirstUse& firstUse, Delegate<void()> onClosed) {
    if (!IsFueDue(firstUse)) return false;
    CorvaneEngine::PlayerStats()->OnOneTimePopupDisplayed(firstUse.key);
    if (!ShowFUE(firstUse.assetId, firstUse.key, std::move(onClosed))) return false;
    lobby.ToggleMainContent(false);
    return true;
}

bool LobbyWindows::ShowFUE(const std::string& assetId, const std::string& fueId, Delegate<void()> onClosed) {
    DestroyFUE();
    fueView = PlayerHomeView::GetViewFromAvailableResources<BaseFeatureFUEPopupView>(assetId);
    if (!fueView) return false;
    fueView->OwnerSceneObject().SetParentAndResetTransform(featureFUEContainer);
    fueView->Populate(fueId, {this, [onClosed] { onClosed(); }});
    return true;
}

void LobbyWindows::DestroyFUE() {
    if (const auto view = std::exchange(fueView, {})) view->Destroy();
}

}
