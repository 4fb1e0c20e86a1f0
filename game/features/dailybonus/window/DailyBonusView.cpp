#include "game/features/dailybonus/window/DailyBonusView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/features/dailybonus/DailyBonusSettings.h"
#include "game/features/dailybonus/window/DailyBonusCalendarView.h"
#include "game/features/dailybonus/window/DailyBonusCollectPopupView.h"
#include "game/features/dailybonus/window/DailyBonusWheelView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/celebration/BaseCoinShowerViewComponent.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyBonusView)

static const LobbyWindow window("DailyBonus", {.assetId = "DailyBonusView", .fill = LobbyWindow::Populate<DailyBonusView>});

void DailyBonusView::Populate(Ref<PlayerHomeView> lobby) {
    homeView = std::move(lobby);
    ShowCalendar();
}

void DailyBonusView::OnComponentDestroyed() { ToggleStoreButtons(true); }

void DailyBonusView::HideAllPopups() {
    collectPopupView->Hide();
    calendarView->Hide();
    wheelView->Hide();
}

void DailyBonusView::ShowCalendar() {
    if (collectPopupView->TakeIsMaxReward()) GameEngine::DebugMsg(">>>>>>>>>>>> Daily bonus maxed, resetting calendar.");
    unseenCoins = nullptr;
    ToggleStoreButtons(true);
    HideAllPopups();
    calendarView->Show();
    calendarView->Populate(this);
}

void DailyBonusView::ShowCollectPopup() {
    HideAllPopups();
    ToggleStoreButtons(false);
    collectPopupView->Show();
    collectPopupView->Populate(this);
    GameEngine::GetService<BonusManager>()->CollectDailyBonus();
}

void DailyBonusView::OnClaimedPopupDone(const BonusCalendarVO& claimedVo) {
    collectPopupView->Hide();
    if (claimedVo.NumberOfSpins >= 1) {
        wheelView->Show();
        wheelView->Populate(this);
    } else if (claimedVo.HasJackpotReward) {
        Start(DisplayCoinShower(GameSettings().DefaultJackpotCoinShowerAssetId()));
    } else {
        ShowCalendar();
    }
}

void DailyBonusView::OnWheelSpinsCompleted() {
    GameEngine::GetService<BonusManager>()->ClearAwaredSpins();
    ShowCalendar();
}

Routine DailyBonusView::DisplayCoinShower(std::string assetId) {
    ToggleStoreButtons(false);
    const List<std::string> assetIds{assetId};
    Answer<bool> loaded;
    const bool wasLoaded = homeView->Windows().CheckIfAssetsAreLoaded(assetIds, loaded);
    if (!wasLoaded) co_await loaded;

    const auto bonus = GameEngine::GetService<BonusManager>();
    Ref<BaseCoinShowerViewComponent> shower;
    if (wasLoaded || loaded.value) shower = PlayerHomeView::GetViewFromAvailableResources<BaseCoinShowerViewComponent>(assetId);
    if (Answer<> ended; shower) {
        const std::int64_t coins = bonus->AwardedJackpotAmount();
        const float seconds = GameSettings<DailyBonusSettings>().DailyBonusJackpotAnimationTime();
        RollCoinCounter(coins, seconds);
        const std::string tune = GameSettings<DailyBonusSettings>().DailyBonusJackpotTuneId();
        const Delegate<void()> endTune{this, [tune] { AudioUtils::StopAudioClip(tune, 0.5f); }};
        shower->Populate(&OwnerSceneObject(),
                         {.totalWins = coins, .jackpotWins = coins, .rackingDuration = seconds, .onDone = ended, .onSkip = endTune});
        AudioUtils::PlayAudioClip(tune, 2);
        co_await ended;
        if (shower) shower->Hide(true);
    } else {
        GameEngine::LogError("Failed to load coin shower asset.");
    }
    bonus->ClearJackpotAward();
    ShowCalendar();
}

void DailyBonusView::OnCalendarClosed() { homeView->CloseWindow("DailyBonus"); }

void DailyBonusView::ToggleStoreButtons(bool isOn) const {
    if (const auto host = homeView ? homeView->TopBarHost() : nullptr; host && host->TopBarView())
        host->TopBarView()->ToggleStoreButton(isOn);
}

void DailyBonusView::RollCoinCounter(std::int64_t coins, float seconds) const {
    if (unseenCoins) unseenCoins->Bring(seconds, coins);
}

}
