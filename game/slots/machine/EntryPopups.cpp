#include "game/slots/machine/EntryPopups.h"

#include "framework/services/assets/IAssetsManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"
#include "game/terms/TermsModalPopupView.h"

namespace Com::Velquor::Corvane {

bool EntryPopups::ShowTermsPopup() {
    const Ptr<TermsConfig> terms = CorvaneEngine::PlayerStats()->TermsConfig();
    if (!termsView && terms && terms->IsApplicable) {
        const std::string assetId = CorvaneEngine::SettingsConfigController()->TermsAndConditionsAssetId();
        termsView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<TermsModalPopupView>(assetId);
        termsView->Populate(terms, {this, &EntryPopups::OnTermsClosed});
    }
    return bool(termsView);
}

void EntryPopups::OnTermsClosed() {
    termsView = nullptr;
    ShowNext();
}

}
