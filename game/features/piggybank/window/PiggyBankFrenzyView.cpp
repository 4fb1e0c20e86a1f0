#include "game/features/piggybank/window/PiggyBankFrenzyView.h"

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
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
    const IClanPiggyBank& club = *GameEngine::GetService<IClanPiggyBank>();
    expiredAction = std::move(onExpired);
    isFrenzy = club.IsPiggyBankBroken();
    calmTransform->SetActive(!isFrenzy);
    frenzyTransform->SetActive(isFrenzy);
    if (!isFrenzy) return;

    chestText->SetText(FormatCount(club.PiggyBankExtraAmount(), {.form = CountForm::Short}));
    chestTooltip->Populate(Format(GetLocalizedString("PiggyBankFrenzyTooltip"), GameSettings().ClanPiggyBankBreakBonusWindowInHours()));
    frenzyContributorParent->RemoveAllChildren();
    const List<IClanPiggyBank::Contributor> members = club.FrenzyContributors();
    for (const IClanPiggyBank::Contributor& member : members)
        frenzyContributorTemplate->Instantiate<PiggyBankFrenzyContributorView>(frenzyContributorParent)
            ->Populate(member.Name, member.PlayerId == members.First().PlayerId, club.ExtraAmountPerBreak());
    OnUpdate();
}

void PiggyBankFrenzyView::OnUpdate() {
    if (!isFrenzy) return;
    const IClanPiggyBank& club = *GameEngine::GetService<IClanPiggyBank>();
    isFrenzy = club.IsPiggyBankBroken();
    if (isFrenzy) frenzyTimerText->SetText(Format(GetLocalizedString("PiggyBankFrenzyTimer"), club.FrenzyRemainingTimeString()));
    else std::exchange(expiredAction, {})();
}

}
