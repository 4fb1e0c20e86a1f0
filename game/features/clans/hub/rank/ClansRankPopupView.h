#pragma once
#include "game/features/clans/ClansRecords.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Pelmont {
class BaseLevelProgressBars;
}

namespace Com::Velquor::Corvane {

class ClanRankTooltip;
class ClanRankView;

// A line of the table that compares the ranks: one benefit, and what each of the four ranks gets of it.
class ClansRankBenefitTileView : public BaseViewComponent {
public:
    void Populate(const ClanBenefitsVO& benefit);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && rankMarks.Count() == 4 && rankText.Count() == 4; }

private:
    Ref<Label> benefitText;
    List<Ref<SceneObject>> rankMarks;
    List<Ref<Label>> rankText;

    FIELDS(ClansRankBenefitTileView, BaseViewComponent, benefitText, rankMarks, rankText)
};

// A popup about the clan's rank, with three tabs: whether the clan will keep its rank, what the ranks bring, and how they work.
class ClansRankPopupView : public FeatureWindowView {
public:
    void Populate();
    // The key of the text that tells whether the clan's points are enough to keep its rank in the next cycle.
    static const char* StatusKeyOf(const ClanTO& clan, std::int64_t pointsToKeepLevel);

private:
    List<std::pair<Ref<WindowTab>, Ref<SceneObject>>> Tabs() const;
    void ShowTab(const Ref<WindowTab>& open);
    void PopulateStatusTabContent();
    void PopulateBenefitsTabContent();

    Ref<WindowTab> statusTabButton, benefitsTabButton, detailsTabButton;
    Ref<SceneObject> statusTabContent, benefitsTabContent, detailsTabContent, benefitsTileParent;
    Ref<ClanRankView> emblem;
    Ref<BaseLevelProgressBars> progressBars;
    Ref<Label> currentPointsText, detailsText;
    Ref<SimpleCountdownTimer> statusText;
    Ref<ClanRankTooltip> rankTooltip;
    Ptr<Template> benefitsTileTemplate, benefitsSeparatorTemplate;

    FIELDS(ClansRankPopupView, FeatureWindowView, statusTabButton, benefitsTabButton, detailsTabButton, statusTabContent,
           benefitsTabContent, detailsTabContent, benefitsTileParent, emblem, progressBars, currentPointsText, statusText, detailsText,
           rankTooltip, benefitsTileTemplate, benefitsSeparatorTemplate)
};

}
