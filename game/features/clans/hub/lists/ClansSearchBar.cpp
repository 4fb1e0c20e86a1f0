#include "game/features/clans/hub/lists/ClansSearchBar.h"

#include "engine/core/text/Text.h"
#include "engine/platform/Input.h"
#include "engine/ui/controls/InputField.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/hub/founding/ClanFoundingViews.h"
#include "game/notifications/MessageBox.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansSearchBar)

void ClansSearchBar::OnComponentReady() {
    ValidateClanName(*searchInput);
    searchInput->OnSubmit().Add({this, &ClansSearchBar::OnSubmit});
    searchInput->OnEndEdit().Add({this, &ClansSearchBar::OnEndEdit});
    refreshButton->SetOnClick({this, &ClansSearchBar::OnRefreshClick});
}

// Removes the text of an earlier search: when the bar appears, the list shows all clans again.
void ClansSearchBar::OnEnable() { searchInput->SetText(""); }

bool ClansSearchBar::MeetsSearchCriteria() const { return Text::Length(Text::Trim(searchInput->Text())) >= MIN_SEARCH_LENGTH; }

void ClansSearchBar::OnSubmit() {
    if (MeetsSearchCriteria()) return;
    ShowMessageBox(Format(GetLocalizedString("ClanSearchMinLengthPopupContent"), MIN_SEARCH_LENGTH),
                   {.title = "ClanSearchMinLengthPopupTitle", .confirmText = "Okay"});
}

// Searches when the player has finished his text. An edit also ends if he cancels it, or if the bar disappears: then it doesn't search.
void ClansSearchBar::OnEndEdit() {
    if (searchInput->WasCanceled() || !IsActiveAndEnabled() || !OwnerSceneObject().IsActiveInHierarchy()) return searchInput->SetText("");
    Start(Searching());
}

// Searches for clans as soon as the player has lifted his finger. If the spinner appeared before that, it would catch his tap.
Routine ClansSearchBar::Searching() {
    while (Input::IsPointerDown()) co_await NextFrame();
    if (MeetsSearchCriteria() && IsVisible()) ClansManager::Get().SearchClans(Text::Trim(searchInput->Text()));
}

void ClansSearchBar::OnRefreshClick() {
    AudioUtils::PlayButtonSound();
    searchInput->SetText("");
    ClansManager::Get().RequestClanPage(1);
}

}
