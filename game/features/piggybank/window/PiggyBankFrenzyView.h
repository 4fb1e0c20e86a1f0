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

// A member who has broken the clan's bank in this frenzy.
class PiggyBankFrenzyContributorView : public BaseViewComponent {
public:
    // The breaker is the one who began the frenzy.
    void Populate(std::string_view name, bool isBreaker, std::int64_t amount);

private:
    Ref<Label> nameText, frenzyAmountText;
    Ref<SceneObject> hammerTransform;

    FIELDS(PiggyBankFrenzyContributorView, BaseViewComponent, nameText, frenzyAmountText, hammerTransform)
};

// The clan's chest. In a frenzy it stands open, beside the time that is left and the members who have filled it.
class PiggyBankFrenzyView : public BaseViewComponent {
public:
    // `onExpired` comes once, when a frenzy that is running now has ended.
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
