#include "game/casino/modules/CorvaneGameModulesManger.h"

#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/modules/CasinoGameModule.h"
#include "game/casino/modules/GameInitModule.h"
#include "game/casino/modules/PlayerHomeModule.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/casino/services/BaseSlotDataSTO.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/AssetsManifest.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/gateway/CRMManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// A machine starts to load only after this number of frames, so that the loading screen is visible by then.
constexpr int IdleFramesBeforeGameLoad = 10;

static void LogTransitionFailure(const Ref<IGameModule>& module) {
    GameEngine::LogError("Fatal Error.  Failed to transition to [{0}] game module", module->ModuleName());
}

void CorvaneGameModulesManger::OnCreated() {
    const auto startUp = Create<GameInitModule>(AssetsManifest::DefaultGameConfigLocalPath, AssetsManifest::DefaultPlayerStateLocalPath);
    List<Ptr<IGameModule>> modules{startUp, Create<PlayerHomeModule>(), Create<CasinoGameModule>()};
    for (const GameModuleFeature* feature : GameModuleFeature::All()) modules.Add(feature->create());
    Init(modules, startUp);
}

Ref<CasinoGameModule> CorvaneGameModulesManger::Casino() const {
    return Cast<CasinoGameModule>(GetModule(CasinoGameModule::ModuleNameString));
}
bool CorvaneGameModulesManger::IsInitializing() const { return !CurrentModule() || IsCurrentModule(GameInitModule::ModuleNameString); }
bool CorvaneGameModulesManger::IsInLobby() const { return IsCurrentModule(PlayerHomeModule::ModuleNameString); }
bool CorvaneGameModulesManger::IsInCasino() const { return IsCurrentModule(CasinoGameModule::ModuleNameString); }
CasinoGamesEnum CorvaneGameModulesManger::CurrentCasinoGameEnum() const {
    return IsInCasino() ? Casino()->CurrentGameEnum() : CasinoGamesEnum::None;
}

std::string CorvaneGameModulesManger::CurrentCategoryTitle() const {
    const auto* lobby = GameEngine::FindService<IPlayerHomeController>();
    return lobby ? lobby->CurrentCategoryTitle() : "";
}

void CorvaneGameModulesManger::OnGameEngineInitializing() {
    ShowLoadingScreen();
    UpdateLoaderProgress(0.1f);
}

void CorvaneGameModulesManger::LoadStartModule() {
    GameTimeLogger::LogTime("CorvaneEngine.LoadStartModule");
    ShowLoadingScreen();
    UpdateLoaderProgress(0.4f);
    TransitionToModule(GameInitModule::ModuleNameString, {this, &CorvaneGameModulesManger::OnGameInitGameModuleSuccess},
                       {this, &CorvaneGameModulesManger::OnGlobaModuleTransitionFailure});
}

void CorvaneGameModulesManger::OnGameInitGameModuleSuccess() {
    UpdateLoaderProgress(0.6f);
    const auto& settings = GameSettings();
    const bool isNewcomer = CorvaneEngine::PlayerStats()->IsFirstLogin() && !SlotsState::Get().HasUnfinishedGame();
    if (!isNewcomer || !settings.NewUserDropIntoGame()) return LoadPlayerHome();
    if (GameEngine::AudioManager()->IsAudioSuspended()) GameEngine::AudioManager()->ResumeAudio();
    LoadCasinoGame(MiscUtils::TryParseEnum<CasinoGamesEnum>(settings.NewUserDropOfGameEnum()), settings.NewUserDropOfGameMinBet(),
                   settings.NewUserDropOfGameBetMultiplier());
}

void CorvaneGameModulesManger::LoadPlayerHome() {
    GameTimeLogger::LogTime("CorvaneEngine.LoadPlayerHome");
    ShowLoadingScreen();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) {
        analytics->FireSpinResultEvent();
        analytics->FireBlackjackResultEvent();
    }
    UpdateLoaderProgress(0.7f);
    TransitionToModule(PlayerHomeModule::ModuleNameString, {this, &CorvaneGameModulesManger::OnLoadHomeModuleSuccess},
                       {this, &CorvaneGameModulesManger::OnGlobaModuleTransitionFailure});
}

void CorvaneGameModulesManger::OnLoadHomeModuleSuccess() {
    GameEngine::DebugMsg("OnLoadHomeModuleSuccess");
    HideLoadingScreen(false);
}

void CorvaneGameModulesManger::LoadCasinoGame(CasinoGamesEnum game, std::int64_t minBet, std::int64_t betMultiplier,
                                              std::string_view competitiveGameId, CasinoGameLoadSource source) {
    GameTimeLogger::LogTime(Format("CorvaneEngine.LoadCasinoGame {0}", game));
    TragetLoadingCasinoGameEnum = game;
    const Ref<CasinoGameModule> casino = Casino();
    casino->CompetitiveGameId = competitiveGameId;
    casino->MinBet = minBet;
    casino->SetBetMultiplier(betMultiplier);
    casino->Source = source;
    casino->SetGame(game);

    GameEngine::ChangeOrientation(CasinoGamesManager::GameOrientation(game));
    LoadGameModule(CasinoGameModule::ModuleNameString, CasinoGameFamilyEnum::Slots, CasinoGameModule::GameLoadingScreenAssetId(game, true));
}

void CorvaneGameModulesManger::LoadGameModule(const std::string& moduleName, CasinoGameFamilyEnum family,
                                              const std::string& loadingScreenAssetId) {
    TragetLoadingCasinoGameFamilyEnum = family;
    targetModuleName = moduleName;
    ShowLoadingScreen(loadingScreenAssetId);
    UpdateLoaderProgress(0);
    framesCounter = 0;
    GameEngine::AddEventListener(BaseViewComponent::OnBaseViewValidationErrorEvent,
                                 {this, &CorvaneGameModulesManger::OnBaseViewValidationErrorEvent});
    GameEngine::AddOnUpdateListener({this, &CorvaneGameModulesManger::LoadTargetCasinoModule});
}

void CorvaneGameModulesManger::LoadTargetCasinoModule() {
    if (++*framesCounter <= IdleFramesBeforeGameLoad) return;
    framesCounter.reset();
    GameEngine::RemoveOnUpdateListener({this, &CorvaneGameModulesManger::LoadTargetCasinoModule});
    TransitionToModule(targetModuleName, {this, &CorvaneGameModulesManger::OnLoadCasinoGameModuleSuccess},
                       {this, &CorvaneGameModulesManger::OnCasinoModuleTransitionFailure});
}

void CorvaneGameModulesManger::OnLoadCasinoGameModuleSuccess() {
    GameEngine::RemoveEventListener(BaseViewComponent::OnBaseViewValidationErrorEvent,
                                    {this, &CorvaneGameModulesManger::OnBaseViewValidationErrorEvent});
    HideLoadingScreen(false);
}

void CorvaneGameModulesManger::ResumeCasinoGame() {
    const Ptr<BaseSlotDataSTO> spin = SlotsState::Get().LastSpinSTO();
    const Ptr<SlotsConfigVO> row = spin ? RowNamed<SlotsConfigVO>(spin->SlotConfigId) : nullptr;
    if (!row) return OnGlobaModuleTransitionFailure(Casino());

    // Switches to the game mode in which the spin was played, as the player may be in another one now.
    if (spin->IsFromCIVT) CorvaneEngine::SetGameMode(GameMode::Invitational);
    else if (MiscUtils::TryParseEnum<LobbyTypeEnum>(spin->LobbyType) == LobbyTypeEnum::TEAM_MT)
        CorvaneEngine::SetGameMode(GameMode::TeamMiniTournaments);
    else CorvaneEngine::SetIsHighRoller(row->HighRollerMultipliersList().Contains(spin->BetMultiplier));
    LoadCasinoGame(row->CasinoGamesEnum(), row->MinBet, spin->BetMultiplier);
}

void CorvaneGameModulesManger::ReloadCompetitiveCasinoGame() {
    if (!IsInCasino())
        return GameEngine::LogError("Current game module [{0}] is not a casino game module, could not reload current casino game module.",
                                    CurrentModuleName());
    ShowLoadingScreen(CasinoGameModule::GameLoadingScreenAssetId(CurrentCasinoGameEnum(), true));
    Casino()->ReloadCompetitiveGame({this, &CorvaneGameModulesManger::OnCompetitiveGameReloadCallback});
}

void CorvaneGameModulesManger::OnCompetitiveGameReloadCallback(bool isSuccess) {
    if (isSuccess) HideLoadingScreen(false);
    else OnGlobaModuleTransitionFailure(CurrentModule());
}

void CorvaneGameModulesManger::ShowLoadingScreen(const std::string& assetId) {
    const std::string defaultId = AssetsManifest::DefaultLoadingScreenAssetId;
    const Ref<ILoadingScreenManager> screens = GameEngine::GetService<ILoadingScreenManager>();
    if (screens->IsLoadingScreenVisible()) return;
    if (!assetId.empty() && assetId != defaultId) screens->ShowLoadingScreen(assetId);
    else
        screens->ShowLoadingScreen(
            defaultId, GameEngine::AssetsManager()->InstantiateSceneObjectFromResources(AssetsManifest::DefaultLoadingScreenAssetPath));
}

void CorvaneGameModulesManger::UpdateLoaderProgress(float progress) {
    GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::LoadProgress, progress);
}

void CorvaneGameModulesManger::HideLoadingScreen(bool immediately) {
    GameEngine::GetService<ILoadingScreenManager>()->HideLoadingScreen(immediately);
}

void CorvaneGameModulesManger::OnGlobaModuleTransitionFailure(Ref<IGameModule> module) {
    LogTransitionFailure(module);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordTransitionError(module->ModuleName());
    ShowModuleTransitionLoadFailurePopup();
}

void CorvaneGameModulesManger::OnCasinoModuleTransitionFailure(Ref<IGameModule> module) {
    LogTransitionFailure(module);
    ShowErrorPopup(GameEngine::GetLocalizedString("CasinoLoadFailedPopupTitle"),
                   GameEngine::GetLocalizedString("CasinoLoadFailedPopupDesc"),
                   GameEngine::GetLocalizedString("CasinoLoadFailedPopupButton"));
}

void CorvaneGameModulesManger::ShowModuleTransitionLoadFailurePopup() {
    if (IsInCasino()) OnCasinoModuleTransitionFailure(CurrentModule());
    else ShowGlobalErrorPopup();
}

void CorvaneGameModulesManger::ShowErrorPopup(std::string_view title, std::string_view content, std::string_view confirmText,
                                              bool offersSupport) {
    const Ref<CorvaneGameModulesManger> self = GameEngine::GetService<CorvaneGameModulesManger>();
    if (self->errorPopup || BackendGatewayErrorHandler::IsShowingPopup()) return;
    const auto orText = [](std::string_view text, const char* key) {
        return text.empty() ? GameEngine::GetLocalizedString(key) : std::string(text);
    };
    self->errorPopup =
        GameEngine::UIManager()->ShowModalPopup(AssetsManifest::ModalPopupAssetIdOrPath(),
                                                {.title = orText(title, "GlobalErrorPopupTitle"),
                                                 .content = orText(content, "GlobalErrorFailedPopupDesc"),
                                                 .confirmText = orText(confirmText, "GlobalErrorFailedPopupButton"),
                                                 .cancelText = offersSupport ? GameEngine::GetLocalizedString("ContactSupportButton") : "",
                                                 .resultCallback = {self.Get(), &CorvaneGameModulesManger::OnGlobalErrorPopupAction},
                                                 .staysOnTop = true,
                                                 .secondaryButtonClosePopup = false});
}

void CorvaneGameModulesManger::OnGlobalErrorPopupAction(int result, const JsonValue&) {
    if (result == ModalPopupResultCode::PrimaryAction) GameEngine::Reload();
    else CRMManager::ContactSupportWithOptionalErrorCode();
}

}
