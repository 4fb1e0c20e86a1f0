#include "game/lobby/windows/LobbyWindows.h"

#include "framework/core/config/Settings.h"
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

// An id, or with a leading "$" the setting that holds it.
struct Id {
    constexpr Id(const char* text = "") : text(text) {}
    std::string Read() const { return *text == '$' ? Settings::TextOr(text + 1, "") : text; }

    const char* text;
};

enum class AfterClosing { ContinueQueue, ShowContent, NextResult, Nothing };

// What sets a window apart. Without any, it hides the lobby's content and goes when that is toggled.
enum Trait {
    OverContent = 1,       // the content stays
    OutlivesToggle = 2,    // only its own flow closes it
    MadeAnew = 4,          // opened while it is open, it is not reused
    OwnBackground = 8,     // the lobby's is hidden meanwhile
    HoldsHolidayText = 16, // the bottom bar's floating text waits for the content
    SilentRefresh = 32     // its spinner has no text
};

struct Row {
    LobbyWindow window;
    Id asset; // empty where the feature names it
    Id fueAsset, fueKey;
    int traits = 0;
    AfterClosing after = AfterClosing::ContinueQueue;
};

using enum LobbyWindow;

constexpr Row Rows[] = {
    {DailyRewards, "DailyRewardsView", "MultipliersFeaturePopupView", "$MultipliersFUEKey"},
    {DailyBonus, "DailyBonusView"},
    {.window = PiggyBank, .asset = "PiggyBankView", .traits = OverContent, .after = AfterClosing::ShowContent},
    {GamePass, "$GamePassViewAssetId", "$GamePassFUEAssetId", "$GamePassFUEKey", MadeAnew},
    {Invitational, "InvitationalView", "InvitationalFUEPopupAsset", "$InvitationalFUEKey"},
    {Quests, "QuestView", "QuestsFeaturePopupView", "$QuestsFUEKey", HoldsHolidayText},
    {Tournaments, "TournamentView", "TournamentFeaturePopupView", "$TournamentFUEKey"},
    {LoyaltyRewards, "LoyaltyRewardsView", "$LoyaltyRewardsFUEPopupAssetId", "$LoyaltyRewardsFUEKey"},
    {Clans, "ClansView", "$ClansFUEPopupAssetId", "$ClansFUEKey"},
    {Leaderboard, "LeaderboardView"},
    {.window = Inbox, .asset = "InboxView", .traits = HoldsHolidayText},
    {.window = Scratcher, .asset = "ScratcherView", .traits = MadeAnew},
    {.window = HolidayEvent, .traits = OverContent | MadeAnew, .after = AfterClosing::Nothing},
    {.window = HolidayCalendar, .traits = OverContent | MadeAnew | HoldsHolidayText | SilentRefresh},
    {.window = CardCollections, .traits = OutlivesToggle | MadeAnew | OwnBackground},
    {Journey, "$JourneyAssetId", "$JourneyFUEAssetId", "$JourneyFUEKey", MadeAnew | SilentRefresh},
    {Puzzle, "$PuzzleAssetId", "$PuzzleFUEAssetId", "$PuzzleFUEKey", MadeAnew | SilentRefresh},
    {.window = NewChainSale, .traits = MadeAnew},
    {.window = ChainSale, .traits = MadeAnew},
    {.window = ChainSaleComplete, .traits = MadeAnew},
    {.window = Offer, .traits = MadeAnew | HoldsHolidayText},
    {DeepLinks, "DeepLinksView"},
    {.window = EmailSubscription, .asset = "EmailSubscriptionPromptView", .traits = OverContent | OutlivesToggle},
    {.window = TournamentResult, .asset = "TournamentResultPopup", .traits = OutlivesToggle, .after = AfterClosing::NextResult},
    {.window = InvitationalWinner, .asset = "InvitationalWinnerView", .traits = OutlivesToggle, .after = AfterClosing::NextResult}};

// Explanations that a player of any level gets, beside those of the rows.
constexpr Id FurtherFueAssets[] = {"BattleModeFUEPopup",        "$SeasonFUEPopupAssetId",      "$InvitationalFUEPopupAssetId",
                                   "$CollectionsFUEPopupId",    "$CollectionsStarsFUEPopupId", "$OpenTournamentFUEPopupAssetId",
                                   "$MiniCollectionsFUEPopupId"};

Row RowOf(LobbyWindow window) {
    const Row* row = std::ranges::find(Rows, window, &Row::window);
    return row != std::end(Rows) ? *row : Row{window};
}

bool Has(LobbyWindow window, Trait trait) { return RowOf(window).traits & trait; }

void LogFailedOpening(LobbyWindow window, const std::string& assetId) {
    if (window == EmailSubscription) GameEngine::LogError("Unable to load the email subscription views {0}", assetId);
    else if (window == NewChainSale || window == ChainSale || window == ChainSaleComplete)
        GameEngine::LogWarning("Could not find chain sale asset for [{0}]", assetId);
    else GameEngine::LogWarning("Could not open [{1}] with [{0}]", assetId, window);
}

}

LobbyWindows::LobbyWindows(PlayerHomeView& lobby, Ref<SceneObject> container, Ref<SceneObject> featureFUEContainer)
    : lobby(lobby), container(std::move(container)), featureFUEContainer(std::move(featureFUEContainer)) {}

bool LobbyWindows::Open(LobbyWindow window, const JsonValue& parameters, Delegate<void()> onClosed) {
    if (!LobbyWindowFeature::IsAvailable(window) || window == givenUp) return false;
    if (const auto enter = LobbyWindowFeature::Of(window)->enter) return enter(), true;
    if (onClosed) closeActions.Set(window, std::move(onClosed));
    Start(Opening(window, parameters));
    return true;
}

List<std::string> LobbyWindows::AssetIdsOf(LobbyWindow window, const JsonValue& parameters) {
    List<std::string> ids;
    if (const auto assetIds = LobbyWindowFeature::Of(window)->assetIds) Guarded([&] { ids = assetIds(parameters); });
    return ids.IsEmpty() ? List<std::string>{RowOf(window).asset.Read()} : ids;
}

Routine LobbyWindows::Opening(LobbyWindow window, JsonValue parameters) {
    const LobbyWindowFeature::Hooks feature = *LobbyWindowFeature::Of(window);
    const FirstUse firstUse = FirstUseOf(window);

    List<std::string> assetIds = AssetIdsOf(window, parameters);
    if (IsFueDue(firstUse.assetId, firstUse.key)) assetIds.Add(firstUse.assetId);
    if (Answer<bool> loaded; !CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return OnOpeningFailed(window, assetIds.First());
    }

    if (Answer<> explained; CheckForFeatureFUEPopup(firstUse.assetId, firstUse.key, explained)) {
        co_await explained;
        if (!explained.HasCome()) co_return;
        if (Answer<> done; feature.afterFirstUse) {
            Guarded([&] { feature.afterFirstUse(done); });
            co_await done;
        }
    }

    if (Answer<bool> refreshed; feature.refresh && (!feature.needsRefresh || feature.needsRefresh())) {
        const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner(Has(window, SilentRefresh) ? "" : "Loading");
        Guarded([&] { feature.refresh(parameters, refreshed); });
        co_await refreshed;
        if (!refreshed.value) co_return OnOpeningFailed(window, assetIds.First());
    }

    // The feature's event may have ended meanwhile, or its state may call for another view.
    if (!LobbyWindowFeature::IsAvailable(window)) co_return GiveUpWindow(window);
    assetIds = AssetIdsOf(window, parameters);
    if (Answer<bool> loaded; !CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return OnOpeningFailed(window, assetIds.First());
    }
    if (!lobby.IsSuspended() && !Present(window, assetIds.First(), parameters)) GiveUpWindow(window);
}

bool LobbyWindows::Present(LobbyWindow window, const std::string& assetId, const JsonValue& parameters) {
    Ref<BaseViewComponent> view = ViewOf(window);
    views.Remove(window); // hiding the content spares the window that is opened again
    if (view && (Has(window, MadeAnew) || view->OwnerSceneObject().Name() != assetId)) std::exchange(view, {})->Hide(true);
    if (!Has(window, OverContent)) lobby.ToggleMainContent(false);
    if (!view) view = MakeView(window, assetId);
    if (!view) return false;

    views.Set(window, view);
    if (Has(window, OwnBackground)) lobby.ToggleBackground(false);
    if (Has(window, HoldsHolidayText)) lobby.BottomBar()->PauseHolidayFloatingText();
    if (Guarded([&] { LobbyWindowFeature::Of(window)->fill(view, &lobby, parameters); })) return true;
    Destroy(window);
    return false;
}

Ref<BaseViewComponent> LobbyWindows::MakeView(LobbyWindow window, const std::string& assetId) {
    const Ref<SceneObject> object = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(assetId);
    const Ref<BaseViewComponent> view = object ? object->Get<BaseViewComponent>() : nullptr;
    if (!view) {
        LogFailedOpening(window, assetId);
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

void LobbyWindows::OnOpeningFailed(LobbyWindow window, const std::string& assetId) {
    if (lobby.IsSuspended()) return GiveUpWindow(window);
    LogFailedOpening(window, assetId);
    ShowMessageBox({.title = "LobbyWindowFailedTitle",
                    .content = "LobbyWindowFailedContent",
                    .confirmText = "Okay",
                    .resultCallback = {this, [this, window] { GiveUpWindow(window); }}});
}

// What the lobby shows next may ask for this very window, as a won prize does, and the player would never get past the message.
void LobbyWindows::GiveUpWindow(LobbyWindow window) {
    if (lobby.IsSuspended()) return void(closeActions.Remove(window));
    givenUp = window;
    Guarded([&] { GiveUp(); });
    givenUp.reset();
    TellOpener(window);
}

void LobbyWindows::GiveUp() {
    lobby.PopupQueue().GiveUpCurrent();
    lobby.ContinueQueueOrShowContent();
}

void LobbyWindows::Close(LobbyWindow window, const JsonValue& result) {
    Destroy(window);
    bool isShowingMore = false;
    if (const auto* feature = LobbyWindowFeature::Of(window); feature && feature->closed)
        Guarded([&] { isShowingMore = feature->closed(lobby, result); });
    if (isShowingMore) return;

    switch (RowOf(window).after) {
    case AfterClosing::NextResult:
        if (lobby.CheckForPendingTournaments("PlayerHomeView::OnTournamentCollectedCallback")) break;
        [[fallthrough]];
    case AfterClosing::ContinueQueue: lobby.ContinueQueueOrShowContent(); break;
    case AfterClosing::ShowContent: lobby.ToggleMainContent(true); break;
    case AfterClosing::Nothing: break;
    }
    // When the queue has brought the next scratch card, the opener waits for that one too.
    if (window != Scratcher || !ViewOf(window)) TellOpener(window);
}

void LobbyWindows::TellOpener(LobbyWindow window) {
    const Delegate<void()> onClosed = closeActions.Get(window);
    closeActions.Remove(window);
    onClosed();
}

Ref<BaseViewComponent> LobbyWindows::ViewOf(LobbyWindow window) const { return views.Get(window); }

void LobbyWindows::Destroy(LobbyWindow window) {
    const Ref<BaseViewComponent> view = ViewOf(window);
    views.Remove(window);
    if (view) view->Hide(true);
    if (Has(window, OwnBackground)) lobby.ToggleBackground(true);
}

void LobbyWindows::DestroyOpenWindows() {
    for (const LobbyWindow window : views.Keys()) {
        if (Has(window, OutlivesToggle)) continue;
        Destroy(window);
        closeActions.Remove(window);
    }
}

bool LobbyWindows::CheckIfAssetsAreLoaded(const List<std::string>& assetIds, Delegate<void(bool)> whenLoaded) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (assetIds.Contains("")) return whenLoaded(false), false;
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

// First use

FirstUse LobbyWindows::FirstUseOf(LobbyWindow window) {
    if (const auto firstUse = LobbyWindowFeature::Of(window)->firstUse) return firstUse();
    if (window == Tournaments && !GameSettings().AllowTournament()) return {};
    return {RowOf(window).fueAsset.Read(), RowOf(window).fueKey.Read()};
}

Routine LobbyWindows::Explaining(FirstUse firstUse) {
    const List<std::string> assetIds{firstUse.assetId};
    if (Answer<bool> loaded; !CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return;
    }
    ShowFUE(firstUse.assetId, firstUse.key);
}

bool LobbyWindows::SkipFueLevelCheck(const std::string& assetId) {
    return std::ranges::any_of(Rows, [&](const Row& row) { return row.fueAsset.Read() == assetId; }) ||
           std::ranges::any_of(FurtherFueAssets, [&](const Id& id) { return id.Read() == assetId; }) ||
           CorvaneEngine::PlayerStats()->PlayerLevel() >= GameSettings().FeaturePopupMinimumLevel();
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
