#include "game/features/raids/machine/widgets/RaidWidgets.h"

#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/data/player/PlayerServices.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

COMPONENT(RaidBottomBar)
COMPONENT(RaidShieldView)
COMPONENT(RaidAttackHistoryView)

void RaidBottomBar::OnComponentReady() {
    GameEngine::AddEventListener(SlotsViewEvent::OnBetChanged, {this, &RaidBottomBar::SetBetLevel});
    GameEngine::AddEventListener(SlotsControllerEvent::OnCannotAffordSpin, {this, &RaidBottomBar::TellOfLowEnergy});
}

void RaidBottomBar::Populate(Ref<BaseSlotsMachineView> machine) {
    machineView = std::move(machine);
    getMoreButton->SetOnClick({this, [this] { machineView->ShowLowCoinsPopup({}); }});
    energyBar->Populate();
    lowEnergyTooltip->Populate(GetLocalizedString("RaidsLowEnergy"));
    SetBetLevel();
}

void RaidBottomBar::SetBetLevel() {
    const std::int64_t bet = machineView->ActiveController()->PendingPlayerBet();
    for (int i = 0; i < betEnergySegments.Count(); ++i) betEnergySegments[i]->SetActive(i < bet);
    betEnergyText->SetText(Format(GetLocalizedString("RaidsBet"), bet));
}

void RaidBottomBar::ShowSpinState(bool isSpinning, bool stops, bool isEndless) {
    spinButtonAnimator->SetBool("IsSpinning", isSpinning);
    spinButtonAnimator->SetBool("Stops", stops);
    spinButtonAnimator->SetBool("IsEndless", isEndless);
}

void RaidShieldView::OnComponentReady() {
    GameEngine::AddEventListener(BaseStorageEvent::OnItemStored, {this, &RaidShieldView::OnItemStored});
}

void RaidShieldView::UpdateShields() {
    for (int i = 0; i < shieldAnimators.Count(); ++i) shieldAnimators[i]->SetBool("IsVisible", i < Raids().StoredShields());
}

void RaidShieldView::OnItemStored(const BaseStorageEvent& event) {
    if (event.ItemId() != GameSettings<RaidsSettings>().RaidShieldCurrencyId()) return;
    if (event.Count() != 0) AudioUtils::PlayAudioClip(event.Count() > 0 ? "RaidsShieldGained" : "RaidsShieldLost");
    UpdateShields();
}

void RaidAttackHistoryView::Populate(int index) {
    attackerInfoIndex = index;
    for (const char* event : {SlotsControllerEvent::OnSpinResultReady, RaidsEvents::OnRaidEventInfoUpdated, BaseStorageEvent::OnItemStored})
        GameEngine::AddEventListener(event, {this, &RaidAttackHistoryView::Refresh});
    Refresh();
}

void RaidAttackHistoryView::Refresh() {
    const UserRaidData* data = Raids().LatestUserRaidData();
    if (!data || !data->attackerList.HasIndex(attackerInfoIndex)) return currentAttackerInfo.reset();
    const AttackerInfo& attacker = data->attackerList[attackerInfoIndex];
    if (std::exchange(currentAttackerInfo, attacker) != attacker) animator->SetTrigger("Update");
}

// Shows the attacker's picture. If `raid` doesn't have its address, asks the backend for it.
Routine RaidAttackHistoryView::ShowPicture(AttackerInfo raid) {
    const std::string known = ProfileImageUrlOf(raid.facebookId, raid.playerImageURL);
    if (!known.empty()) co_return profileImageView->Populate(known);
    profileImageView->Populate(std::nullopt);
    auto profile = LoadPlayerProfileService(raid.playerId, {.hasSpinner = false, .isRecoverable = true});
    co_await profile;
    profileImageView->Populate(profile ? profile->ProfileImageUrl() : "");
}

void RaidAttackHistoryView::OnUpdateAttackerText() {
    if (!currentAttackerInfo) return;
    userName->SetText(currentAttackerInfo->playerName);
    amountStolen->SetText(FormatCount(currentAttackerInfo->coinsRaided));
    picture.Stop();
    picture = Start(ShowPicture(*currentAttackerInfo));
    shownSecond = -1;
    OnUpdate();
}

void RaidAttackHistoryView::OnUpdate() {
    if (!currentAttackerInfo) return;
    const std::int64_t second = ServerTime::UtcNow().UnixMilliseconds() / 1000;
    if (std::exchange(shownSecond, second) == second) return;
    const TimeSpan since = TimeSpan::FromSeconds(double(second - std::clamp<std::int64_t>(currentAttackerInfo->raidTimeStamp, 0, second)));
    stolenFromAt->SetText(FormatTime(since, TimeForm::Rough) + " " + GetLocalizedString("Ago"));
}

}
