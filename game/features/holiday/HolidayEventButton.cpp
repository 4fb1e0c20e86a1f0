#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/features/holiday/HolidayEventsManager.h"
#include "game/features/holiday/HolidaySettings.h"
#include "game/hud/rewards/RewardPlace.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

static const IHoliday::Event* ActiveHoliday() {
    const auto* holidays = GameEngine::FindService<IHoliday>();
    return holidays ? holidays->ActiveEvent() : nullptr;
}

// The event for which the button is shown; null if the button is hidden.
static const IHoliday::Event* ShownHoliday() {
    const auto* event = GameSettings<HolidaySettings>().HolidayEventBottomBarButtonEnabled() ? ActiveHoliday() : nullptr;
    return event && event->End > ServerTime::UtcNow() ? event : nullptr;
}

// The lobby's button that opens the holiday event, with the time that is left. When the player gets points or items for the event, they
// float up from this button.
class HolidayEventButton : public LobbyEventButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        KeepUpToDate({this, &HolidayEventButton::UpdateHolidayEventTimerText},
                     {BasePlayerStateEvent::OnStateUpdate, HolidayEvents::OnHolidayItemsFetched, HolidayEvents::OnHolidayLootboxAwarded,
                      RewardPlace::OnRewardLanded});
        Listen(true);
        if (ShownHoliday()) GameEngine::GetService<IHoliday>()->RefreshAll();
    }

    void Suspend() override {
        Base::Suspend();
        Listen(false);
    }
    void Resume() override {
        Base::Resume();
        Listen(true);
        UpdateHolidayEvent();
    }
    void ToggleFloatingText(bool isOn) override {
        isHolidayFloatingTextPaused = !isOn;
        ShowHolidayFloatingText();
    }

private:
    void Listen(bool isOn) {
        ToggleListener(isOn, HolidayEvents::OnHolidayEventCurrencyUpdated, {this, &HolidayEventButton::ShowHolidayFloatingText});
    }

    void UpdateHolidayEventTimerText() {
        const auto* event = ShownHoliday();
        if (!event) return ShowUntil(std::nullopt);
        // The badge counts what the player can use in the event: points, boxes or collectibles. If he has none, it still shows that he can
        // collect today's reward of the calendar.
        const std::int64_t present = HolidayEventsManager::HasPendingCalendarReward();
        ShowUntil(event->End, std::max(GameEngine::GetService<IHoliday>()->ThingsToUse(), present));
        if (!event->BottomBarIcon.empty()) ImageExtension::LoadSprite(holidayEventIcon, event->BottomBarIcon);
        holidayEventName->SetText(GetLocalizedString(event->Name));
    }

    void UpdateHolidayEvent() {
        if (!ActiveHoliday()) return;
        const Ref<Button> button = OwnerSceneObject().Get<Button>();
        button->SetInteractable(false);
        GameEngine::GetService<IHoliday>()->RequestOwnedLootBoxesAndKeys({this, [button] { button->SetInteractable(true); }});
    }

    // The animation calls this at its end, so that several amounts float up one after the other.
    void FloatingTextIdle() { ShowHolidayFloatingText(); }

    void ShowHolidayFloatingText() {
        auto* holidays = GameEngine::FindService<IHoliday>();
        const Ptr<IStorageItem> points = holidays && !isHolidayFloatingTextPaused ? holidays->TakeFloatingText() : nullptr;
        if (!points || !SceneObjectExtensions::IsVisible(holidayEventAnimator)) return;
        holidayStorageItemView->Populate(points, {}, {.amountTextKey = "PlusNumber"});
        holidayEventAnimator->SetBool("AppearUp", true);
    }

    bool isHolidayFloatingTextPaused = false;

    Ref<Animator> holidayEventAnimator;
    Ref<BaseStorageItemView> holidayStorageItemView;
    Ref<Label> holidayEventName;
    Ref<Image> holidayEventIcon;

    CALLS(HolidayEventButton, FloatingTextIdle)
    FIELDS(HolidayEventButton, LobbyEventButton, holidayEventAnimator, holidayStorageItemView, holidayEventName, holidayEventIcon)
};

COMPONENT(HolidayEventButton)

static std::string ShownIcon() { return ActiveHoliday()->BottomBarIcon; }

static const WaitingCoins waitingDay(80, {.name = "HolidayCalendarButton",
                                          .window = "HolidayCalendar",
                                          .find = [] { return WaitingCoins::In(HolidayEventsManager::PendingCalendarRewards()); },
                                          .findIcon = ShownIcon});

static const WaitingCoins waitingFinds(90, {.name = "LobbyBarHoliday",
                                            .window = "HolidayEvent",
                                            .find =
                                                [] {
                                                    const std::int64_t coins = ShownHoliday() ? Holidays().LeastCoinsToTake() : 0;
                                                    return coins > 0 ? std::optional(coins) : std::nullopt;
                                                },
                                            .findIcon = ShownIcon});

static const GuestOf<HomeBottomBarView> holidayEventButton(30, [](HomeBottomBarView& bar) {
    bar.Guests().Add<HolidayEventButton>("holidayEventButton", bar.Events())->Populate(bar.Lobby());
});

}
