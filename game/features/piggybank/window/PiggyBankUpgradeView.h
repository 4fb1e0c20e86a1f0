#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Corvane {

// Shows the old piggy turning into that of the player's new level.
class PiggyBankUpgradeView : public BaseWindowView {
public:
    // Empty, with an error, for a level that has no piggy or none before it.
    static Ref<PiggyBankUpgradeView> Instantiate(int level, Delegate<void()> onClose);

private:
    bool Populate(int level);

    List<Ref<Animator>> piggyBankAnimators;
    Ref<Button> continueButton;
    Ref<Label> upgradeText;

    FIELDS(PiggyBankUpgradeView, BaseWindowView, piggyBankAnimators, continueButton, upgradeText)
};

}
