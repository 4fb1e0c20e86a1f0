#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/clans/ClansRecords.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Pelmont {
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

class ClanRankView;
class RewardStripView;

// Shows how many points the clan needs for its next rank, and the rewards of that rank.
class ClanRankTooltip : public BaseTooltip {
public:
    void Populate(std::string_view tooltipText, Delegate<void()> whenGone = {}, bool closesOnTap = true) override;
    void ToggleTooltip(bool toggleOn, std::string_view tooltipText = {}) override;

private:
    void RefreshTooltpContent();

    Ref<Label> mainLabel, xpText;
    Ref<BaseProgressBar> progressBar;
    Ref<SceneObject> rewardsTitle;
    Ref<RewardStripView> rewardsContainer;

    FIELDS(ClanRankTooltip, BaseTooltip, mainLabel, xpText, progressBar, rewardsTitle, rewardsContainer)
};

// Celebrates the clan's new rank. The view closes itself after some seconds.
class ClanRankUpView : public BaseWindowView {
public:
    void Populate(const ClanLevelVO& level);

private:
    Routine Lingering();

    Ref<Label> infoText;
    Ref<ClanRankView> rankView;

    FIELDS(ClanRankUpView, BaseWindowView, infoText, rankView)
};

}
