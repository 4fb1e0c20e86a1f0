#include "game/features/piggybank/window/PiggyBankFrenzyView.h"

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/clans/ClansContract.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(PiggyBankFrenzyContributorView)
COMPONENT(PiggyBankFrenzyView)

void PiggyBankFrenzyContributorView::Populate(std::string_view name, bool isBreaker, std::int64_t amount) {
    nameText->SetText(name);
    hammerTransform->SetActive(isBreaker);
    frenzyAmountText->SetText(
        Format(GetLocalizedString("PiggyBankFrenzyContributorAmount"), FormatCount(amount, {.form = CountForm::Short})));
}

void PiggyBankFrenzyView::Populate(Delegate<void()> onExpired) {
    IClanPiggyBank& clan = *GameEngine::GetService<IClanPiggyBank>();
    expiredAction = std::move(onExpired);
    const bool isFrenzy = clan.IsPiggyBankBroken();
    calmTransform->SetActive(!isFrenzy);
    frenzyTransform->SetActive(isFrenzy);
    if (!isFrenzy) return;

    chestText->SetText(FormatCount(clan.PiggyBankExtraAmount(), {.form = CountForm::Short}));
    chestTooltip->Populate(Format(GetLocalizedString("PiggyBankFrenzyTooltip"), GameSettings().ClanPiggyBankBreakBonusWindowInHours()));
    frenzyContributorParent->RemoveAllChildren();
    const List<IClanPiggyBank::Contributor> members = clan.FrenzyContributors();
    for (const IClanPiggyBank::Contributor& member : members)
        frenzyContributorTemplate->Instantiate<PiggyBankFrenzyContributorView>(frenzyContributorParent)
            ->Populate(member.Name, member.PlayerId == members.First().PlayerId, clan.ExtraAmountPerBreak());
    frenzyTimerText->Populate(clan.FrenzyEnd());
    clan.AddOnFrenzyExpiredListener({this, &PiggyBankFrenzyView::OnFrenzyExpired});
}

void PiggyBankFrenzyView::OnFrenzyExpired() {
    GameEngine::GetService<IClanPiggyBank>()->RemoveOnFrenzyExpiredListener({this, &PiggyBankFrenzyView::OnFrenzyExpired});
    std::exchange(expiredAction, {})();
}

}
