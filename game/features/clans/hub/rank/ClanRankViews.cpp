#include "game/features/clans/hub/rank/ClanRankViews.h"

#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/logo/ClanLogoView.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClanRankTooltip)
COMPONENT(ClanRankUpView)

void ClanRankTooltip::Populate(std::string_view tooltipText, Delegate<void()> whenGone, bool closesOnTap) {
    Base::Populate(tooltipText, std::move(whenGone), closesOnTap);
    RefreshTooltpContent();
}

void ClanRankTooltip::ToggleTooltip(bool toggleOn, std::string_view tooltipText) {
    Base::ToggleTooltip(toggleOn, tooltipText);
    if (toggleOn) RefreshTooltpContent(); // fills the progress bar once more, as it starts empty when it is first shown
}

void ClanRankTooltip::RefreshTooltpContent() {
    const Ptr<ClanLevelVO> next = ClansManager::NextClanLevelVo();
    const List<Ptr<StorageItemSTO>> rewards = next ? next->Rewards() : List<Ptr<StorageItemSTO>>();
    mainLabel->SetText(GetLocalizedString(next ? "ClansProgressNext" : "ClansMaxRankReached"));
    progressBar->ToggleVisibility(bool(next));
    rewardsTitle->SetActive(!rewards.IsEmpty());
    rewardsContainer->ToggleVisibility(!rewards.IsEmpty());
    if (!next) return;
    const std::int64_t points = ClansManager::CurrentClanTO()->XP;
    xpText->SetText(FormatCount(points) + " / " + FormatCount(next->XPRequired));
    progressBar->SetProgressWithoutAnimation(float(points) / float(next->XPRequired));
    rewardsContainer->Populate(rewards);
}

void ClanRankUpView::Populate(const ClanLevelVO& level) {
    rankView->Populate(level.ClanLevel);
    infoText->SetText(Format(GetLocalizedString("ClanRankNow"), GetLocalizedString(level.Title)));
    AudioUtils::PlayAudioClip(GameSettings().TrumpetWinSoundId());
    Start(Lingering());
}

Routine ClanRankUpView::Lingering() {
    co_await Seconds{5};
    Close();
}

}
