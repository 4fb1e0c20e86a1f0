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
    // The highest step that is reached is active, and those below it are passed.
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

// The view of a machine whose symbols fill a meter. When that reaches a tier, the player plays its bonus game or keeps on collecting; see
// PlayOrKeepLogic. The bonus game has reels, a meter and a ladder of its own, while the game mode stays Standard.
class PlayOrKeepMachineView : public BaseSlotsMachineView {
public:
    using Pays = List<Ptr<BonusGamePayVO>>;

    bool IsValidComponent() override;
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartBaseGameAudio() override;

    PlayOrKeepLogic& Logic() const { return *Cast<PlayOrKeepLogic>(BaseGameLogicController()); }
    Ptr<const PlayOrKeepSlotDataSTO> Record() const { return Logic().Data<PlayOrKeepSlotDataSTO>(); }
    // True from the player's choice until the outro hides the bonus game's reels.
    bool UseBonusReels() const { return sets.InUse() == BonusSet; }
    std::string BonusMusicLoopId() const { return OwnSetting(bonusMusicSetting); }
    // Whether the choice comes next. With a target that is reached in a free game, or together with one, it waits for that game's end.
    bool IsBonusPending() const;
    // The most that a tier's bonus game can pay now.
    std::int64_t GetMaxBonusGameReward(BonusTier tier) const;
    std::string GetBonusGameBadgeString(BonusTier tier) const;
    // Of badges in the order of the tiers.
    static void ShowBadge(const List<Ref<SceneObject>>& badges, BonusTier tier);
    // The prize of the step that the ladder has reached; empty below its first step.
    Ref<Label> ReachedReward() const;

    bool BlockCriticalButtons() const override { return IsBonusPending() || Base::BlockCriticalButtons(); }
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    // Calls the extra spins of a bonus game over the reels.
    void ShowBonusExtraSpinsSequence(Delegate<void()> done);

    // A choice that is due comes after the spin or the free game, or as the machine opens.
    void OnResultRenderCompleted() override;
    void SwitchToStandardGame() override;
    void ShowBaseMachineOnGameStart() override;

    // What the sequences call back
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

    // Tells analytics of a whole bonus game, in its last spin.
    virtual void RecordBonusGame(const std::string& tier, int /*collected*/) { Base::RecordSpinResultAnalytics(tier); }

    // The meters
    int NumberInCurrentMode() const;
    void UpdateMeter(int amount);
    void UpdateBonusMeter(int amount);
    // Shows the medal of the tier that is collected for.
    virtual void UpdateBonusGameBadge(BonusTier tier);
    void UpdateBonusGameRewards(int currentAmount);
    // The step that the bonus game's ladder has reached, from 0; -1 below its first step.
    int ReachedStep() const;
    // Called as the ladder has just reached that step. The last step is called out.
    virtual void OnRewardReached(int step);
    void SetBonusGameNumberOfSpins(int spins);
    // What the last spin has landed for a meter. Here: the symbols that the machine collects.
    virtual SymbolViews SymbolsToCollect() const;
    // One after the other, the symbols send what they hold to the meter.
    virtual void Collect(const SymbolViews& symbols, Delegate<void()> done);
    // Appends the symbol's own show, and then the flight of what it sends to `place`. `sound` is heard first.
    void AppendFlight(const Sequence& steps, Ref<BaseReelSymbolComponent> symbol, Vec2 place, const std::string& sound);

    ReelSets sets{*this};

private:
    void ShowBonusGameIntro();
    Routine OpenChoice();
    // Fills the bonus game's meters, before its part of the screen is seen.
    void PrepareBonusGame(int spins);
    void RestoreBonusGame();
    void EndBonusGame();
    void CollectReward();
    Pays SortedPays() const;
    void PopulateBonusGameRewards();
    void CollectOne(int number, int newSymbols);

    Delegate<void()> onMessageGone;
    RisingScale row;

protected:
    Ref<Animator> baseMachineAnimator, bonusMachineAnimator;
    Ref<SideBetSelector> symbolSelectorView;
    Ref<SceneObject> bonusReelsContainer;
    Ref<BaseSlotGameUISequenceView> bonusOutroSequenceView;
    List<Ref<BonusGameRewardView>> bonusGameRewardTiles;
    // On the bonus meter, where its ladder's steps are.
    List<Ref<SceneObject>> bonusMeterMarkers;
    int bonusSpins = 0; // that the bonus game starts with
    Ref<Label> bonusNumberOfSpinsText;

    Ref<Meter> collectMeter, bonusCollectMeter;
    Ref<BaseSkeletonAnimationControllerComponent> collectionMeterSkeleton, bonusCollectionMeterSkeleton;
    Ref<Label> numberText, totalText, bonusNumberText;
    // How many more the next step of the ladder takes, and what it pays.
    Ref<Label> nextRewardText;
    // The medals, by tier.
    List<Ref<SceneObject>> tierBadges;

    // Flies from a symbol to the meter's skeleton.
    Ref<SceneObject> flyItem;
    // How long the symbol's own show goes on before the flight, and the flight itself.
    float launchSeconds = 0, flySeconds = 0.7f;
    // The pause before and after each flight.
    float pauseSeconds = 0.01f;
    Ease flyEase = Ease::InSine;
    // The name of a setting without the title, and how many sounds that is the prefix of.
    std::string collectSoundSetting;
    int collectSounds = 5;
    // A further setting: the music of the bonus game.
    std::string bonusMusicSetting = "BonusGameIntroLoopSoundId";

    OPTIONAL(totalText, nextRewardText, bonusMeterMarkers, flyItem)
    FIELDS(PlayOrKeepMachineView, BaseSlotsMachineView, baseMachineAnimator, bonusMachineAnimator, symbolSelectorView, bonusReelsContainer,
           bonusOutroSequenceView, bonusGameRewardTiles, bonusMeterMarkers, bonusSpins, bonusNumberOfSpinsText, collectMeter,
           bonusCollectMeter, collectionMeterSkeleton, bonusCollectionMeterSkeleton, numberText, totalText, bonusNumberText, nextRewardText,
           tierBadges, flyItem, launchSeconds, flySeconds, pauseSeconds, flyEase, collectSoundSetting, collectSounds, bonusMusicSetting)
};

// Lets the extra spins of the bonus game be announced.
class PlayOrKeepResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void ExecuteAdditionalSpinsSequence() override;
    Ref<PlayOrKeepMachineView> Machine() const { return Cast<PlayOrKeepMachineView>(parentMachineView); }

    FIELDS(PlayOrKeepResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// A symbol that can be collected: its `launch` plays in its place.
class CollectSymbolView : public BaseReelSymbolComponent {
public:
    void Launch();
    void OnReturnedToPool() override;

private:
    void ShowStaticSymbol();

    Ref<SkeletonAnimationControllerComponent> launch;
    // What is left of the symbol when it has let go stays until its reel turns.
    bool staysLaunched = false;

    FIELDS(CollectSymbolView, BaseReelSymbolComponent, launch, staysLaunched)
};

}
