#include "game/lobby/windows/LobbyWindows.h"

#include "framework/core/config/Settings.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"
#include "game/lobby/popups/LobbyNotices.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// An id, or with a leading "$" the setting that holds it.
struct Id {
    constexpr Id(const char* text = "") : text(text) {}
    std::string Read() const { return *text == '$' ? Settings::TextOr(text + 1, "") : text; }

    const char* text;
};

enum class AfterClosing { ContinueQueue, ShowContent, NextResult, Nothing };

struct Row {
    LobbyWindow window;
    Id asset; // empty where the feature names it
    Id fueAsset, fueKey;
    bool hidesContent = true;
    bool outlivesToggle = false;
    AfterClosing after = AfterClosing::ContinueQueue;
};

using enum LobbyWindow;

constexpr Row Rows[] = {
    {DailyRewards, "DailyRewardsView", "MultipliersFeaturePopupView", "$MultipliersFUEKey"},
    {.window = PiggyBank, .asset = "PiggyBankView", .hidesContent = false, .after = AfterClosing::ShowContent},
    {GamePass, "$GamePassViewAssetId", "$GamePassFUEAssetId", "$GamePassFUEKey"},
    {Invitational, "InvitationalView", "InvitationalFUEPopupAsset", "$InvitationalFUEKey"},
    {Quests, "QuestView", "QuestsFeaturePopupView", "$QuestsFUEKey"},
    {Tournaments, "TournamentView", "TournamentFeaturePopupView", "$TournamentFUEKey"},
    {LoyaltyRewards, "LoyaltyRewardsView", "$LoyaltyRewardsFUEPopupAssetId", "$LoyaltyRewardsFUEKey"},
    {Clans, "ClansView", "$ClansFUEPopupAssetId", "$ClansFUEKey"},
    {Leaderboard, "LeaderboardView"},
    {Inbox, "InboxView"},
    {Scratcher, "ScratcherView"},
    {.window = HolidayEvent, .hidesContent = false, .after = AfterClosing::Nothing},
    {.window = HolidayCalendar, .hidesContent = false},
    {.window = CardCollections, .outlivesToggle = true},
    {Journey, "$JourneyAssetId", "$JourneyFUEAssetId", "$JourneyFUEKey"},
    {Puzzle, "$PuzzleAssetId", "$PuzzleFUEAssetId", "$PuzzleFUEKey"},
    {.window = EmailSubscription, .asset = "EmailSubscriptionPromptView", .hidesContent = false, .outlivesToggle = true},
    {.window = TournamentResult, .asset = "TournamentResultPopup", .outlivesToggle = true, .after = AfterClosing::NextResult},
    {.window = InvitationalWinner, .asset = "InvitationalWinnerView", .outlivesToggle = true, .after = AfterClosing::NextResult}};

// Explanations that a player of any level gets, beside those of the rows.
constexpr Id FurtherFueAssets[] = {"BattleModeFUEPopup",        "$SeasonFUEPopupAssetId",      "$InvitationalFUEPopupAssetId",
                                   "$CollectionsFUEPopupId",    "$CollectionsStarsFUEPopupId", "$OpenTournamentFUEPopupAssetId",
                                   "$MiniCollectionsFUEPopupId"};

Row RowOf(LobbyWindow window) {
    const Row* row = std::ranges::find(Rows, window, &Row::window);
    return row != std::end(Rows) ? *row : Row{window};
}

}

LobbyWindows::LobbyWindows(PlayerHomeView& lobby, Ref<SceneObject> container, Ref<SceneObject> featureFUEContainer)
    : lobby(lobby), container(std::move(container)), featureFUEContainer(std::move(featureFUEContainer)) {}

void LobbyWindows::ShowSpinner() {
    GameEngine::UIManager()->ShowBlockerSpinner(CorvaneEngine::SettingsConfigController()->CommonBlockerSpinner1AssetId(),
                                                GameEngine::GetLocalizedString("Loading"));
}

bool LobbyWindows::Open(LobbyWindow window, const JsonValue& parameters) {
    if (!LobbyWindowFeature::IsAvailable(window)) return false;
    if (const auto enter = LobbyWindowFeature::Of(window)->enter) enter();
    else Start(Opening(window, parameters));
    return true;
}

Routine LobbyWindows::Opening(LobbyWindow window, JsonValue parameters) {
    const LobbyWindowFeature::Hooks feature = *LobbyWindowFeature::Of(window);
    const Row row = RowOf(window);
    const bool isExplained = window != Tournaments || CorvaneEngine::SettingsConfigController()->AllowTournament();
    const std::string fueAssetId = isExplained ? row.fueAsset.Read() : "", fueId = row.fueKey.Read();

    List<std::string> assetIds = feature.assetIds ? feature.assetIds(parameters) : List<std::string>();
    if (assetIds.IsEmpty()) assetIds.Add(row.asset.Read());
    if (IsFueDue(fueAssetId, fueId)) assetIds.Add(fueAssetId);
    Answer<bool> loaded;
    if (!CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return OnOpeningFailed();
    }

    Answer<> explained;
    if (CheckForFeatureFUEPopup(fueAssetId, fueId, explained)) {
        co_await explained;
        if (!explained.HasCome()) co_return;
    }

    if (feature.refresh) {
        Answer<bool> refreshed;
        ShowSpinner();
        Guarded([&] { feature.refresh(parameters, refreshed); });
        co_await refreshed;
        GameEngine::UIManager()->HideBlockerSpinner();
        if (!refreshed.value) co_return OnOpeningFailed();
    }

    if (lobby.IsSuspended()) co_return;
    // The feature's event may have ended meanwhile.
    if (!LobbyWindowFeature::IsAvailable(window) || !Present(window, assetIds.First(), parameters)) GiveUp();
}

bool LobbyWindows::Present(LobbyWindow window, const std::string& assetId, const JsonValue& parameters) {
    Ref<BaseViewComponent> view = ViewOf(window);
    views.Remove(window); // hiding the content spares the window that is opened again
    if (RowOf(window).hidesContent) lobby.ToggleMainContent(false);
    if (!view) {
        const Ref<SceneObject> object = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(assetId);
        if (!object) return false;
        object->SetParentAndResetTransform(container);
        view = object->Get<BaseViewComponent>();
        if (!view) {
            GameEngine::LogWarning("Could not find a view on [{0}] for [{1}]", assetId, window);
            object->Destroy();
            return false;
        }
    }
    views.Set(window, view);
    if (Guarded([&] { LobbyWindowFeature::Of(window)->fill(view, &lobby, parameters); })) return true;
    Destroy(window);
    return false;
}

void LobbyWindows::OnOpeningFailed() {
    if (lobby.IsSuspended()) return;
    LobbyNotices::ShowMessage("LobbyWindowFailedTitle", "LobbyWindowFailedContent", "Okay", {}, {this, &LobbyWindows::GiveUp});
}

void LobbyWindows::GiveUp() {
    lobby.PopupQueue().GiveUpCurrent();
    lobby.ContinueQueueOrShowContent();
}

void LobbyWindows::Close(LobbyWindow window) {
    Destroy(window);
    switch (RowOf(window).after) {
    case AfterClosing::NextResult:
        if (lobby.CheckForPendingTournaments()) return;
        [[fallthrough]];
    case AfterClosing::ContinueQueue: return lobby.ContinueQueueOrShowContent();
    case AfterClosing::ShowContent: return lobby.ToggleMainContent(true);
    case AfterClosing::Nothing: return;
    }
}

Ref<BaseViewComponent> LobbyWindows::ViewOf(LobbyWindow window) const { return views.Find(window) ? views[window] : nullptr; }

void LobbyWindows::Destroy(LobbyWindow window) {
    const Ref<BaseViewComponent> view = ViewOf(window);
    views.Remove(window);
    if (view) view->Hide(true);
}

void LobbyWindows::DestroyOpenWindows() {
    for (const LobbyWindow window : views.Keys())
        if (!RowOf(window).outlivesToggle) Destroy(window);
}

bool LobbyWindows::CheckIfAssetsAreLoaded(const List<std::string>& assetIds, Delegate<void(bool)> whenLoaded) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (assetIds.Contains("")) return whenLoaded(false), false;
    if (assetIds.All([&](const std::string& id) { return assets->IsAssetLoaded(id); })) return true;

    const auto endWith = [&](bool isLoaded) -> LoadAssetsBatchDelegate {
        return {this, [this, whenLoaded, isLoaded] {
                    GameEngine::UIManager()->HideBlockerSpinner();
                    if (!lobby.IsSuspended()) whenLoaded(isLoaded);
                }};
    };
    ShowSpinner();
    assets->LoadAssetsBatch(assetIds, endWith(true), endWith(false), true);
    return false;
}

// First use

bool LobbyWindows::SkipFueLevelCheck(const std::string& assetId) {
    return std::ranges::any_of(Rows, [&](const Row& row) { return row.fueAsset.Read() == assetId; }) ||
           std::ranges::any_of(FurtherFueAssets, [&](const Id& id) { return id.Read() == assetId; }) ||
           CorvaneEngine::PlayerStats()->PlayerLevel() >= CorvaneEngine::SettingsConfigController()->FeaturePopupMinimumLevel();
}

bool LobbyWindows::IsFueDue(const std::string& assetId, const std::string& fueId) {
    return !assetId.empty() && !CorvaneEngine::PlayerStats()->WasOneTimePopupDisplayed(fueId) && SkipFueLevelCheck(assetId);
}

bool LobbyWindows::CheckForFeatureFUEPopup(const std::string& assetId, const std::string& fueId, Delegate<void()> onClosed) {
    if (!IsFueDue(assetId, fueId)) return false;
    CorvaneEngine::PlayerStats()->OnOneTimePopupDisplayed(fueId);
    if (!ShowFUE(assetId, fueId, std::move(onClosed))) return false;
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
