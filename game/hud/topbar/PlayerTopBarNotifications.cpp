// How the top bar shows toasts and level-ups, one at a time, and keeps the others in a queue.
#include "engine/core/FrameLoop.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Camera.h"
#include "framework/core/economy/IStorageItem.h"
#include "framework/core/time/ServerTime.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/economy/PlayerLevelVO.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/levelup/LevelNews.h"
#include "game/hud/levelup/LevelUpPopupView.h"
#include "game/hud/rewards/RewardPlace.h"
#include "game/hud/stats/Withheld.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// After a toast about something that the player can use in the lobby, the next such toast waits this many minutes. It then names all that
// he has found meanwhile.
constexpr int MinutesBetweenFinds = 1;
constexpr const char* AnyFind = "AnyFind"; // the key in `Cooldowns` for the wait between these toasts

// The time from which a toast of each event type may be shown again. It is the same for all top bars, and stays when the game restarts.
class Cooldowns : public FrameSystem {
public:
    Cooldowns() : FrameSystem(FramePhase{}) {}

    bool IsRunning(const std::string& eventType) const {
        const DateTime* until = nextNotificationTime.Find(eventType);
        return until && *until > ServerTime::UtcNow();
    }
    void Begin(const std::string& eventType, int minutes) { nextNotificationTime.Set(eventType, ServerTime::UtcNow().AddMinutes(minutes)); }
    void Reset() override { untoldLevels.Clear(); } // another player may log in after a restart, and must not see these
    void Restore() override { nextNotificationTime.Clear(); }

    // The level-ups that a top bar hadn't shown yet when it was destroyed. The next bar shows them. Toasts that were waiting are lost.
    List<Ptr<IGameEvent>> untoldLevels;

private:
    Dictionary<std::string, DateTime> nextNotificationTime;
};

auto& cooldowns = *new Cooldowns;

bool IsLevelUp(const Ptr<IGameEvent>& event) { return !NotificationKind::Of(*event); }

bool IsFind(const Ptr<IGameEvent>& event) {
    const NotificationKind* kind = NotificationKind::Of(*event);
    return kind && kind->findsOf;
}

std::int64_t CoinsOfLevel(const PlayerLevelVO& level) {
    std::int64_t coins = 0;
    level.ForEachReward([&](const std::string& item, int amount) {
        if (item == GameSettings().RegularCurrencyId()) coins += amount;
    });
    return coins;
}

// A level-up that the player hasn't been told of yet. Until he is, the counters leave out what he has got for it.
struct UntoldLevel : PlayerStatsEvent {
    explicit UntoldLevel(const PlayerStatsEvent& level)
        : PlayerStatsEvent(OnLevelUp, 1, level.PlayerLevelVo), rewards(WithholdRewards(*level.PlayerLevelVo)) {}

    List<Ptr<Withheld>> rewards;
};

bool AreCoinsFlying() {
    const auto* doobers = GameEngine::FindService<DooberManager>();
    return doobers && doobers->HasDoobers();
}

bool IsOnScreen(const Ref<BaseViewComponent>& view) { return view && view->IsVisible() && !view->OwnerSceneObject().IsBeingDestroyed(); }

}

void PlayerTopBarView::ListenToNotifications(bool isOn) {
    ToggleListener(isOn, PlayerStatsEvent::OnLevelUp, {this, &PlayerTopBarView::OnNotification});
    ToggleListener(isOn, BaseLoadingScreenEvent::OnHidden, {this, &PlayerTopBarView::DisplayNextPendingNotification});
    for (const NotificationKind& kind : NotificationKind::All()) {
        const auto handler = kind.isDelayed ? &PlayerTopBarView::OnDelayedNotification : &PlayerTopBarView::OnNotification;
        for (const std::string& eventType : kind.eventTypes) ToggleListener(isOn && Allows(kind), eventType, {this, handler});
    }
}

bool PlayerTopBarView::Allows(const NotificationKind& kind) const {
    if (kind.permission == NotificationPermission::Quests && !options.allowQuestsNotification) return false;
    if (kind.permission == NotificationPermission::Jackpots && !options.allowJackpotNotification) return false;
    return options.allowAnyNotifications && (!kind.isForThisPlayer || kind.isForThisPlayer());
}

bool PlayerTopBarView::IsBusy() const {
    const bool isLeaving = options.isAtMachine && GameEngine::GetService<CorvaneGameModulesManger>()->IsLoading();
    return isLeaving || isNotificationsPaused || IsOnScreen(lastNotificationDisplayed) ||
           GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible();
}

bool PlayerTopBarView::IsCovered() const {
    const SceneObject& button = settingsButton->OwnerSceneObject();
    if (!button.IsActiveInHierarchy()) return false;
    const Ref<SceneObject> top = Pointer::ObjectAt(Camera::ScreenCenterOf(button));
    return top && !top->IsInside(*standardBarTransform);
}

// Checks every 0.3 s whether a toast or VIP points can be shown, as no event tells when the bar is no longer covered.
Routine PlayerTopBarView::WatchForSight() {
    for (constexpr Seconds Glance{0.3};; co_await Glance) {
        ShowVipPoints();
        if (!pendingNotificationEvents.IsEmpty() || !cooldowns.untoldLevels.IsEmpty()) DisplayNextPendingNotification();
    }
}

// Whether a toast or a level-up must stay in the queue. The large popup for a level-up, which stops the reels, never waits. Everything else
// waits while something covers the bar, and at a machine until won coins have landed.
bool PlayerTopBarView::MustWait(const Ptr<IGameEvent>& event) const {
    if (IsLevelUp(event) && !isMiniLevelUpPopups) return false;
    if (IsCovered() || (options.isAtMachine && AreCoinsFlying())) return true;
    if (IsLevelUp(event)) return host->HoldsLevelUps();
    if (NotificationKind::Of(*event)->answersTap && !options.isAtMachine) return false;
    return host->HoldsToasts() || (IsFind(event) && options.isAtMachine && cooldowns.IsRunning(AnyFind));
}

void PlayerTopBarView::SetIsNotificationsPaused(bool value) {
    isNotificationsPaused = value;
    if (!value) DisplayNextPendingNotification();
}

void PlayerTopBarView::OnNotification(const Ptr<IGameEvent>& event) {
    if (!event || !IsOnScreen(this)) return;
    if (IsBusy() || MustWait(event)) {
        if (const NotificationKind* kind = NotificationKind::Of(*event); kind && kind->replacesQueued)
            pendingNotificationEvents.RemoveAll([kind](const Ptr<IGameEvent>& queued) { return NotificationKind::Of(*queued) == kind; });
        const auto level = Cast<PlayerStatsEvent>(event);
        pendingNotificationEvents.Add(level ? Create<UntoldLevel>(*level) : event);
        return;
    }
    lastNotificationDisplayed = DisplayNotification(GatherFinds(event));
    if (!lastNotificationDisplayed) DisplayNextPendingNotification();
}

void PlayerTopBarView::OnDelayedNotification(const Ptr<IGameEvent>& event) {
    if (!IsOnScreen(this)) return;
    const double delaySeconds = GameSettings().DelayedNotificationDelayInSeconds();
    delayedNotifications.Add(CallAfter(delaySeconds, {this, [this, event] { OnNotification(event); }}));
}

// Shows the first toast or level-up in the queue that needn't wait any longer, unless the bar is busy.
void PlayerTopBarView::DisplayNextPendingNotification() {
    if (IsBusy() || !IsOnScreen(this)) return;
    pendingNotificationEvents.AddRange(std::exchange(cooldowns.untoldLevels, {}));
    const int next = pendingNotificationEvents.FindIndex([this](const Ptr<IGameEvent>& event) { return !MustWait(event); });
    if (next < 0) return;
    const Ptr<IGameEvent> event = pendingNotificationEvents.TakeAt(next);
    OnNotification(event);
    if (const auto level = Cast<UntoldLevel>(event); level && miniLevelUpPopupView->IsVisible()) BringCoins(*level->PlayerLevelVo);
}

// When the popup about a new level appears late, lets the coins for that level fly to the counter, which hasn't shown them yet. Call this
// only for the small popup: the large one has a button with which the player collects them.
void PlayerTopBarView::BringCoins(const PlayerLevelVO& level) {
    auto* doobers = GameEngine::FindService<DooberManager>();
    const std::int64_t coins = CoinsOfLevel(level);
    if (doobers && coins > 0 && !CorvaneEngine::IsInvitational())
        doobers->FlyReward(Create<Withheld>(GameSettings().RegularCurrencyId(), coins), {}, levelStar);
}

void PlayerTopBarView::LeaveLevelsToNextBar() {
    cooldowns.untoldLevels.AddRange(std::exchange(pendingNotificationEvents, {}).Where(IsLevelUp));
}

// While the player is at a machine, makes a single toast of all waiting ones about things that he can use in the lobby, such as pieces of a
// puzzle.
Ptr<IGameEvent> PlayerTopBarView::GatherFinds(const Ptr<IGameEvent>& event) {
    const List<Ptr<IGameEvent>> others = pendingNotificationEvents.Where(IsFind);
    if (!options.isAtMachine || !IsFind(event) || others.IsEmpty()) return event;
    pendingNotificationEvents.RemoveAll(IsFind);
    List<Find> finds = NotificationKind::Of(*event)->findsOf(*event);
    for (const Ptr<IGameEvent>& other : others) finds.AddRange(NotificationKind::Of(*other)->findsOf(*other));
    return finds.IsEmpty() ? event : Create<FindsEvent>(std::move(finds));
}

Ref<BaseViewComponent> PlayerTopBarView::DisplayNotification(const Ptr<IGameEvent>& event) {
    const NotificationKind* kind = NotificationKind::Of(*event);
    if (!kind) {
        const auto stats = Cast<PlayerStatsEvent>(event);
        return stats && stats->PlayerLevelVo ? DisplayLevelUp(stats->PlayerLevelVo) : nullptr;
    }
    if ((kind->isDroppedInInvitational && CorvaneEngine::IsInvitational()) || cooldowns.IsRunning(event->EventType())) return {};

    const Ref<BaseViewComponent> toast = kind->createView(event, {this, &PlayerTopBarView::DisplayNextPendingNotification});
    if (!toast) return {};
    toast->OwnerSceneObject().SetParentAndResetTransform(notificationParent);
    host->Place(*notificationParent);
    if (kind->findsOf) cooldowns.Begin(AnyFind, MinutesBetweenFinds);
    if (kind->cooldownSetting) cooldowns.Begin(event->EventType(), GameSettings().Get<SettingKind::Int>(kind->cooldownSetting));
    return toast;
}

Ref<BaseViewComponent> PlayerTopBarView::DisplayLevelUp(const Ptr<PlayerLevelVO>& level) {
    if (pendingLevelUpVosList.Contains(level)) return {};
    pendingLevelUpVosList.Add(level);
    ShowNextLevelUpPopup();
    if (levelUpPopupView->IsVisible()) return levelUpPopupView;
    if (miniLevelUpPopupView->IsVisible()) return miniLevelUpPopupView;
    return {};
}

void PlayerTopBarView::ShowNextLevelUpPopup() {
    if (isMuteLevelUpPopups || !host || !host->ShouldShowLevelUpPopup()) return;
    if (pendingLevelUpVosList.IsEmpty() || levelUpPopupView->IsVisible()) return;
    if (isMiniLevelUpPopups) return ShowMiniLevelUpPopup();

    levelUpPopupView->Populate(pendingLevelUpVosList.TakeAt(0), {this, &PlayerTopBarView::OnLevelUpPopupClosed});
    levelUpPopupView->Show();
    GameEngine::Dispatch<PlayerHUDEvent>(PlayerHUDEvent::OnLevelUpPopupDisplayed);
}

void PlayerTopBarView::ShowMiniLevelUpPopup() {
    int highestLevel = 0;
    std::int64_t coins = 0;
    std::string news;
    const std::string coinsId = GameSettings().RegularCurrencyId();
    for (const Ptr<PlayerLevelVO>& level : pendingLevelUpVosList) {
        highestLevel = std::max(highestLevel, level->PlayerLevel);
        coins += CoinsOfLevel(*level);
        for (const auto& reward : level->Rewards())
            if (reward->StorageItemId() != coinsId) RewardPlace::Send({reward->StorageItemId(), reward->AmountToStore()}, levelStar, {});
        if (const std::string opened = LevelNews::Of(level->PlayerLevel); !opened.empty()) news = opened;
    }
    pendingLevelUpVosList.Clear();
    if (highestLevel < 1) return;
    miniLevelUpPopupView->Populate(highestLevel, coins, news, {this, &PlayerTopBarView::DisplayNextPendingNotification});
    host->Place(miniLevelUpPopupView->OwnerSceneObject());
    miniLevelUpPopupView->Show();
}

void PlayerTopBarView::OnLevelUpPopupClosed() {
    levelUpPopupView->Hide();
    ShowNextLevelUpPopup();
    if (levelUpPopupView->IsVisible()) return;
    if (miniLevelUpPopupView->IsVisible()) lastNotificationDisplayed = miniLevelUpPopupView;
    GameEngine::Dispatch<PlayerHUDEvent>(PlayerHUDEvent::OnLevelUpPopupClosed);
    DisplayNextPendingNotification();
}

}
