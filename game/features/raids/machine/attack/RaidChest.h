#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane {

// One of an enemy's chests. It takes one tap after each `ToggleInteractive(true)`, and shows nothing until `SetAnimationState` is called.
class RaidChest : public BaseViewComponent {
public:
    void Populate(Delegate<void(Ref<RaidChest>)> onClicked);
    void ResetState();
    void ToggleInteractive(bool value) { button->SetInteractable(value); }
    // Shows the chest as opened with `foundCoins` (StealResponse::OPENED), as blocked (StealResponse::BLOCKED) or as closed (0).
    void SetAnimationState(int status, std::int64_t foundCoins);

private:
    void OnChestClicked();
    void OnRackCoins();

    Delegate<void(Ref<RaidChest>)> onClickedCallback;
    Counter racking;
    std::int64_t coins = 0;
    Ref<Animator> animator;
    Ref<Button> button;
    Ref<Label> coinsText, consolationText;
    Ref<SceneObject> consolationTransform;

    CALLS(RaidChest, OnRackCoins)
    FIELDS(RaidChest, BaseViewComponent, animator, button, coinsText, consolationText, consolationTransform)
};

}
