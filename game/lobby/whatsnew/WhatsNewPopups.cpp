#include "game/lobby/whatsnew/WhatsNewPopups.h"

#include "engine/core/Json.h"
#include "engine/platform/Device.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/journey/JourneyContract.h"
#include "game/features/store/StoreContract.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using WhatsNewState = FeatureStateOf<WhatsNewSlice>;
STATE_CONTROLLER(WhatsNewState)

const LobbyPopupCheck check(LobbyCheck::WhatsNew, [](PlayerHomeView& lobby) { return lobby.WhatsNew().CheckForWhatsNew(); });

// Whether the action is the name of a lobby window, as most are.
bool OpensWindow(WhatsNewActions action) {
    return LobbyWindow::All().Any([&](const LobbyWindow* window) { return window->name == NameOf(action); });
}

}

List<Ptr<WhatsNewTO>> WhatsNewPopups::GetActiveWhatsNewPopups() {
    if (!GameEngine::HasStateController<WhatsNewState>()) return {};
    return GameEngine::GetStateController<WhatsNewState>()->Records().WhatsNew;
}

bool WhatsNewPopups::CanSeeWhatsNew(const Ptr<WhatsNewTO>& row) {
    if (!row) return false;
    if (row->Frequency == 0) return !CorvaneEngine::PlayerStats()->WasOneTimePopupDisplayed(row->Id);
    return row->Actions().All(IsWhatNewActionEnabled) &&
           DateTimeExtensions::TimeSince(WHATS_NEW_LAST_DISPLAY_DATE_KEY + row->Id).TotalSeconds() > double(row->Frequency);
}

bool WhatsNewPopups::IsWhatNewActionEnabled(WhatsNewActions action) {
    if (action == WhatsNewActions::HighRoller) return GameSettings().AllowHighRollerRoom();
    if (const auto* journey = GameEngine::FindService<IJourney>(); journey && action == WhatsNewActions::Journey)
        return journey->IsJourneyActive();
    return !OpensWindow(action) || PlayerHomeView::CanOpen(NameOf(action));
}

bool WhatsNewPopups::CheckForWhatsNew() {
    const Ptr<WhatsNewTO> row = GetActiveWhatsNewPopups().Find(CanSeeWhatsNew);
    if (!row) return false;
    const DateTime start = ServerTime::UtcNow();
    // If the popup can't be loaded, no message says so, as the player didn't ask for it.
    const Delegate<void(bool)> whenLoaded(this, [this, row, start](bool isLoaded) {
        if (isLoaded) DisplayWhatsNewPopup(*row, start, false);
        else lobby.Windows().SkipCurrent();
    });
    if (lobby.Windows().CheckIfAssetsAreLoaded({row->PopupAssetId}, whenLoaded)) DisplayWhatsNewPopup(*row, start, true);
    return true;
}

void WhatsNewPopups::DisplayWhatsNewPopup(const WhatsNewTO& row, DateTime startLoadTime, bool isCached) {
    const auto text = [&](const std::string& given) {
        return row.UseLocalization && !given.empty() ? GameEngine::GetLocalizedString(given) : given;
    };
    const double loadTime = (ServerTime::UtcNow() - startLoadTime).TotalMilliseconds();
    lobby.ToggleMainContent(false);
    const Ref<IModalPopupView> popup = GameEngine::UIManager()->ShowModalPopup(
        row.PopupAssetId, {.title = text(row.Title),
                           .content = text(row.Body),
                           .confirmText = text(row.PrimaryActionText),
                           .cancelText = row.IsSecondaryActionVisible ? text(row.SecondaryActionText) : "",
                           .resultCallback = {this, &WhatsNewPopups::WhatsNewResultCallback},
                           .showCloseButton = row.IsCloseVisible,
                           .optionalParams = JsonValue::Object({{WHATS_NEW_TO_PARAM_KEY, JsonValueOf(row)},
                                                                {WHATS_NEW_START_LOAD_TIME, startLoadTime.ToString()},
                                                                {WHATS_NEW_LOAD_TIME, loadTime},
                                                                {PLAYER_HOME_VIEW_ASSET_IS_LOAD, isCached}})});
    if (!popup) return lobby.Windows().SkipCurrent();

    const auto whatsNewPopup = Cast<BaseViewComponent>(popup);
    if (!whatsNewPopup)
        GameEngine::LogWarning("Whats New Popup [Asset Id: {0}] is not of type BaseViewComponent. Weirdness may occur.", row.PopupAssetId);
    else if (row.CountdownTime > 0)
        for (const auto& timer : whatsNewPopup->OwnerSceneObject().GetAllInChildren<BaseCountdownTimer>(Search::IncludeInactive)) {
            if (timer->TimerTarget() != TimerTarget::Populated) continue;
            timer->Show();
            timer->Populate(row.CountdownDateTime());
        }
    if (whatsNewPopup)
        for (const auto& prize : whatsNewPopup->OwnerSceneObject().GetAllInChildren<ISeasonPrizeView>(Search::IncludeInactive))
            prize->Populate(row.ContextId);
    GameEngine::LogEntry("Whats New Load Time AssetId:{0}, loadTime:{1}, isCached: {2}", row.PopupAssetId, loadTime, isCached);
}

void WhatsNewPopups::WhatsNewResultCallback(int result, const JsonValue& parameters) {
    const WhatsNewTO row = *FromJsonValue<WhatsNewTO>(parameters[WHATS_NEW_TO_PARAM_KEY]);
    const auto [action, label] = result == ModalPopupResultCode::PrimaryAction     ? std::pair(row.PrimaryEnum(), row.PrimaryActionText)
                                 : result == ModalPopupResultCode::SecondaryAction ? std::pair(row.SecondaryEnum(), row.SecondaryActionText)
                                                                                   : std::pair(row.CloseEnum(), std::string("close"));
    OnWhatsNewAction(row, action);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordWhatsNewDisplayed(row.Id, label, parameters[WHATS_NEW_LOAD_TIME].AsDouble(),
                                           parameters[PLAYER_HOME_VIEW_ASSET_IS_LOAD].AsBool());
}

void WhatsNewPopups::OnWhatsNewDisplayed(const WhatsNewTO& row) {
    if (row.Frequency == 0) return CorvaneEngine::PlayerStats()->OnOneTimePopupDisplayed(row.Id);
    DateTimeExtensions::StoreNow(WHATS_NEW_LAST_DISPLAY_DATE_KEY + row.Id);
}

void WhatsNewPopups::OnWhatsNewAction(const WhatsNewTO& row, WhatsNewActions action) {
    OnWhatsNewDisplayed(row);
    const auto whenContentIsShown = [this](auto open) { lobby.SetToggleMainContentAction({this, open}); };
    switch (action) {
    case WhatsNewActions::HighRoller: lobby.SetToggleMainContentAction({&lobby, &PlayerHomeView::OpenHighRollerLobby}); break;
    case WhatsNewActions::PiggyBank: whenContentIsShown([this] { lobby.OpenPiggyBankView(false); }); break;
    case WhatsNewActions::Collections:
        if (!row.ContextId.empty() && GameEngine::GetVO<CardCollectionSeasonVO>(row.ContextId))
            whenContentIsShown([this, season = row.ContextId] { lobby.OpenCardCollectionsView(season); });
        break;
    case WhatsNewActions::UpdateGame: Device::OpenAddress(CorvaneEngine::UpdateGameLink()); break;
    case WhatsNewActions::Offer:
        if (!row.OfferTO.IsNull() && lobby.OpenWindow("Offer", JsonValue::Object({{"offerTO", row.OfferTO}}))) return;
        break;
    case WhatsNewActions::Store:
        if (auto* store = GameEngine::FindService<IStore>()) return store->OpenStore();
        break;
    default:
        if (OpensWindow(action)) whenContentIsShown([this, window = std::string(NameOf(action))] { lobby.OpenWindow(window); });
    }
    lobby.ContinueQueueOrShowContent();
}

}
