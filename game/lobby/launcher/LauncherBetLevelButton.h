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

// A bet to start a game with. While it is locked, a tap shakes its padlocks and tells why.
class BaseBetButton : public BaseViewComponent {
public:
    struct Offer {
        std::string betText;
        Delegate<void()> onChosen, onRefused;
    };

    // "Reach level 5 …"
    static std::string BetLevelTopTipError(std::int64_t unlockLevel);

    void Populate(Offer newOffer);
    void SetLock(bool isOpen, std::string_view errorTooltipText);
    // Locks a bet that opens with the player's level, which the button then names.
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

// One bet level of a machine, on its launcher or before a battle.
class LauncherBetLevelButton : public BaseBetButton {
public:
    // The machine's highest jackpot as this bet plays for it; nothing for a machine without one.
    void ShowJackpot(std::int64_t multiplier, const Ptr<SlotsConfigVO>& game);
    // An empty text hides the line.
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
