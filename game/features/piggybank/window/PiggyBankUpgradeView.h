#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Corvane {

// Shows how the piggy bank turns into that of the next level.
class PiggyBankUpgradeView : public BaseWindowView {
public:
    // Creates the window that shows how the piggy bank turns into that of `level`. Null, with an error in the log, if that is the first
    // level or has no picture.
    static Ref<PiggyBankUpgradeView> Instantiate(int level, Delegate<void()> onClose);

private:
    bool Populate(int level);

    List<Ref<Animator>> piggyBankAnimators;
    Ref<Button> continueButton;
    Ref<Label> upgradeText;

    FIELDS(PiggyBankUpgradeView, BaseWindowView, piggyBankAnimators, continueButton, upgradeText)
};

}
