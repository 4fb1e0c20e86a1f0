#include "game/features/raids/lobby/RaidsEnergyBar.h"

#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/raids/RaidsManager.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(RaidsEnergyBar)

void RaidsEnergyBar::OnComponentReady() {
    GameEngine::AddEventListener(BaseStorageEvent::OnItemStored, {this, &RaidsEnergyBar::OnItemStored});
    GameEngine::AddEventListener(RaidsEvents::OnRaidEventInfoUpdated, {this, &RaidsEnergyBar::Refresh});
}

void RaidsEnergyBar::Populate() {
    if (Raids().Initialized() && Raids().IsEventActive()) Refresh();
}

// Shows how much energy the player has. Energy comes back with time, but it is added only while a bar is visible, so this first adds what
// has come back meanwhile.
void RaidsEnergyBar::Refresh() {
    Raids().EnergyCountdownExpired();
    StartCountdown();
    UpdateEnergySegments();
}

void RaidsEnergyBar::UpdateEnergySegments() {
    const std::int64_t energy = Raids().IsEventActive() ? Raids().StoredEnergy() : -1;
    for (int i = 0; i < segmentAnimators.Count(); ++i) {
        segmentAnimators[i]->SetBool("IsOff", energy < i);
        segmentAnimators[i]->SetBool("IsOn", i < energy);
        segmentAnimators[i]->SetBool("IsCharging", i == energy);
    }
    if (energyText) energyText->SetText(energy < 0 ? "" : Format(GetLocalizedString("RaidsEnergy"), energy, RaidsManager::MaxEnergy()));
}

void RaidsEnergyBar::OnItemStored(const BaseStorageEvent& event) {
    if (event.ItemId() != GameSettings().RaidEnergyCurrencyId()) return;
    Refresh();
    if (event.Count() < 1) return;
    notificationItemView->Populate(BaseStorageItem::FromStorageItemSTO({event.ItemId(), event.Count()}), {},
                                   {.amountTextKey = "PlusNumber"});
    notificationAnimator->SetBool("AppearUp", true);
    if (!OwnerSceneObject().IsActiveInHierarchy()) return;
    AudioUtils::PlayAudioClip(Format("RaidsEnergyGained{0}", std::min<std::int64_t>(event.Count(), 3)));
}

void RaidsEnergyBar::StartCountdown() {
    countdownTimer->Populate(Raids().LatestUserRaidData()->NextEnergyRefillDateTime(), {this, &RaidsEnergyBar::OnCountdownExpired});
}

// Adds a point of energy, and counts down to the next one. If the energy is full, `nextEnergyRefillTime` is 0.
void RaidsEnergyBar::OnCountdownExpired() {
    Raids().EnergyCountdownExpired();
    if (Raids().LatestUserRaidData()->nextEnergyRefillTime > 0) StartCountdown();
}

}
