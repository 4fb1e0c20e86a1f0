#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Pelmont {
class ToggleButton;
}

namespace Com::Velquor::Corvane {

class BaseProgressiveView;
struct SlotsConfigVO;

// A bet with which a game can be started. While it is locked, a tap shakes its padlocks and shows the reason.
class BaseBetButton : public BaseViewComponent {
public:
    struct Offer {
        std::string betText;
        Delegate<void()> onChosen, onRefused;
    };

    // Tells the player which level unlocks a bet: "Reach level 5 …".
    static std::string BetLevelTopTipError(std::int64_t unlockLevel);

    void Populate(Offer newOffer);
    void SetLock(bool isOpen, std::string_view errorTooltipText);
    // Locks the bet if `isOpen` is false. The button then names the level that unlocks it.
    void LockBelowLevel(bool isOpen, std::int64_t unlockLevel);
    bool IsUnlocked() const { return isUnlocked; }

protected:
    bool IsValidComponent() override { return lockAnimators.Count() == 2 && Base::IsValidComponent(); }

    Ref<Button> button;

private:
    void OnClick();

    Offer offer;
    bool isUnlocked = true;

    Ref<Label> betText, unlockText, tooltipText;
    List<Ref<Animator>> lockAnimators;
    Ref<SceneObject> unlockTextContainer, treasure, chips;
    Ref<BaseTooltip> tooltip;

    FIELDS(BaseBetButton, BaseViewComponent, button, betText, unlockText, tooltipText, lockAnimators, unlockTextContainer, treasure, chips,
           tooltip)
};

// One bet of a machine, on the machine's page in the lobby or before a battle.
class LauncherBetLevelButton : public BaseBetButton {
public:
    // Shows what the machine's highest jackpot is worth at this bet; nothing for a machine without jackpots.
    void ShowJackpot(std::int64_t multiplier, const Ptr<SlotsConfigVO>& game);
    // Writes the text on the line for the jackpot, or hides that line if the text is empty.
    void SetJackpotText(std::string_view text);
    void HideJackpotTextContainer() { SetJackpotText({}); }
    bool IsSelected() const;
    void SetIsSelected(bool isSelected);
    void Toggle(bool on);

private:
    Ref<BaseProgressiveView> jackpot;
    Ref<SceneObject> jackpotTextContainer;
    Ref<Label> jackpotText;
    Ref<ToggleButton> toggleButton;

    OPTIONAL(toggleButton)
    FIELDS(LauncherBetLevelButton, BaseBetButton, jackpot, jackpotTextContainer, jackpotText, toggleButton)
};

}
