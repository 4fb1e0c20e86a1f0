#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageEvent.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The energy with which the player pays for spins at the raid machine: a segment for each point, and the time until he gets the next one.
// The machine shows this bar, and so does its tile in the lobby.
class RaidsEnergyBar : public BaseViewComponent {
public:
    // Shows the player's energy. If no raid event is running, the bar stays empty until the server reports one.
    void Populate();
    void UpdateEnergySegments();

protected:
    void OnComponentReady() override;

private:
    void OnItemStored(const BaseStorageEvent& event);
    void Refresh();
    void StartCountdown();
    void OnCountdownExpired();

    List<Ref<Animator>> segmentAnimators;
    Ref<BaseCountdownTimer> countdownTimer;
    Ref<Animator> notificationAnimator;
    Ref<BaseStorageItemView> notificationItemView;
    Ref<Label> energyText;

    OPTIONAL(energyText)
    FIELDS(RaidsEnergyBar, BaseViewComponent, segmentAnimators, countdownTimer, notificationAnimator, notificationItemView, energyText)
};

}
