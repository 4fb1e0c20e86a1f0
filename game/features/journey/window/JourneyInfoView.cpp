#include "game/features/journey/window/JourneyInfoView.h"

#include "game/features/journey/JourneyManager.h"
#include "game/features/journey/JourneyNotices.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

COMPONENT(JourneyClaimView)
COMPONENT(JourneyInfoView)

namespace {

void OpenClaimPopup(const Ref<SceneObject>& window) {
    const auto popup = PlayerHomeView::GetViewFromAvailableResources<JourneyClaimView>("JourneyModal_Claim");
    if (!popup) return;
    popup->OwnerSceneObject().SetParentAndResetTransform(window);
    popup->Populate();
}

}

void JourneyClaimView::Populate() {
    GameEngine::AddEventListener(JourneyEvents::JourneyClaimAll, {this, &JourneyClaimView::Close});
    Base::Populate({.Rewards = Journey().PlayerJourneyData()->UnclaimedRewardList}, {});
}

void JourneyClaimView::OnClaimClicked() { Journey().ClaimAll(); }

void JourneyInfoView::Populate(Ref<SceneObject> window, Delegate<void()> leadToGames) {
    const Ptr<JourneyLocation> location = Journey().CurrentLocation();
    progressBar->SetProgress(float(location->Progress) / float(std::max<std::int64_t>(location->TriggerAmount, 1)));
    progressText->SetText(Format("{0}/{1}", FormatCount(location->Progress), FormatCount(location->TriggerAmount)));
    currentTaskText->SetText(GetLocalizedString("JourneyCurrentTaskPrefix") + location->FormattedDescription());
    ShowJourneyKeyArt(keyArt, location->GameId);
    objectiveButton->SetOnClick({this, [location] { JourneyManager::LoadCasinoGameForLocation(*location); }});
    objectiveButton->OwnerSceneObject().SetActive(!location->GameId.empty());
    gamesButton->SetOnClick(std::move(leadToGames));
    RefreshTask();

    RefreshUnclaimed();
    claimAllButton->SetOnClick({this, [window] { OpenClaimPopup(window); }});
    GameEngine::AddEventListener(JourneyEvents::JourneyClaimAll, {this, &JourneyInfoView::RefreshUnclaimed});
    rewards->Populate(Journey().RewardsToWin(*location));
}

void JourneyInfoView::RefreshTask() {
    const JourneyLocation& location = *Journey().CurrentLocation();
    // the current location can only be complete if it is the map's last one
    const bool isDone = location.IsComplete();
    const bool isOpen = Journey().IsJourneyActive();
    currentTaskText->OwnerSceneObject().SetActive(!isDone && isOpen);
    allDoneText->OwnerSceneObject().SetActive(isDone);
    endedText->OwnerSceneObject().SetActive(!isDone && !isOpen);
    objectiveButton->SetInteractable(isOpen);
    gamesButton->SetInteractable(isOpen);
    gamesButton->OwnerSceneObject().SetActive(!isDone && location.GameId.empty());
}

void JourneyInfoView::RefreshUnclaimed() {
    unclaimedRewardsText->SetText(FormatCount(Journey().UnclaimedRewards()));
    unclaimedRewardsAnimator->SetTrigger("Pop");
    claimAllButton->SetInteractable(Journey().UnclaimedRewards() > 0);
}

}
