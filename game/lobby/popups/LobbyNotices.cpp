#include "game/lobby/popups/LobbyNotices.h"

#include "engine/core/text/Text.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/AssetsManifest.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/emailsubscription/EmailSubscriptionContract.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/GravePopup.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"
#include "game/terms/TermsModalPopupView.h"

namespace Com::Velquor::Corvane {

namespace {

template <bool (LobbyNotices::*check)()> bool Ask(PlayerHomeView& lobby) { return (lobby.Notices().*check)(); }

const LobbyPopupCheck checks[] = {{LobbyCheck::TCAgreement, Ask<&LobbyNotices::CheckForTCAgreement>},
                                  {LobbyCheck::InvalidSystemArchitecture, Ask<&LobbyNotices::CheckInvalidSystemArchitecture>},
                                  {LobbyCheck::ServiceMessage, Ask<&LobbyNotices::CheckHasServiceMessage>},
                                  {LobbyCheck::UnfinishedGame, Ask<&LobbyNotices::CheckHasUnfinishedGame>},
                                  {LobbyCheck::EmailSubscription, Ask<&LobbyNotices::CheckForEmailSubscription>}};

// The text that describes the unfinished game to the player.
std::string UnfinishedGame() {
    const BaseSlotDataSTO& spin = *SlotsState::Get().LastSpinSTO();
    const Ptr<SlotsConfigVO> row = RowNamed<SlotsConfigVO>(spin.SlotConfigId);
    const Ptr<GameLauncherVO> game =
        row ? GameEngine::GetConfigController<GamesLauncherConfigController>()->GetByCasinoGame(row->CasinoGamesEnum()) : nullptr;
    return Format(GameEngine::GetLocalizedString(spin.NumberOfFreeSpins > 1 ? "ResumeGameSpins" : "ResumeGameContent"),
                  GameEngine::GetLocalizedString(game ? game->Title : "ResumeGameMachine"), spin.NumberOfFreeSpins);
}

}

bool LobbyNotices::AskAboutUnfinishedGame() {
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    return lobby && !lobby->IsSuspended() && lobby->Notices().CheckHasUnfinishedGame();
}

bool LobbyNotices::CheckForTCAgreement() {
    const Ptr<TermsConfig> terms = CorvaneEngine::PlayerStats()->TermsConfig();
    if (!terms || !terms->IsApplicable) return false;
    const std::string assetId = GameSettings().TermsAndConditionsAssetId();
    const auto popup = PlayerHomeView::GetViewFromAvailableResources<TermsModalPopupView>(assetId);
    popup->Populate(terms, {&lobby, &PlayerHomeView::ContinueQueueOrShowContent});
    return true;
}

bool LobbyNotices::CheckInvalidSystemArchitecture() {
    if (GameEngine::IsSupportArchitecture() || GameEngine::LocalPlayerDataManager()->GetBool(SERVICE_MESSAGE_INVALID_ARCHITECTURE))
        return false;
    return bool(ShowMessageBox({.title = "ArchitectureInvalidTitle",
                                .content = "ArchitectureInvalidContent",
                                .confirmText = "ArchitectureInvalidConfirm",
                                .resultCallback = {this, &LobbyNotices::OnArchitectureNoticeClosed}}));
}

void LobbyNotices::OnArchitectureNoticeClosed() {
    GameEngine::LocalPlayerDataManager()->SetBool(SERVICE_MESSAGE_INVALID_ARCHITECTURE, true);
    lobby.ContinueQueueOrShowContent();
}

// Shows the first message from the makers of the game that the player hasn't answered yet. SERVICE_MESSAGE_KEY stores the ids of the
// answered ones.
bool LobbyNotices::CheckHasServiceMessage() {
    const std::string answered = GameEngine::LocalPlayerDataManager()->GetString(SERVICE_MESSAGE_KEY);
    const Ptr<ServiceMessageTO> message = CorvaneEngine::PlayerStats()->ServiceMessagesList().Find(
        [&](const Ptr<ServiceMessageTO>& other) { return other && !Text::Contains(answered, other->MessageId + "&"); });
    if (!message) return false;

    const ModalPopupOptions popup{.title = message->Title,
                                  .content = message->Body,
                                  .confirmText = message->ConfirmText,
                                  .cancelText = message->CancelText,
                                  .resultCallback = {this, &LobbyNotices::OnServiceMessagePopupCallback},
                                  // if there is no button, the player needs a cross to close the popup
                                  .showCloseButton = message->ConfirmText.empty() && message->CancelText.empty(),
                                  .optionalParams = JsonValue::Object({{SERVICE_MESSAGE_ID_PARAM_KEY, JsonValueOf(*message)}})};
    return bool(message->UseLocalization ? ShowMessageBox(popup)
                                         : GameEngine::UIManager()->ShowModalPopup(AssetsManifest::ModalPopupAssetIdOrPath(), popup));
}

void LobbyNotices::OnServiceMessagePopupCallback(int result, const JsonValue& parameters) {
    const Ptr<ServiceMessageTO> message = FromJsonValue<ServiceMessageTO>(parameters[SERVICE_MESSAGE_ID_PARAM_KEY]);
    if (result != ModalPopupResultCode::PrimaryAction && message->ReloadOnCancel) return GameEngine::Reload();
    const auto device = GameEngine::LocalPlayerDataManager();
    device->SetString(SERVICE_MESSAGE_KEY, device->GetString(SERVICE_MESSAGE_KEY) + message->MessageId + "&");
    lobby.ContinueQueueOrShowContent();
}

// The winnings of an invitational's unfinished game are chips, so the coin counter doesn't contain them anyway.
void LobbyNotices::WithholdUnfinishedWinnings() {
    const Ptr<BaseSlotDataSTO> spin = SlotsState::Get().HasUnfinishedGame() ? SlotsState::Get().LastSpinSTO() : nullptr;
    unfinishedWinnings =
        spin && !spin->IsFromCIVT ? Create<Withheld>(GameSettings().RegularCurrencyId(), spin->AccumulatedWinnings) : nullptr;
}

bool LobbyNotices::CheckHasUnfinishedGame() {
    // The coin counter leaves out what an unfinished game has won. This works out the amount anew, as the player may have ended the game on
    // another device.
    WithholdUnfinishedWinnings();
    if (!SlotsState::Get().HasUnfinishedGame()) return false;
    if (resumePopup) return true;
    askedAbout = UnfinishedGame();
    return ShowResumePopup("ResumeGameTitle", askedAbout, "ResumeGiveUpContent", {this, &LobbyNotices::OnResumeAnswered});
}

bool LobbyNotices::ShowResumePopup(std::string_view titleKey, std::string content, std::string lossKey, ModalPopupCallback onAnswer) {
    if (resumePopup) return true;
    const auto answer = [this, lossKey, onAnswer](int result, const JsonValue& parameters) {
        resumePopup = nullptr;
        if (result == ModalPopupResultCode::PrimaryAction) onAnswer(result, parameters);
        else AskWhetherToGiveUp(lossKey, onAnswer);
    };
    resumePopup = ShowMessageBox(
        std::move(content), {.title = std::string(titleKey), .confirmText = "Yes", .cancelText = "No", .resultCallback = {this, answer}});
    return bool(resumePopup);
}

// Asks again whether the player wants to give up his game, as he may have pressed NO by mistake. The button that keeps the game now has the
// place of that NO, so a second tap there does no harm.
void LobbyNotices::AskWhetherToGiveUp(std::string lossKey, ModalPopupCallback onAnswer) {
    giveUp = onAnswer;
    const auto answer = [this](int result, const JsonValue& parameters) {
        resumePopup = nullptr;
        const bool givesUp = result == ModalPopupResultCode::PrimaryAction;
        std::exchange(giveUp, {})(givesUp ? ModalPopupResultCode::SecondaryAction : ModalPopupResultCode::PrimaryAction, parameters);
    };
    resumePopup = ShowMessageBox({.title = "ResumeGiveUpTitle",
                                  .content = std::move(lossKey),
                                  .confirmText = "ResumeGiveUpConfirm",
                                  .cancelText = "ResumeGiveUpPlay",
                                  .resultCallback = {this, answer}},
                                 GravePopup);
}

void LobbyNotices::OnLeaving() {
    unfinishedWinnings = nullptr; // from now on, the machine decides what the coin counter shows
    if (const auto popup = std::exchange(resumePopup, {})) popup->Destroy();
    if (const auto answer = std::exchange(giveUp, {}))
        answer(ModalPopupResultCode::SecondaryAction, {}); // the player has already refused to resume the game, so it is given up
}

// Resumes the unfinished game, or gives it up if the player has said so. While he was asked, the game may have ended on his other device.
// If another one is unfinished now, asks him about that.
void LobbyNotices::OnResumeAnswered(int result, const JsonValue&) {
    const bool hasGame = SlotsState::Get().HasUnfinishedGame();
    if (hasGame && result == ModalPopupResultCode::PrimaryAction)
        return GameEngine::GetService<CorvaneGameModulesManger>()->ResumeCasinoGame();

    if (hasGame && !lobby.IsSuspended() && UnfinishedGame() != askedAbout) return void(CheckHasUnfinishedGame());
    SlotsState::Get().GiveUpUnfinishedGame();
    unfinishedWinnings = nullptr;
    lobby.ContinueQueueOrShowContent();
}

// Asks the player for his e-mail address if he hasn't given it yet. The settings say when: they list numbers of days since he began to
// play.
bool LobbyNotices::CheckForEmailSubscription() {
    const auto& settings = GameSettings();
    const auto device = GameEngine::LocalPlayerDataManager();
    const auto* subscription = GameEngine::FindService<IEmailSubscription>();
    if (!settings.EnableEmailSubscription() || !subscription || !subscription->KnownAddress().empty()) return false;

    const int age = CorvaneEngine::PlayerStats()->AgeInDays(), lastSeen = device->GetInt(LAST_SEEN_EMAIL_SUB);
    if (!settings.EmailSubscriptionDisplayPlayerAgeList().Any([&](int due) { return due > lastSeen && due <= age; })) return false;
    if (!lobby.OpenWindow("EmailSubscription")) return false;
    device->SetInt(LAST_SEEN_EMAIL_SUB, age + 1);
    return true;
}

}
