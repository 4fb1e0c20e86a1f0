#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/casino/logic/ISlotsLogicController.h"

namespace Com::Velquor::Corvane {

class AutoSpinSelectorButton;

// What happens on a machine's screen. ItemId is the id of the machine's configuration.
class SlotsViewEvent : public BaseGameEvent, public virtual ICountEvent {
public:
    static constexpr const char* OnMachineIdle = "SlotsViewEvent.OnMachineIdle";
    static constexpr const char* OnSpinStarted = "SlotsViewEvent.OnSpinStarted";
    static constexpr const char* OnReelsStopped = "SlotsViewEvent.OnReelsStopped";
    static constexpr const char* OnAllWinningsDisplayed = "SlotsViewEvent.OnAllWinningsDisplayed";
    static constexpr const char* OnBetChanged = "SlotsViewEvent.OnBetChanged";
    static constexpr const char* OnViewSwitchedToFreeGame = "SlotsViewEvent.OnViewSwitchedToFreeGame";
    static constexpr const char* OnViewSwitchedToBaseGame = "SlotsViewEvent.OnViewSwitchedToBaseGame";
    static constexpr const char* OnJackpotHit = "SlotsViewEvent.OnJackpotWon";
    static constexpr const char* OnCoinShowerDisplayed = "SlotsViewEvent.OnCoinShowerDisaplyed";
    static constexpr const char* OnAutoSpinSeleced = "SlotsViewEvent.OnAutoSpinSeleced";
    static constexpr const char* OnSpinTimeout = "SlotsViewEvent.OnSpinTimeout";

    SlotsViewEvent(std::string_view eventType, Ref<BaseSlotsLogicController> ownerController, std::int64_t amount = 0,
                   std::int64_t pendingBet = 0)
        : BaseGameEvent(eventType), OwnerController(std::move(ownerController)), Amount(amount), PendingBet(pendingBet) {}
    SlotsViewEvent(std::string_view eventType, Ref<AutoSpinSelectorButton> autoSpinSelector)
        : BaseGameEvent(eventType), AutoSpinSelector(std::move(autoSpinSelector)) {}

    std::string ItemId() const override;
    std::int64_t Count() const override { return Amount; }
    int PendingSpinMultiplierBetLevel() const;

    Ref<BaseSlotsLogicController> OwnerController;
    Ref<AutoSpinSelectorButton> AutoSpinSelector;
    std::int64_t Amount = 0;
    std::int64_t PendingBet = 0; // the chosen bet, as a multiple of the minimum bet
};

}
