#include "game/features/piggybank/PiggyBankManager.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/offers/OfferSchedule.h"
#include "game/features/piggybank/PiggyBankSettings.h"
#include "game/features/piggybank/PiggyBankState.h"
#include "game/features/piggybank/window/PiggyBankUpgradeView.h"
#include "game/features/piggybank/window/PiggyBankView.h"
#include "game/features/social/SocialContract.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(PiggyBankLevels, PiggyBankLevelsVO)

namespace {

const PiggyBankState& State() { return *GameEngine::GetStateController<PiggyBankState>(); }

void CloseInLobby(PlayerHomeView& lobby, bool isOpenedByUser, bool isUpgraded) {
    lobby.CloseWindow("PiggyBank", JsonValue::Object({{"IsOpenedByUser", isOpenedByUser}, {"IsUpgraded", isUpgraded}}));
}

void FillInLobby(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
    const auto is = [&](const char* name) { return !parameters[name].IsNull() && parameters[name].AsBool(); };
    const Ref<PiggyBankView> bank = Cast<PiggyBankView>(view);
    bank->SetOnClose({lobby.Get(), [lobby, isOpenedByUser = is("IsOpenedByUser"), level = PiggyBankManager::Level()] {
                          CloseInLobby(*lobby, isOpenedByUser, PiggyBankManager::Level() != level);
                      }});
    bank->Populate(is("IsLowCoins"), is("IsClanBank"));
}

bool OnPiggyBankClosed(PlayerHomeView& lobby, const JsonValue& result) {
    const bool isOpenedByUser = result["IsOpenedByUser"].AsBool();
    if (result["IsUpgraded"].AsBool() &&
        PiggyBankUpgradeView::Instantiate(PiggyBankManager::Level(),
                                          {&lobby, [&lobby, isOpenedByUser] { CloseInLobby(lobby, isOpenedByUser, false); }}))
        return true;
    if (auto* incentive = GameEngine::FindService<ISocialIncentive>(); incentive && isOpenedByUser) {
        incentive->OnCoinOfferClosed();
        lobby.MakeDue(LobbyCheck::FacebookIncentive);
    }
    return false;
}

const StartUpStep startUp(StartUp::OtherServices, RegisterNew<PiggyBankManager, IPiggyBank>);
const LobbyWindow
    window("PiggyBank", {.assetId = "PiggyBankView", .traits = LobbyWindow::OverContent, .fill = FillInLobby, .closed = OnPiggyBankClosed});

}

Ptr<PiggyBankLevelsVO> PiggyBankManager::GetPiggyBankLevelVO(int level) {
    return PiggyBankLevelsVO::Of(GameEngine::GetVOList<PiggyBankLevelsVO>(), level);
}

int PiggyBankManager::Level() { return State().PiggyBankLevel; }
std::int64_t PiggyBankManager::SavedAmount() { return State().PiggyBankAmount; }
StampCard PiggyBankManager::Card() { return {State().PiggyBankBreakCounter, GameSettings<PiggyBankSettings>().PiggyBankStampCount()}; }

std::int64_t PiggyBankManager::MaxAmount() {
    const Ptr<PiggyBankLevelsVO> level = GetPiggyBankLevelVO(Level());
    return level ? level->MaxAmount : GameSettings<PiggyBankSettings>().PiggyBankAmountMax();
}

std::string PiggyBankManager::PersonalPiggyBankProductId() {
    if (Card().IsNextBreakFree()) return GameSettings<PiggyBankSettings>().PiggyBankStampProductId();
    if (const Ptr<StoreOfferTO> promotion = OfferSchedule::PiggyBankOffer()) return promotion->Product1Id;
    const Ptr<PiggyBankLevelsVO> level = GetPiggyBankLevelVO(Level());
    return level ? level->ProductId : "";
}

// Loads and opens the window. If that fails, sends `OnPiggyBankCanceled`, as a machine may be waiting for the window to close.
Routine PiggyBankManager::Opening(Ref<SceneObject> parent, bool isLowOnCoins, bool isClan) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    const std::string assetId = "PiggyBankView";
    if (Answer<> loaded; !assets->IsAssetLoaded(assetId)) {
        const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
        assets->LoadAssetsBatch({assetId}, loaded, {}, true);
        co_await loaded;
    }
    if (!parent || !assets->IsAssetLoaded(assetId)) co_return GameEngine::DispatchEvent(PiggyBankEvents::OnPiggyBankCanceled);
    if (parent->GetInChildren<PiggyBankView>()) co_return;
    const auto view = assets->InstantiateComponentFromAvailableSources<PiggyBankView>(assetId);
    view->OwnerSceneObject().SetParentAndResetTransform(parent);
    view->Populate(isLowOnCoins, isClan);
}

}
