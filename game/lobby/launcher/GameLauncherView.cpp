/*
 * Builds a machine's page: Populate works out which bets the present mode offers, makes a button
 * for each and locks those above the player's level. It also asks for the loading screen's bundle
 * ahead of time and fills the jackpot display if the page has one. A press leads to LoadGame,
 * which hands the machine and the chosen multiplier to the module manager. The lists multipliers
 * and betButtons run in step, and a bet's place among the regular and then the high-roller
 * multipliers links it to its unlock level.
 */
#include "game/lobby/launcher/GameLauncherView.h"

#include "engine/core/values/Saturate.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"
#include "game/casino/modules/CasinoGameModule.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/launcher/LauncherBetLevelButton.h"
#include "game/lobby/popups/LobbyNotices.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"
#include "rules/slots/BetLevels.h"

namespace Com::Velquor::Corvane {

COMPONENT(GameLauncherView)

// The player level that unlocks a bet level; 0 if the settings don't name the bet level.
static std::int64_t UnlocksAt(int betLevelIndex) {
    // Regular levels first, then those for high rollers: the same order as in BetLevelIndexOf,
    // whose result is the index used here.
    List<std::int64_t> levels = GameSettings().BetLevelUnlockLevelsList();
    levels.AddRange(GameSettings().HighRollerBetLevelUnlockLevelsList());
    return levels.At(betLevelIndex);
}

// The owner closes the launcher as a whole; the page does not remove itself.
void GameLauncherView::Close() { ownerView->OnCloseLauncher(); }

void GameLauncherView::Populate(Ref<GamesLauncherListView> owner, Ptr<Corvane::GameLauncherVO> launcherRow) {
    ownerView = std::move(owner);
    row = std::move(launcherRow);
    config = row->BaseGameConfigVo();
    // Reads both row and config, so they must be set before this.
    multipliers = OfferedMultipliers();
    // Cuts the list to the number of button templates and never lengthens it. With six bets
    // offered and a count of four, the first four stay.
    multipliers.Resize(std::min(multipliers.Count(), GamesLauncherListView::BetLevelButtonCount));

    betButtonsContainer->RemoveAllChildren();
    betButtons.Clear();
    for (const std::int64_t multiplier : multipliers) {
        // The number of buttons made so far is also the index of the next template, so each
        // position has a template of its own.
        const auto button = ownerView->BetLevelButtons()[betButtons.Count()]->Instantiate<LauncherBetLevelButton>(betButtonsContainer);
        button->OwnerSceneObject().SetName(Format("betButton{0}", betButtons.Count()));
        // timesBet changes the label and not the bet that is sent. With a multiplier of 5, a
        // MinBet of 100 and timesBet 2, the button shows 1000 while LoadGame still receives 5.
        button->Populate(
            {FormatCount(Saturate::Multiply(multiplier, config->MinBet * timesBet)), {this, [this, multiplier] { LoadGame(multiplier); }}});
        button->ShowJackpot(multiplier, config);
        button->SetJackpotText(JackpotTextOf(multiplier));
        betButtons.Add(button);
    }
    RefreshButtonsState();
    CacheGameLoadingScreen();

    // The display is optional, and the rest of this method serves it alone. Steps that each page
    // needs belong above this line.
    if (!progressivesView) return;
    JackpotDisplayOptions jackpots{.configId = config->Id};
    // Shows what the jackpots pay at the highest bet that this game mode offers, as they pay most then.
    if (!multipliers.IsEmpty()) jackpots.multiplier = multipliers.Last();
    // For the machine named in this setting, the two jackpot types are left out of the display.
    if (config->Id == GameSettings().GetText("SerpentMightConfigId"))
        jackpots.excludeJackpots = {JackpotTypeEnum::Bronze, JackpotTypeEnum::Silver};
    progressivesView->Populate(jackpots);
}

List<std::int64_t> GameLauncherView::OfferedMultipliers() const {
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    // In team tournaments the service's own list is taken as it is, and the level filters below
    // are not applied.
    if (const auto* teams = GameEngine::FindService<IMiniTournaments>();
        teams && CorvaneEngine::GameMode() == GameMode::TeamMiniTournaments)
        return teams->FindBetMultipliersForLauncher(row->CasinoGameEnum());

    const bool isHighRoller = CorvaneEngine::IsHighRoller(), isInvitational = CorvaneEngine::IsInvitational();
    // Bet levels are numbered from a different start in each room, so the count begins at that
    // room's offset.
    int level = isHighRoller ? Rules::HIGH_ROLLER_BET_LEVEL_OFFSET : Rules::LOBBY_BET_LEVEL_OFFSET;
    List<std::int64_t> offered;
    for (const std::int64_t multiplier : isHighRoller ? config->HighRollerMultipliersList() : config->MultipliersList()) {
        if (row->ShouldLauncherShowBetLevel(level, isHighRoller, isInvitational) &&
            (!tournaments || tournaments->ShouldShowBetLevel(level, isInvitational)))
            offered.Add(multiplier);
        // Counts rejected bets too, as the number belongs to the place in the list. If the third
        // bet is left out, the fourth is still checked under its own number.
        ++level;
    }
    return offered;
}

int GameLauncherView::BetLevelIndexOf(std::int64_t multiplier) const {
    // With regular multipliers 1, 2, 5 and high-roller ones 10, 20, the multiplier 20 gets index
    // 4.
    List<std::int64_t> all = config->MultipliersList();
    all.AddRange(config->HighRollerMultipliersList());
    return all.IndexOf(multiplier);
}

std::string GameLauncherView::JackpotTextOf(std::int64_t multiplier) const {
    using enum MysteryProgressiveDataSource;
    const auto jackpots = MysteryProgressivesManager::Get();
    const bool isHighRoller = CorvaneEngine::IsHighRoller();
    // The room must have a mystery jackpot for this machine and the bet must qualify for it. The
    // index counts from 0 and the check is given one more, so the first bet is asked about as 1.
    const bool playsForJackpot = jackpots->HasMysteryProgressive(config->Id, isHighRoller ? HighRoller : Lobby) &&
                                 jackpots->ValidBetLevelForMysteryProgressive(BetLevelIndexOf(multiplier) + 1, isHighRoller);
    return playsForJackpot ? GetLocalizedString("BetLevelMysteryJackpotUnlocked") : "";
}

// Changes nothing but the locks, so it can run again after the player's level rises without
// rebuilding the buttons.
void GameLauncherView::RefreshButtonsState() {
    for (int i = 0; i < betButtons.Count(); ++i) {
        const std::int64_t level = UnlocksAt(BetLevelIndexOf(multipliers[i]));
        // The unlock level itself is enough: a bet that opens at 20 is open at 20. A bet level
        // that the settings don't name has 0 and is open too, and invitational mode opens each
        // bet.
        betButtons[i]->LockBelowLevel(CorvaneEngine::IsInvitational() || CorvaneEngine::PlayerStats()->PlayerLevel() >= level, level);
    }
}

void GameLauncherView::CacheGameLoadingScreen() {
    const auto asset = GameEngine::GetVO<AssetManifestVO>(CasinoGameModule::GameLoadingScreenAssetId(config->CasinoGamesEnum(), false));
    // With no manifest entry or no bundle name there is nothing to fetch ahead.
    if (!asset || asset->BundleId().empty()) return;
    // The id is copied into the handler, which may run after this method has returned. A failure
    // is logged and the page goes on working.
    const auto complain = [id = config->Id] { GameEngine::LogError("Unable to load loading screen for game {0}", id); };
    GameEngine::AssetsManager()->LoadBundle(asset->BundleId(), {}, {this, complain});
}

void GameLauncherView::LoadGame(std::int64_t multiplier) {
    const auto modules = GameEngine::GetService<CorvaneGameModulesManger>();
    // A press during a load is dropped, which keeps a double tap from starting two games. The
    // loading test comes first, so the question about an unfinished game is not raised in the
    // middle of a load.
    if (modules->IsLoading() || LobbyNotices::AskAboutUnfinishedGame()) return;
    modules->LoadCasinoGame(row->CasinoGameEnum(), config->MinBet, multiplier, {}, ownerView->OwnerGamesListView()->CurrentLoadSource());
}

}
