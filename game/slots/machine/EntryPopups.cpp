/*
 * Opens at most one entry popup per pass, trying the terms before the welcome. Closing either one
 * drops its reference and starts another pass, and the chain ends when neither popup is needed.
 */
#include "game/slots/machine/EntryPopups.h"

#include "engine/platform/Preferences.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/firstuse/FUEPopupView.h"
#include "game/settings/SettingsConfigController.h"
#include "game/terms/TermsModalPopupView.h"

namespace Com::Velquor::Corvane {

void EntryPopups::ShowNext() {
    if (!ShowTermsPopup()) ShowFUEPopup();
}

bool EntryPopups::ShowTermsPopup() {
    const Ptr<TermsConfig> terms = CorvaneEngine::PlayerStats()->TermsConfig();
    // Terms that are already open are kept, so a repeated `ShowNext` neither opens them twice nor
    // goes on to the welcome.
    if (!termsView && terms && terms->IsApplicable) {
        const std::string assetId = GameSettings().TermsAndConditionsAssetId();
        termsView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<TermsModalPopupView>(assetId);
        termsView->Populate(terms, {this, &EntryPopups::OnTermsClosed});
    }
    return bool(termsView);
}

// Welcomes a new player with a popup that explains coins. It isn't shown in invitationals and raids.
bool EntryPopups::ShowFUEPopup() {
    if (CorvaneEngine::IsInvitational() || GameEngine::GetService<CorvaneGameModulesManger>()->IsInRaids()) return false;
    const std::string assetId = GameSettings().FirstTimeFUEPopupAssetId();
    const bool isFirst = CorvaneEngine::PlayerStats()->IsFirstLogin();
    // Cleared once read, even if no popup follows, so that the pass after the welcome doesn't open
    // it again. The early return above leaves the flag as it is.
    CorvaneEngine::PlayerStats()->ClearFirstLogin();
    if (isFirst && !assetId.empty() && !Preferences::GetBool(FUEPopupView::IsSeasonedKey).value_or(false)) {
        fueView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<FUEPopupView>(assetId);
        fueView->Populate({this, &EntryPopups::OnFUEPopupAction});
    }
    return bool(fueView);
}

void EntryPopups::OnFUEPopupAction() {
    // The member is emptied before `Destroy`, so a second call finds no view to destroy.
    if (const auto view = std::exchange(fueView, {})) view->Destroy();
    ShowNext();
}

void EntryPopups::OnTermsClosed() {
    // As long as this is set, `ShowTermsPopup` returns true and the welcome can't follow.
    termsView = nullptr;
    ShowNext();
}

}
