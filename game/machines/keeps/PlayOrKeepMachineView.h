#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/keeps/PlayOrKeepLogic.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane {

// Plays the animation once, and then "Alive".
void PlayThenLive(const Ref<BaseSkeletonAnimationControllerComponent>& skeleton, const std::string& animation);

// A step on the bonus game's ladder of prizes.
class BonusGameRewardView : public BaseViewComponent {
public:
    virtual void Populate(const BonusGamePayVO& payVo, BonusTier tier, std::int64_t multiplier);
    // Shows whether this reward is the highest that the player has reached (`isActive`), or lies below that one (`isPassed`).
    void UpdateState(bool isActive, bool isPassed);
    bool IsActive() const { return animator->GetBool("IsActive"); }
    int SymbolCount() const { return symbolCount; }
    const Ref<Label>& RewardText() const { return rewardText; }

private:
    int symbolCount = 0;

    Ref<Label> symbolCountText, rewardText;
    Ref<Animator> animator;

    OPTIONAL(symbolCountText)
    FIELDS(BonusGameRewardView, BaseViewComponent, symbolCountText, rewardText, animator)
};

// On this machine, the player collects symbols. With enough of them he plays a bonus game, or keeps them for a better one. The bonus game
// has its own reels and prizes, but counts as a part of the standard game (`IsInStandardGame`).
class PlayOrKeepMachineView : public BaseSlotsMachineView {
public:
    using Pays = List<Ptr<BonusGamePayVO>>;

    bool IsValidComponent() override;
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartBaseGameAudio() override;

    PlayOrKeepLogic& Logic() const { return *Cast<PlayOrKeepLogic>(BaseGameLogicController()); }
    Ptr<const PlayOrKeepSlotDataSTO> Record() const { return Logic().Data<PlayOrKeepSlotDataSTO>(); }
    // True from the start of the bonus game until its last message hides the reels.
    bool UseBonusReels() const { return sets.InUse() == BonusSet; }
    std::string BonusMusicLoopId() const { return OwnSetting(bonusMusicSetting); }
    // Whether it is time for the player to choose: to play a bonus game, or to keep on collecting for a better one. If he has won a free
    // game, that is played first.
    bool IsBonusPending() const;
    // The highest prize that the player can win now in the bonus game of this tier.
    std::int64_t GetMaxBonusGameReward(BonusTier tier) const;
    std::string GetBonusGameBadgeString(BonusTier tier) const;
    // Shows only the badge of that tier. `badges` must be in the order of the tiers.
    static void ShowBadge(const List<Ref<SceneObject>>& badges, BonusTier tier);
    // The label with the highest prize that the player has reached on the bonus game's ladder of prizes. Null if he has reached none.
    Ref<Label> ReachedReward() const;

    bool BlockCriticalButtons() const override { return IsBonusPending() || Base::BlockCriticalButtons(); }
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    // Announces the extra spins of a bonus game over the reels.
    void ShowBonusExtraSpinsSequence(Delegate<void()> done);

    // If the player has collected enough symbols for a bonus game, these three functions ask him whether he plays it now.
    void OnResultRenderCompleted() override;
    void SwitchToStandardGame() override;
    void ShowBaseMachineOnGameStart() override;

    // Called after the message in which the player chooses. `continueToBonus` says whether he plays the bonus game now. Otherwise he keeps
    // on collecting.
    void OnBonusIntroSequenceComplete(bool continueToBonus);
    void OnBonusOutroSequenceComplete() { std::exchange(onMessageGone, nullptr)(); }

protected:
    static constexpr const char *BaseSet = "Base", *BonusSet = "Bonus";

    void PopulateReels() override;
    // What the bonus games pay, from the machine's own table.
    virtual Pays BonusGamePays() const { return {}; }
    template <class Row> static Pays PaysOf() {
        Pays rows;
        for (const auto& [id, row] : GameEngine::GetAllVOs<Row>()) rows.Add(row);
        return rows;
    }

    // Called after the last spin of a bonus game, to report the whole game to analytics.
    virtual void RecordBonusGame(const std::string& tier, int /*collected*/) { Base::RecordSpinResultAnalytics(tier); }

    int NumberInCurrentMode() const;
    void UpdateMeter(int amount);
    void UpdateBonusMeter(int amount);
    // Shows the medal of the tier for which the player is collecting.
    virtual void UpdateBonusGameBadge(BonusTier tier);
    void UpdateBonusGameRewards(int currentAmount);
    // The index of the highest prize that the player has reached on the bonus game's ladder of prizes. -1 if he has reached none.
    int ReachedStep() const;
    // Called when the player has just reached `step` on the bonus game's ladder of prizes. By default, shows a message over the reels if it
    // is the last step.
    virtual void OnRewardReached(int step);
    void SetBonusGameNumberOfSpins(int spins);
    // The symbols of this spin that the player collects on a meter. By default, these are the symbols `CollectSymbolId` in the base game.
    virtual SymbolViews SymbolsToCollect() const;
    // Animates the collected symbols one after another, and adds each to the meter. If the template has a `flyItem`, that flies there from
    // the symbol.
    virtual void Collect(const SymbolViews& symbols, Delegate<void()> done);
    // Appends the `sound`, the symbol's animation, and the flight of `flyItem` from the symbol to `place`.
    void AppendFlight(const Sequence& steps, Ref<BaseReelSymbolComponent> symbol, Vec2 place, const std::string& sound);

    ReelSets sets{*this};

private:
    void ShowBonusGameIntro();
    Routine OpenChoice();
    // Fills the bonus game's meter, its list of prizes and its counter of spins, before they come into view.
    void PrepareBonusGame(int spins);
    void RestoreBonusGame();
    void EndBonusGame();
    void CollectReward();
    Pays SortedPays() const;
    void PopulateBonusGameRewards();
    void CollectOne(int number, int newSymbols);

    Delegate<void()> onMessageGone;
    RisingScale scale;

protected:
    Ref<Animator> baseMachineAnimator, bonusMachineAnimator;
    Ref<SideBetSelector> symbolSelectorView;
    Ref<SceneObject> bonusReelsContainer;
    Ref<BaseSlotGameUISequenceView> bonusOutroSequenceView;
    List<Ref<BonusGameRewardView>> bonusGameRewardTiles;
    // Marks on the bonus game's meter that show where the player reaches each prize.
    List<Ref<SceneObject>> bonusMeterMarkers;
    int bonusSpins = 0; // how many spins the bonus game starts with
    Ref<Label> bonusNumberOfSpinsText;

    Ref<Meter> collectMeter, bonusCollectMeter;
    Ref<BaseSkeletonAnimationControllerComponent> collectionMeterSkeleton, bonusCollectionMeterSkeleton;
    Ref<Label> numberText, totalText, bonusNumberText;
    // Says how many more symbols the player must collect for the bonus game's next prize, and what that prize is.
    Ref<Label> nextRewardText;
    // A medal for each tier of the bonus game, from bronze to platinum. Only that of the tier for which the player collects now is shown.
    List<Ref<SceneObject>> tierBadges;

    // The object that flies from each collected symbol to the meter. Without it, the symbols are only animated.
    Ref<SceneObject> flyItem;
    // How long the symbol is animated before the flight, and how long the flight takes.
    float launchSeconds = 0, flySeconds = 0.7f;
    // How long `flyItem` rests before it flies to the meter, and again when it has arrived.
    float pauseSeconds = 0.01f;
    Ease flyEase = Ease::InSine;
    // The name of the setting with the sounds of collected symbols, without the machine's title. The sounds are numbered: 1 is for the
    // first symbol that a spin collects, and so on up to `collectSounds`.
    std::string collectSoundSetting;
    int collectSounds = 5;
    // The name of the setting with the bonus game's music, without the machine's title.
    std::string bonusMusicSetting = "BonusGameIntroLoopSoundId";

    OPTIONAL(totalText, nextRewardText, bonusMeterMarkers, flyItem)
    FIELDS(PlayOrKeepMachineView, BaseSlotsMachineView, baseMachineAnimator, bonusMachineAnimator, symbolSelectorView, bonusReelsContainer,
           bonusOutroSequenceView, bonusGameRewardTiles, bonusMeterMarkers, bonusSpins, bonusNumberOfSpinsText, collectMeter,
           bonusCollectMeter, collectionMeterSkeleton, bonusCollectionMeterSkeleton, numberText, totalText, bonusNumberText, nextRewardText,
           tierBadges, flyItem, launchSeconds, flySeconds, pauseSeconds, flyEase, collectSoundSetting, collectSounds, bonusMusicSetting)
};

// Announces the extra spins of the bonus game like those of a free game.
class PlayOrKeepResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void ExecuteAdditionalSpinsSequence() override;
    Ref<PlayOrKeepMachineView> Machine() const { return Cast<PlayOrKeepMachineView>(parentMachineView); }

    FIELDS(PlayOrKeepResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// A symbol that can be collected. When it is, the animation `launch` plays in place of its picture.
class CollectSymbolView : public BaseReelSymbolComponent {
public:
    void Launch();
    void OnReturnedToPool() override;

private:
    void ShowStaticSymbol();

    Ref<SkeletonAnimationControllerComponent> launch;
    // Whether the last frame of `launch` stays until the reel spins. Otherwise the symbol's picture returns after the animation.
    bool staysLaunched = false;

    FIELDS(CollectSymbolView, BaseReelSymbolComponent, launch, staysLaunched)
};

}
