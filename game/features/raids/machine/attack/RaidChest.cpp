#include "game/features/raids/machine/attack/RaidChest.h"

#include "engine/core/values/Random.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

COMPONENT(RaidChest)

void RaidChest::Populate(Delegate<void(Ref<RaidChest>)> onClicked) {
    onClickedCallback = std::move(onClicked);
    button->SetOnClick({this, &RaidChest::OnChestClicked});
    racking.Bind(coinsText);
}

void RaidChest::ResetState() {
    racking.Clear();
    SetAnimationState(0, 0);
    animator->SetTrigger("Reset");
}

void RaidChest::OnChestClicked() {
    ToggleInteractive(false);
    onClickedCallback(this);
}

void RaidChest::SetAnimationState(int status, std::int64_t foundCoins) {
    const bool isBlocked = status == StealResponse::BLOCKED, isOpened = status == StealResponse::OPENED;
    coins = foundCoins;
    animator->SetBool("Blocked", isBlocked);
    animator->SetBool("OpenCoins", isOpened && coins > 0);
    animator->SetBool("OpenEmpty", isOpened && coins < 1);
    if (isOpened) AudioUtils::PlayAudioClip(Format("RaidsBashChest{0}", Random::Shared().Range(1, 3)));
    consolationTransform->SetActive(isBlocked && coins > 0);
    consolationText->SetText(Format(GetLocalizedString("PlusNumber"), IntegerExtensions::FormatWithCommas(coins, true)));
}

void RaidChest::OnRackCoins() {
    racking.CountTo(coins, 1);
    AudioUtils::PlayAudioClip("RaidsFindCoins");
}

}
