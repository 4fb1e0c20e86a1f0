/*
 * Fills the window with one button for each minimum bet in the settings, and opens the table whose
 * button is pressed. The bet's position in that list serves as button name, unlock index and table
 * index alike, so its order matters.
 */
#include "game/lobby/launcher/BlackjackLauncherView.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/blackjack/BlackjackContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BlackjackLauncherButton)
COMPONENT(BlackjackLauncherView)

void BlackjackLauncherView::Populate() {
    buttonsContainer->RemoveAllChildren();

    const auto& settings = GameSettings();
    const List<std::int64_t> minBets = settings.BlackjackMinBetsList(CorvaneEngine::IsInvitational());
    for (int i = 0; i < minBets.Count(); ++i) {
        const auto button = buttonTemplate->Instantiate<BlackjackLauncherButton>(buttonsContainer);
        button->OwnerSceneObject().SetName(Format("tableButton{0}", i));
        button->Populate({FormatCount(minBets[i]), {this, [this, i] { OpenTable(i); }}});
        // Stays 0 in invitational mode, where the level check is skipped and each table is open.
        std::int64_t unlockLevel = 0;
        const bool isOpen = CorvaneEngine::IsInvitational() ||
                            settings.IsBlackjackBetLevelUnlocked(CorvaneEngine::PlayerStats()->PlayerLevel(), i, unlockLevel);
        button->LockBelowLevel(isOpen, unlockLevel);
    }
}

void BlackjackLauncherView::OpenTable(int betLevelIndex) {
    // The window goes first, even if no blackjack service is found. Past this point only the
    // parameter is used, no member.
    Destroy();
    if (auto* tables = GameEngine::FindService<IBlackjack>()) tables->LoadBlackjackTable(betLevelIndex);
}

}
