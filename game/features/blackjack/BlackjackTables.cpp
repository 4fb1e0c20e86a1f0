#include "engine/core/text/Parse.h"
#include "engine/script/ScriptPlayer.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/blackjack/BlackjackContract.h"
#include "game/features/blackjack/BlackjackGameModule.h"
#include "game/features/blackjack/BlackjackState.h"
#include "game/features/blackjack/round/BlackjackSinglePlayerController.h"
#include "game/features/blackjack/table/BlackjackTableView.h"
#include "game/hud/levelup/LevelNews.h"
#include "game/lobby/popups/LobbyNotices.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// Opens blackjack tables from the lobby, and offers the player to go on with a hand that he has left unfinished.
class BlackjackTables : public Object, public IBlackjack {
public:
    void LoadBlackjackTable(int betLevelIndex, bool isFromInvitational) override {
        // If the player has an unfinished hand, open the table of that hand instead, with the same currency.
        if (const Ptr<BlackjackGameSTO> game = BlackjackState::Get().ResumableGame(); game && !game->Players.IsEmpty()) {
            betLevelIndex = game->Players.First()->BetLevelIndex;
            isFromInvitational = game->IsFromCIVT;
            if (!isFromInvitational && CorvaneEngine::IsInvitational()) CorvaneEngine::SetGameMode(GameMode::Standard);
        }
        if (isFromInvitational) CorvaneEngine::SetGameMode(GameMode::Invitational);
        LoadBlackjackGame(betLevelIndex);
    }

    bool CheckPendingBlackjackGame(Ref<PlayerHomeView> lobby) {
        const Ptr<BlackjackGameSTO> game = BlackjackState::Get().ResumableGame();
        if (!game || game->Players.IsEmpty()) return false;
        const auto onAnswer = [this, lobby, game](int result, const JsonValue&) {
            // While the popup was open, the hand may have changed on another device. Then the player is asked again before he gives it up.
            const Ptr<BlackjackGameSTO> latest = BlackjackState::Get().ResumableGame();
            if (latest && result == ModalPopupResultCode::PrimaryAction)
                return LoadBlackjackTable(game->Players.First()->BetLevelIndex, game->IsFromCIVT);
            if (latest && !lobby->IsSuspended() && ToJson(*latest) != ToJson(*game)) return void(CheckPendingBlackjackGame(lobby));
            BlackjackState::Get().GiveUpPendingGame();
            lobby->ContinueQueueOrShowContent();
        };
        return lobby->Notices().ShowResumePopup("BlackjackResumeTitle", GameEngine::GetLocalizedString("BlackjackResumeBody"),
                                                "BlackjackGiveUp", {this, onAnswer});
    }

    void Destroy() override {}

private:
    static void LoadBlackjackGame(int betLevelIndex) {
        GameTimeLogger::LogTime("CorvaneEngine.LoadBlackjackGame");
        BlackjackGameModule::Get()->BetLevelIndex = betLevelIndex;
        GameEngine::GetService<CorvaneGameModulesManger>()->LoadGameModule(BlackjackGameModule::ModuleNameString,
                                                                           CasinoGameFamilyEnum::Blackjack);
    }
};

const LevelNews tableNews([](int level) -> std::string {
    const List<std::int64_t> levels = StringExtensions::StringToValueList<std::int64_t>(GameSettings().BlackjackBetLevelUnlockLevels());
    const std::int64_t bet = GameSettings().BlackjackMinBetsList(false).At(levels.IndexOf(level));
    return bet > 0 ? Format(GameEngine::GetLocalizedString("LevelUpOpensTable"), FormatCount(bet, {.form = CountForm::Short})) : "";
});

const StartUpStep startUp(StartUp::OtherServices, RegisterNew<BlackjackTables, IBlackjack>);

const LobbyPopupCheck pendingGameCheck(LobbyCheck::PendingBlackjackGame, [](PlayerHomeView& lobby) {
    auto* tables = GameEngine::FindService<BlackjackTables>();
    return tables && tables->CheckPendingBlackjackGame(&lobby);
});

// For scripts that play the game

bool IsInBlackjack() {
    const auto* modules = GameEngine::FindService<CorvaneGameModulesManger>();
    return modules && modules->IsInBlackjack();
}

// Whether a script can go on: no blackjack table is open, or it is the player's turn to bet or to act.
const ScriptCondition idle("idle", [] {
    const auto table = IsInBlackjack() ? BlackjackGameModule::Get()->CurrentBlackjackController()->TableView() : nullptr;
    return !table || table->IsWaitingForPlayer();
});

// Sits down at a table: "sit", or "sit 2" with a bet level.
const ScriptCommand sit("sit", [](ScriptPlayer& player, std::string_view level) {
    player.WaitUntil([] { return ScriptCondition::Holds("lobby"); }, "the lobby");
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(Parse::Int(level).value_or(0));
    player.WaitUntil([] { return IsInBlackjack() && ScriptCondition::Holds("idle"); }, "the table");
});

}

}
