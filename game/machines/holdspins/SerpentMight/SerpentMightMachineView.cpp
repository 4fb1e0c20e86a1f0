#include "game/machines/holdspins/SerpentMight/SerpentMightMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightSettings.h"

namespace Com::Velquor::Corvane::SerpentMight {

namespace {
using View = SerpentMightMachineView;
}

// Shows the multiplier of a free spin before its wins.
class SerpentMightResultsRenderer : public BaseRespinResultRenderer {
public:
    std::string IncrementStopSoundId() const override { return GameSettings().SerpentMightFeaturesIncrementStopSoundId(); }

protected:
    void ExecutePreHighlightAll() override {
        const bool isMultiplied =
            parentMachineView->IsInFreeGame() && parentMachineView->Data<SerpentMightSlotDataSTO>()->RewardMultiplier > 1;
        if (isMultiplied) Cast<View>(parentMachineView)->ShowMultiplier(Continuation());
        else Base::ExecutePreHighlightAll();
    }

    FIELDS(SerpentMightResultsRenderer, BaseRespinResultRenderer)
};

COMPONENT(SerpentMightMachineView)
COMPONENT(SerpentMightResultsRenderer)

void View::OnPopulate() {
    for (const auto& [id, prize] : GameEngine::GetAllVOs<SerpentMightPrizeWeightVO>())
        fillerValues.Ensure(prize->JPType.empty() ? ToText(prize->Value) : prize->JPType) += prize->NonWinWeight;
    Base::OnPopulate();
}

std::string View::IncrementLoopId() const { return IsInFreeGame() ? GameSettings().SerpentMightFeaturesIncrementLoopSoundId() : ""; }

// If the third reel turns golden, the reels wait for their result until the serpent has coiled around that reel.
void View::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    if (Data()->ReelsSetId != GameSettings().SerpentMightGoldFeatureReelSetId()) return Base::OnSpinResultReadyEvent(event);
    handResultOver = Hold("the golden reel", {this, [=, this] { Base::OnSpinResultReadyEvent(event); }});
    goldFeatureAnimator->SetTrigger("TriggerFeature");
}

void View::OnGoldFeaturePlayAudioAnimationEvent() { AudioUtils::PlayAudioClip(GameSettings().SerpentMightGoldOrbsFeatureSoundId()); }

void View::OnGoldFeatureReelSwapAnimationEvent() {
    if (const auto reel = Reels().At(GoldenReel)) reel->SetReelDisplayedSymbols();
    std::exchange(handResultOver, {})();
}

bool View::RequestSpin() {
    const bool isRequested = Base::RequestSpin();
    if (IsInFreeGame()) freeGameMultiplierAnimator->SetBool("isShowing", false);
    return isRequested;
}

void View::ShowMultiplier(Delegate<void()> onShown) {
    onMultiplierShown = std::move(onShown);
    freeGameMultiplierText->SetText(Format("x{0}", Data<SerpentMightSlotDataSTO>()->RewardMultiplier));
    freeGameMultiplierAnimator->SetBool("isShowing", true);
    AudioUtils::PlayAudioClip(GameSettings().SerpentMightFGMultiplierSoundId());
}

void View::OnFreeGameEnded() {
    freeGameMultiplierAnimator->SetBool("isShowing", false);
    Base::OnFreeGameEnded();
}

}
