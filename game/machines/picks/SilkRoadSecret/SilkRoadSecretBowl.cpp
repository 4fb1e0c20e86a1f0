/*
 * Animates the coins that fly from the wilds into the bowl and chooses how full the bowl looks.
 * `Collect` starts a routine that takes the wilds one at a time, lets the heap grow by at most one
 * step, stores the new count and calls `done`. Count and look are separate: the look can lag
 * behind, and `Empty` resets the look alone.
 */
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretBowl.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretSettings.h"

namespace Com::Velquor::Corvane::SilkRoadSecret {

// The wild. In the base game, it lights up while a coin flies from it into the bowl.
class SilkRoadSecretReelSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleCollectingLook(bool isOn) { collectingLook->SetActive(isOn); }

private:
    Ref<SceneObject> collectingLook;

    FIELDS(SilkRoadSecretReelSymbolView, BaseReelSymbolComponent, collectingLook)
};

COMPONENT(SilkRoadSecretReelSymbolView)
COMPONENT(SilkRoadSecretBowl)

constexpr float CoinWaitSeconds = 1, CoinFlightSeconds = 0.5f, CollectionPauseSeconds = 0.5f;

SilkRoadSecretBowl::CoinStackState SilkRoadSecretBowl::LookOf(int coins) {
    using enum CoinStackState;
    // So 10 coins are still `OneQuarter`, 11 to 49 are `Half`, 50 to 99 `ThirdQuarter`, and 100 or
    // more `Full`.
    return coins <= 0 ? Empty : coins <= 10 ? OneQuarter : coins < 50 ? Half : coins < 100 ? ThirdQuarter : Full;
}

void SilkRoadSecretBowl::Populate(int coins) {
    Jingle();
    tempCoinCountInBowl = coins;
    // Doesn't reach the animator until `ShowCoinStack` is called.
    currentCoinStackState = LookOf(coins);
}

void SilkRoadSecretBowl::Collect(SymbolViews wilds, int coinsAfter, Delegate<void()> done) {
    Routines::Start(RunCollection(std::move(wilds), coinsAfter, std::move(done)));
}

Routine SilkRoadSecretBowl::RunCollection(SymbolViews wilds, int coinsAfter, Delegate<void()> done) {
    SceneObject& coin = collectionFxAnimator->OwnerSceneObject();
    for (const auto& symbol : wilds) {
        const auto wild = Cast<SilkRoadSecretReelSymbolView>(symbol);
        wild->ToggleCollectingLook(true);
        wild->ToggleAnimation(true);
        coin.SetWorldPosition(wild->SymbolImage()->OwnerSceneObject().WorldPosition());
        coin.SetActive(true);
        collectionFxAnimator->SetTrigger("Collect");
        Answer<> arrival;
        Tween::MoveWorld(&coin, collectionTarget->WorldPosition(), CoinFlightSeconds).Delay(CoinWaitSeconds).OnComplete(arrival);
        AudioUtils::PlayAudioClip(GameSettings().SilkRoadSecretWildCollectSoundId(), CoinWaitSeconds);
        // The wilds share one coin object, so the next must wait. At 1.5 seconds each, three wilds
        // and the final pause take 5 seconds.
        co_await arrival;
        coin.SetActive(false);
        Jingle();
        wild->ToggleCollectingLook(false);
    }
    co_await Seconds(CollectionPauseSeconds);

    // Adds the wilds to the old count, because `coinsAfter` can be 0 if the spin has won the pick
    // game.
    const CoinStackState look = LookOf(Saturate::ToInt(std::int64_t(tempCoinCountInBowl) + wilds.Count()));
    if (look != currentCoinStackState && currentCoinStackState != CoinStackState::Full) {
        // If 12 wilds fall into an empty bowl, `look` is `Half`, but the heap grows to
        // `OneQuarter`, and a later collection can catch up. The check for `Full` keeps the number
        // from passing the last state.
        UpdateCoinStack(CoinStackState(int(currentCoinStackState) + 1));
        AudioUtils::PlayAudioClip(GameSettings().SilkRoadSecretBowlGrowSoundId());
    }
    tempCoinCountInBowl = coinsAfter;
    done();
}

void SilkRoadSecretBowl::Jingle() {
    coinSkeleton->SetAnimation(0, "CoinsCollect");
    bowlSkeleton->SetAnimation(0, "Grow");
}

void SilkRoadSecretBowl::UpdateCoinStack(CoinStackState look) {
    currentCoinStackState = look;
    ShowCoinStack();
}

// The states count from 1, so `Half` sends "State3".
void SilkRoadSecretBowl::ShowCoinStack() { coinAnimator->SetTrigger(Format("State{0}", int(currentCoinStackState))); }

}
