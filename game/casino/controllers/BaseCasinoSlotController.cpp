#include "game/casino/controllers/BaseCasinoSlotController.h"

#include "engine/animation/Tween.h"
#include "engine/core/TypeName.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/bundles/BaseAssetBundle.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/screens/IUIScreen.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/controllers/IMachineScreen.h"
#include "game/casino/controllers/PrepareToShow.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CasinoGameModule.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/casino/services/SlotsServices.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/battles/BattlesContract.h"
#include "game/features/rateus/RateUsContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static LobbyTypeEnum LobbyType() { return LobbyTypeEnumHelpers::ToLobbyTypeEnum(CorvaneEngine::GameMode()); }
// Whether the player has an unfinished game, which a new one would end. Never true for a battle, which `ResumeCompetitiveGame` resumes.
static bool HasUnfinishedGame(const std::string& battleId) { return battleId.empty() && SlotsState::Get().HasUnfinishedGame(); }
static bool IsUnfinishedOn(CasinoGamesEnum machine) {
    const Ptr<SlotsConfigVO> row = RowNamed<SlotsConfigVO>(SlotsState::Get().LastSpinSTO()->SlotConfigId);
    return row && row->CasinoGamesEnum() == machine;
}
static CallOptions TellingFailures(const Type& slotData) { return WithSlotData(slotData, {.hasSpinner = false, .tellsFailures = true}); }

// Calls `step` if the call has succeeded, and otherwise OnGameBackendServiceFailed. Does nothing if the player has left the machine
// meanwhile, or if no reply has come: then the gateway has shown a popup.
template <class Step> void BaseCasinoSlotController::TakeReply(const Ref<Visit>& asker, const BaseServiceCall& call, Step step) {
    if (!asker || !call.HasCome()) return;
    if (call) LoadStep(step);
    else OnGameBackendServiceFailed(call);
}

// Makes a delegate of a member function that is no longer called once the player has left the machine.
template <class... A> auto BaseCasinoSlotController::DuringVisit(void (BaseCasinoSlotController::*handler)(A...)) {
    return Delegate<void(A...)>(visit.Get(), [this, handler](A... arguments) { LoadStep([&] { (this->*handler)(arguments...); }); });
}

std::string BaseCasinoSlotController::SlotsConfigVOId() const { return MachineDescription::Setting(GameType(), "ConfigId"); }

std::string BaseCasinoSlotController::FreeGameSlotsConfigVOId() const {
    return machine.createFreeGame ? MachineDescription::Setting(GameType(), "FreeGameConfigId") : "";
}

std::string BaseCasinoSlotController::BonusGameSlotsConfigVOId() const {
    return machine.createBonusGame ? MachineDescription::Setting(GameType(), "BonusGameConfigId") : "";
}

bool BaseCasinoSlotController::IsVertical() const { return baseGame && baseGame->SlotsConfigVO()->IsVertical; }

Ptr<IBaseGameLogicController> BaseCasinoSlotController::CreateBaseGameLogicController(std::string_view configId) {
    return machine.createBaseGame(configId, startingBetMultiplier, minBet);
}

Ptr<BaseFreeGameLogicController> BaseCasinoSlotController::CreateFreeGameLogicController(std::string_view configId) {
    return machine.createFreeGame(baseGame, configId, startingBetMultiplier, minBet);
}

Ptr<BaseBonusGameLogicController> BaseCasinoSlotController::CreateBonusGameLogicController(std::string_view configId) {
    return machine.createBonusGame(freeGame, configId, startingBetMultiplier, minBet);
}

void BaseCasinoSlotController::ExecuteLoadLogic() {
    visit = Create<Visit>();
    isAssetsCached = false;
    UpdateLoaderProgress(0.1f);
    baseGame = CreateBaseGameLogicController(SlotsConfigVOId());
    baseGame->Init();
    baseGame->SetCompetitiveGameId(CompetitiveGameId());

    serverResponseTime = GameEngine::PlayTimeMilliSeconds();
    // If the player has left this battle in the middle of a feature, goes on with that feature.
    if (!CompetitiveGameId().empty() && GameEngine::GetService<IBattles>()->HasUnfinishedCompetitiveGame()) Start(ResumeCompetitiveGame());
    else if (HasUnfinishedGame(CompetitiveGameId()) && IsUnfinishedOn(GameType())) Start(ResumeGame());
    else Start(RequestNewGame());
    LoadCommonSlotsBundles();
}

// If the lobby is still fetching the player's data, waits for it. If he has left a game unfinished, perhaps on another device, opens
// none, and tells him.
Routine BaseCasinoSlotController::RequestNewGame() {
    const Ref<Visit> asker = visit;
    while (IsFetching()) co_await NextFrame{};
    if (!asker) co_return;
    if (HasUnfinishedGame(CompetitiveGameId()))
        co_return BackendGatewayErrorHandler::ShowServiceErrorPopup(BackendGatewayErrorHandler::MissedPlay());
    auto game = RequestNewGameService(SlotsConfigVOId(), CompetitiveGameId(), startingBetMultiplier, NameOf(LobbyType()),
                                      TellingFailures(SlotDataType()));
    co_await game;
    TakeReply(asker, game, [&] {
        FeatureState::Distribute({SlotsReply::Opening, *game->SlotData, game->Slices});
        SlotsState::Get().SetSpinToken(game->SpinToken);
        OnSlotDataReady(game->SlotData);
    });
}

Routine BaseCasinoSlotController::ResumeGame() {
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordResumeGameInvoked(SlotsConfigVOId(), GameType());
    const Ref<Visit> asker = visit;
    auto game = RequestResumeGameService(TellingFailures(SlotDataType()));
    co_await game;
    TakeReply(asker, game, [&] {
        FeatureState::Distribute({SlotsReply::Opening, *game->BaseGameSlotData, game->Slices});
        SlotsState::Get().SetSpinToken(game->SpinToken);
        SlotsState::Get().SetLastSpinSTO(nullptr);
        OnResumed(game.Reply());
    });
}

Routine BaseCasinoSlotController::ResumeCompetitiveGame() {
    const Type* slotData = CasinoGameModule::GetGameInfoStoType(GameEngine::GetService<IBattles>()->Game());
    const Ref<Visit> asker = visit;
    auto game = RequestResumeCompetitiveGameService(TellingFailures(slotData ? *slotData : SlotDataType()));
    co_await game;
    TakeReply(asker, game, [&] { OnResumed(game.Reply()); });
}

void BaseCasinoSlotController::OnResumed(const Ptr<RequestResumeGameServiceResponse>& reply) {
    // A battle can be interrupted between two spins. The reply then has no CurrentGameSTO, and the machine opens as for a new game.
    if (reply->CurrentGameSTO) visit->resumeGameServiceResponse = reply;
    OnSlotDataReady(reply->BaseGameSlotData);
}

void BaseCasinoSlotController::OnSlotDataReady(const Ptr<BaseSlotDataSTO>& slotData) {
    serverResponseTime = GameEngine::PlayTimeMilliSeconds() - serverResponseTime;
    baseGame->OnNewGameReady(slotData);
    visit->isNewSlotDataReady = true;
    UpdateLoaderProgress(0.3f);
    CheckIfGameIsReady();
}

void BaseCasinoSlotController::LoadCommonSlotsBundles() {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    List<std::string> missing;
    for (const std::string& id : GameSettings().SlotsCommonBundlesIdsList())
        if (!missing.Contains(id) && !assets->IsBundleLoaded(id)) missing.Add(id);
    visit->awaitedCommonBundles = missing;
    for (const std::string& id : missing)
        assets->LoadBundleWithSpriteAtlases(id, DuringVisit(&BaseCasinoSlotController::OnCommonBundleLoaded),
                                            DuringVisit(&BaseCasinoSlotController::OnCommonBundleFailed));
    CheckIfCommonBundlesAreLoaded();
}

void BaseCasinoSlotController::OnCommonBundleLoaded(Ptr<IAssetBundle> bundle) {
    visit->awaitedCommonBundles.Remove(bundle->BundleId());
    CheckIfCommonBundlesAreLoaded();
}

void BaseCasinoSlotController::CheckIfCommonBundlesAreLoaded() {
    if (visit->awaitedCommonBundles.IsEmpty() && !std::exchange(visit->startedSlotAssetLoad, true)) LoadSlotAssets();
}

void BaseCasinoSlotController::LoadSlotAssets() {
    const std::string screenId = baseGame->SlotsConfigVO()->AssetId;
    Guarded([&] {
        const Ptr<AssetManifestVO> row = GameEngine::GetVO<AssetManifestVO>(screenId);
        isAssetsCached = row && !row->BundleId().empty() && BaseAssetBundle::IsBundleCached(row->BundleId());
    });
    assetsLoadTime = GameEngine::PlayTimeMilliSeconds();
    ShowScreen(screenId, DuringVisit(&BaseCasinoSlotController::OnHomeAssetLoaded),
               DuringVisit(&BaseCasinoSlotController::OnAssetLoadFailed));
    LoadGameReels();
    LoadSymbols(baseGame);
    LoadRateUsPopup();
    CreateFeatureLogic();
    LoadSymbols(freeGame);
    LoadSymbols(bonusGame);

    // If all assets were in memory already, their callbacks have run before this flag was set. So the check must be repeated here.
    visit->hasRequestedAllAssets = true;
    CheckIfGameIsReady();
}

void BaseCasinoSlotController::ShowScreen(const std::string& assetId, UIReadyDelegate onShown, UIFailureDelegate onFail) {
    GameEngine::UIManager()->ShowUIScreen(assetId, std::move(onShown), std::move(onFail));
}

List<std::string> BaseCasinoSlotController::ReelAssetIds() const {
    List<std::string> ids;
    for (const Ptr<SlotReelVO>& reel : baseGame->SlotsConfigVO()->ReelsVOs())
        if (!ids.Contains(reel->ReelTemplateId)) ids.Add(reel->ReelTemplateId);
    return ids;
}

void BaseCasinoSlotController::LoadGameReels() {
    GameEngine::AssetsManager()->LoadAssetsBatch(ReelAssetIds(), DuringVisit(&BaseCasinoSlotController::OnReelAssetLoaded),
                                                 DuringVisit(&BaseCasinoSlotController::GenericOnLoadAssetFailed));
}

void BaseCasinoSlotController::LoadSymbols(const Ptr<BaseSlotsLogicController>& logic) {
    if (!logic) return;
    for (const auto& symbol : logic->Symbols())
        symbol->LoadSymbolAssets(DuringVisit(&BaseCasinoSlotController::OnSymbolReady),
                                 DuringVisit(&BaseCasinoSlotController::OnSymbolFailed));
}

void BaseCasinoSlotController::LoadRateUsPopup() {
    const IRateUs* rateUs = GameEngine::FindService<IRateUs>();
    const auto reason = RateUsReasonsEnum::BigWin;
    const std::string assetId = rateUs && rateUs->ShouldDisplayPopup(reason) ? rateUs->AssetIdForPopup(reason) : "";
    visit->rateUsPopupReady = assetId.empty();
    if (assetId.empty()) return;
    GameEngine::AssetsManager()->LoadAsset(assetId, DuringVisit(&BaseCasinoSlotController::OnRateUsPopupReady),
                                           DuringVisit(&BaseCasinoSlotController::OnRateUsPopupFailed), false, true);
}

void BaseCasinoSlotController::CreateFeatureLogic() {
    const auto prepare = [&](BaseSlotsLogicController& logic) {
        logic.SetCompetitiveGameId(CompetitiveGameId());
        logic.Init();
    };
    if (const std::string id = FreeGameSlotsConfigVOId(); !id.empty()) prepare(*(freeGame = CreateFreeGameLogicController(id)));
    if (const std::string id = BonusGameSlotsConfigVOId(); !id.empty()) prepare(*(bonusGame = CreateBonusGameLogicController(id)));
}

void BaseCasinoSlotController::OnHomeAssetLoaded(Ref<IUIScreen> screen) {
    homeView = Cast<IMachineScreen>(screen);
    if (!homeView) return OnAssetLoadFailed(screen->AssetID());
    assetsLoadTime = GameEngine::PlayTimeMilliSeconds() - assetsLoadTime;
    DecodeAhead(*SceneTarget(homeView));
    CallAfter(0, DuringVisit(&BaseCasinoSlotController::OnScreenReady));
}

// Called one frame after the screen was made. Making and filling it both take long, and shouldn't happen in the same frame.
void BaseCasinoSlotController::OnScreenReady() {
    visit->isScreenReady = true;
    CheckIfGameIsReady();
}

void BaseCasinoSlotController::OnReelAssetLoaded(Ptr<IGameAssetsBatch>) {
    UpdateLoaderProgress(0.3f);
    visit->allReelsLoaded = true;
    CheckIfGameIsReady();
}

void BaseCasinoSlotController::OnSymbolReady(Ptr<BaseSlotSymbol>) {
    UpdateLoaderProgress(0.1f);
    CheckIfGameIsReady();
}

void BaseCasinoSlotController::OnRateUsPopupReady(Ptr<IGameAsset>) {
    visit->rateUsPopupReady = true;
    CheckIfGameIsReady();
}

void BaseCasinoSlotController::UpdateLoaderProgress(float increment) {
    loadProgress = std::min(loadProgress + increment, 0.95f);
    GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::LoadProgress, loadProgress);
}

bool BaseCasinoSlotController::IsGameReady() const {
    const auto hasSymbols = [](const Ptr<BaseSlotsLogicController>& logic) {
        return !logic || logic->Symbols().All([](const Ptr<BaseSlotSymbol>& symbol) { return symbol->AreAssetsLoaded(); });
    };
    return visit->hasRequestedAllAssets && visit->isScreenReady && visit->isNewSlotDataReady && visit->allReelsLoaded &&
           visit->rateUsPopupReady && hasSymbols(baseGame) && hasSymbols(freeGame) && hasSymbols(bonusGame);
}

void BaseCasinoSlotController::CheckIfGameIsReady() {
    if (!IsLoadPending() || !IsGameReady()) return;
    ExecuteOnGameReadyLogic();
    InvokeCallbacks(true);
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnSlotLoadingScreenHidden, baseGame);
}

// Listens to spin requests before `Populate` is called, as a resumed game may already request its next spin in there.
void BaseCasinoSlotController::ExecuteOnGameReadyLogic() {
    GameEngine::AddEventListener(SlotsControllerEvent::OnStartSpinRequestSuccess,
                                 {this, &BaseCasinoSlotController::OnStartSpinRequestSuccessEvent});
    homeView->Populate(baseGame, freeGame, bonusGame, visit->resumeGameServiceResponse);
    PrepareToShow(*SceneTarget(homeView));
    PrepareFilms();
}

void BaseCasinoSlotController::StartGame() {
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnGameLoadedAndReadyToStart, nullptr);
}

void BaseCasinoSlotController::OnStartSpinRequestSuccessEvent(const Ptr<IGameEvent>& event) {
    const Ptr<SlotsControllerEvent> request = Cast<SlotsControllerEvent>(event);
    if (!request || !request->SlotsController) return;
    GameEngine::GetService<CasinoGamesManager>()->LogGameSpin(GameType());
    Start(InvokeSpinService(request->SlotsController));
}

Routine BaseCasinoSlotController::InvokeSpinService(Ref<BaseSlotsLogicController> logic) {
    const Ref<Visit> asker = visit;
    CallOptions options = TellingFailures(SlotDataType());
    options.isRecoverable = !CompetitiveGameId().empty(); // in a battle the player can go on after a failed spin
    auto spin =
        SlotsSpinService(logic->SlotsConfigVO()->Id, logic->CurrentSpinBetMultiplier(), CompetitiveGameId(), logic->AdditionalBetIndex(),
                         logic->AdditionalParams(), SlotsState::Get().SpinToken(), NameOf(LobbyType()), options);
    co_await spin;
    TakeReply(asker, spin, [&] { OnSpinServiceSuccess(*logic, *spin.Reply()); });
    // Store the token for the next spin, and give the features their parts of the reply, even if the player has left the machine.
    if (!spin) co_return;
    SlotsState::Get().SetSpinToken(spin->SpinToken);
    FeatureState::Distribute({SlotsReply::Spin, *spin->SlotData, spin->Slices});
}

void BaseCasinoSlotController::OnSpinServiceSuccess(BaseSlotsLogicController& logic, const BaseSpinSlotsServiceResponse& reply) {
    if (!Guarded([&] { logic.OnSpinResultReceived(reply.SlotData); })) {
        // The reels can't stop without a result, so the game ends with an error popup.
        baseGame->OnGameError();
        return CorvaneGameModulesManger::ShowGlobalErrorPopup();
    }
    if (!CompetitiveGameId().empty())
        GameEngine::GetService<IBattles>()->OnSpinMessage(reply.LastCompetitivePlayerInfo, reply.LastCompetitivePlayerInfoUpdate);
    if (&logic == baseGame.Get()) logic.SetIsF(reply.F);
    logic.SetTournamentRank(reply.TournamentRank);
    logic.SetTournamentTier(reply.TournamentTier);
    logic.SetRewards(reply.Rewards);
    logic.SetCollectionsRewards(reply.CollectionRewards);
}

void BaseCasinoSlotController::Unload() {
    GameEngine::RemoveEventListener(SlotsControllerEvent::OnStartSpinRequestSuccess,
                                    {this, &BaseCasinoSlotController::OnStartSpinRequestSuccessEvent});
    visit = nullptr;
    const List<Ptr<BaseSlotsLogicController>> modes = {baseGame, freeGame, bonusGame};
    if (homeView) homeView->OnLeaving(modes);
    Guarded(Tween::KillAll);
    for (const auto& logic : modes)
        if (logic) logic->Destroy();
    if (homeView) GameEngine::UIManager()->HideUIScreen(Cast<IUIScreen>(std::exchange(homeView, {})), true);
    baseGame = nullptr;
    freeGame = nullptr;
    bonusGame = nullptr;

    using enum AudioChannelTypeEnum;
    for (const auto channel : {Music, Ambience, SFX, UI, GamePlay, Narration}) GameEngine::AudioManager()->StopAllChannelAudio(channel);
    AudioUtils::PlayButtonSound();
    GameEngine::AssetsManager()->UnloadAllAssetsBundles();
}

void BaseCasinoSlotController::FailForLackOf(std::string_view kind, std::string_view id) {
    GameEngine::LogError("Failed to initialize Casino Slot Controller [{0}] due to missing {1} [{2}]", TypeName(typeid(*this)), kind, id);
    InvokeCallbacks(false);
}

void BaseCasinoSlotController::OnSymbolFailed(Ptr<BaseSlotSymbol> symbol) { FailForLackOf("symbol", symbol->Id()); }
void BaseCasinoSlotController::OnAssetLoadFailed(const std::string& path) { FailForLackOf("asset", path); }
void BaseCasinoSlotController::OnCommonBundleFailed(Ptr<IAssetBundle> bundle) { OnAssetLoadFailed("BUNDLE [" + bundle->BundleId() + "]"); }
void BaseCasinoSlotController::OnRateUsPopupFailed(Ptr<IGameAsset> asset) { OnAssetLoadFailed(asset->Path()); }
void BaseCasinoSlotController::GenericOnLoadAssetFailed(Ptr<IGameAssetsBatch> batch) {
    OnAssetLoadFailed(Format("Batch ID {0}", batch->BatchId()));
}

void BaseCasinoSlotController::OnGameBackendServiceFailed(const BaseServiceCall& call) {
    const bool isOnOtherDevice = call.ResultCode() == Backend::ServicesErrorCodes::SLOTS_SPIN_USING_MULTIPLE_DEVICE;
    if (!CompetitiveGameId().empty() && !IsLoadPending() && !isOnOtherDevice) return GameEngine::GetService<IBattles>()->OnSpinRefused();
    const std::string text = Format("Service [slotsService.v1.{0}] failed.", call.Method());
    baseGame->OnGameError();
    // While the machine loads, shows no popup here, as a failed load shows one anyway. But if the player has played on another device, he
    // is always told so.
    if (!IsLoadPending() || isOnOtherDevice)
        BackendGatewayErrorHandler::ShowServiceErrorPopup(call.UntypedReply(), "BaseCasinoSlotController.OnGameBackendServiceFailed", text,
                                                          NameOf(GameType()), CompetitiveGameId());
    if (!IsLoadPending()) return;
    GameEngine::LogError(text);
    InvokeCallbacks(false);
}

}
