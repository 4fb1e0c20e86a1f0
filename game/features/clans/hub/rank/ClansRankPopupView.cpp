#include "game/features/clans/hub/rank/ClansRankPopupView.h"

#include "engine/core/text/Parse.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/clans/hub/rank/ClanRankViews.h"
#include "game/features/clans/logo/ClanLogoView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansRankBenefitTileView)
COMPONENT(ClansRankPopupView)

void ClansRankBenefitTileView::Populate(const ClanBenefitsVO& benefit) {
    benefitText->SetText(GetLocalizedString(benefit.Title));
    const BenefitTypeEnum type = benefit.Type();
    for (int i = 0; const std::string& value : benefit.RankStrings()) {
        const std::optional<bool> isGranted = type == BenefitTypeEnum::Checkmark ? Parse::Bool(value) : false;
        if (!isGranted)
            GameEngine::LogError("<color=maroon>Failed to parse benefit string {0} Rank {1} to a boolean.</color>", benefit.Id, i + 1);
        rankMarks[i]->SetActive(isGranted.value_or(false));
        rankText[i]->OwnerSceneObject().SetActive(type != BenefitTypeEnum::Checkmark);
        if (type == BenefitTypeEnum::Percent) rankText[i]->SetText(ToText(float(Parse::Double(value).value_or(0) * 100)) + "%");
        if (type == BenefitTypeEnum::Number) rankText[i]->SetText(FormatCount(Parse::Int(value).value_or(0)));
        ++i;
    }
}

void ClansRankPopupView::Populate() {
    for (const auto& [tab, content] : Tabs()) AddTab(tab, {this, [this, tab] { ShowTab(tab); }});
    ShowTab(statusTabButton);
    PopulateStatusTabContent();
    PopulateBenefitsTabContent();
    detailsText->SetText(Format(GetLocalizedString("ClansDetails2"), GameSettings<ClansSettings>().ClanXPResetDurationInDays()));
    rankTooltip->Populate("");
    GameEngine::AddEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &ClansRankPopupView::PopulateStatusTabContent});
}

List<std::pair<Ref<WindowTab>, Ref<SceneObject>>> ClansRankPopupView::Tabs() const {
    return {{statusTabButton, statusTabContent}, {benefitsTabButton, benefitsTabContent}, {detailsTabButton, detailsTabContent}};
}

void ClansRankPopupView::ShowTab(const Ref<WindowTab>& open) {
    ShowAsOpen(open);
    for (const auto& [tab, content] : Tabs()) content->SetActive(tab == open);
}

const char* ClansRankPopupView::StatusKeyOf(const ClanTO& clan, std::int64_t pointsToKeepLevel) {
    if (clan.Level <= 1) return clan.XP < 1 ? "ClansStatusPoints0Level0" : "ClansStatusLevel0";
    if (clan.XP >= pointsToKeepLevel) return "ClansStatusMaintain";
    return clan.XP < 1 ? "ClansStatusPoints0" : "ClansStatusNoMaintain";
}

void ClansRankPopupView::PopulateStatusTabContent() {
    progressBars->Refresh();
    const Ptr<ClanLevelVO> level = ClansManager::CurrentClanLevelVo();
    if (!level) return;
    const ClanTO& clan = *ClansManager::CurrentClanTO();
    emblem->Populate(clan.Level);
    currentPointsText->SetText(FormatCount(clan.XP));
    const std::string key = StatusKeyOf(clan, level->XPRequired);
    const std::string detail = key == "ClansStatusMaintain" ? ToText(GameSettings<ClansSettings>().ClanXPResetDurationInDays())
                               : clan.ClanLevelVOByPoints   ? GetLocalizedString(clan.ClanLevelVOByPoints->Title)
                                                            : "";
    statusText->SetSentence(Format(GetLocalizedString(key), "{0}", detail));
    statusText->Populate(DateTime::FromUnixMilliseconds(clan.LevelResetTime));
}

void ClansRankPopupView::PopulateBenefitsTabContent() {
    benefitsTileParent->RemoveAllChildren();
    List<Ptr<ClanBenefitsVO>> benefits = GameEngine::GetVOList<ClanBenefitsVO>();
    benefits.Sort([](const auto& a, const auto& b) { return a->Order < b->Order; });
    for (const Ptr<ClanBenefitsVO>& benefit : benefits) {
        const auto tile = benefitsTileTemplate->Instantiate<ClansRankBenefitTileView>(benefitsTileParent);
        tile->OwnerSceneObject().SetName(benefit->Id);
        tile->Populate(*benefit);
        if (benefit != benefits.Last()) benefitsSeparatorTemplate->Instantiate(benefitsTileParent);
    }
}

}
