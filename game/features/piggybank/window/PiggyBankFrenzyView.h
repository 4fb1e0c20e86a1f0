#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
class Template;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;

// A member who has broken the clan's piggy bank, and how many coins this has added to the chest for all who break it.
class PiggyBankFrenzyContributorView : public BaseViewComponent {
public:
    // `isBreaker` is true for the member who was the first to break the bank.
    void Populate(std::string_view name, bool isBreaker, std::int64_t amount);

private:
    Ref<Label> nameText, frenzyAmountText;
    Ref<SceneObject> hammerTransform;

    FIELDS(PiggyBankFrenzyContributorView, BaseViewComponent, nameText, frenzyAmountText, hammerTransform)
};

// The chest for the members who break the clan's piggy bank. The first break starts a frenzy, in which each further break adds coins to the
// chest. Until it ends, this also shows the time left and those members.
class PiggyBankFrenzyView : public BaseViewComponent {
public:
    // Shows whether a frenzy is running, which is the time in which every member can break the clan's piggy bank. If so, `onExpired` is
    // called once when it ends.
    void Populate(Delegate<void()> onExpired);

private:
    void OnFrenzyExpired();

    Delegate<void()> expiredAction;

    Ref<SceneObject> calmTransform, frenzyTransform, frenzyContributorParent;
    Ref<Label> chestText;
    Ref<BaseCountdownTimer> frenzyTimerText;
    Ref<BaseTooltip> chestTooltip;
    Ptr<Template> frenzyContributorTemplate;

    FIELDS(PiggyBankFrenzyView, BaseViewComponent, calmTransform, frenzyTransform, frenzyContributorParent, chestText, frenzyTimerText,
           chestTooltip, frenzyContributorTemplate)
};

}
