#include "game/profile/conflict/ProfileConflictView.h"

#include "engine/core/values/DateTime.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "framework/ui/screens/UIEvents.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/notifications/GravePopup.h"
#include "game/notifications/MessageBox.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

COMPONENT(MiniProfileView)
COMPONENT(ProfileConflictView)

void MiniProfileView::Populate(const PlayerStatsTO& stats) {
    callSignText->SetText(stats.CallSign);
    levelText->SetText(ToText(stats.Level));
    coinsText->SetText(FormatCount(stats.RegularCurrency));
    gemsText->SetText(FormatCount(stats.PremiumCurrency));
    const auto lastLogin = DateTime::TryParse(stats.LastCommunication);
    if (lastLoginText) lastLoginText->SetText(lastLogin ? lastLogin->ToLocalTime().ToString("MM/dd/yy, hh:mm tt") : "");
}

Ref<ProfileConflictView> ProfileConflictView::CreateView(LinkAction link, LinkProfileCallback onLinked, Delegate<void()> onClose,
                                                         const PlayerStatsTO& conflictingStats) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<ProfileConflictView>("FacebookConflictPopup");
    view->Populate(std::move(link), std::move(onLinked), std::move(onClose), conflictingStats);
    return view;
}

void ProfileConflictView::OnComponentDestroyed() {
    if (confirmation) confirmation->Destroy();
    if (GameEngine::HasService<IGameEventsManager>()) GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
}

void ProfileConflictView::Populate(LinkAction link, LinkProfileCallback onLinked, Delegate<void()> onClose,
                                   const PlayerStatsTO& conflictingStats) {
    LandscapeKeeper::Join(*this);
    linkAction = std::move(link);
    onLinkProfileAccount = std::move(onLinked);
    SetOnClose(std::move(onClose));
    overwriteButton->SetOnClick({this, &ProfileConflictView::OnOverwriteButtonClicked});
    ToggleButtons(true);

    source = GetLocalizedString(conflictingStats.FacebookId != 0 ? "ProfileConflictDataFacebook" : "ProfileConflictDataApple");
    descriptionText->SetText(Format(GetLocalizedString("ProfileConflictDataUpdated"), source));
    profileView->Populate(conflictingStats);
    profileImageView->Populate(conflictingStats.ProfileImageUrl());
    GameEngine::UIManager()->HideBlockerSpinner();
}

// Called if the player keeps his present profile. Signs him out of the social network again, as his account there belongs to the other
// profile.
void ProfileConflictView::Close() {
    if (auto* social = GameEngine::FindService<ISocialLogin>()) social->RequestLogout({});
    Base::Close();
}

void ProfileConflictView::OnOverwriteButtonClicked() {
    confirmation = ShowMessageBox(Format(GetLocalizedString("ProfileConflictConfirmContent"), source),
                                  {.title = "ProfileConflictConfirmTitle",
                                   .confirmText = "Yes",
                                   .cancelText = "No",
                                   .resultCallback = {this, &ProfileConflictView::OnConfirmCancelPopupAction}},
                                  GravePopup);
    Hide();
}

void ProfileConflictView::OnConfirmCancelPopupAction(int result, const JsonValue&) {
    if (result != ModalPopupResultCode::PrimaryAction) return Show();
    spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    linkAction(onLinkProfileAccount);
    ToggleButtons(false);
    Hide();
}

void ProfileConflictView::ToggleButtons(bool isOn) {
    overwriteButton->SetInteractable(isOn);
    closeButton->SetInteractable(isOn);
}

}
