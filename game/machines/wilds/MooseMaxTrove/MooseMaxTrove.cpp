#include "engine/core/text/Parse.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveLogic.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveMiniWindow.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveReels.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSelector.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSettings.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

// The base game has four rows, and a side bet on enhanced spins. The free game has six rows. Its upper two are locked until the mini window
// has brought enough moose.
class MooseMaxTroveMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return lockedRowAnimators.Count() == LockableRows && Base::IsValidComponent(); }

    void OnPopulate() override {
        Base::OnPopulate();
        if (Record()) BaseLogic().SetCurrentEHSSymbolLocations(Record()->EnhancedSpinSymbolLocations);
        miniWindow->Populate(this);
        dummyHBButton->SetActive(!IsInvitational());
        enhancedOptionSelectorView->Populate(this);
    }

    // Turns the enhanced spin off if the bet multiplier changes. Choosing an enhanced spin also changes the bet, but not its multiplier.
    void OnBettingChanged() override {
        const std::int64_t before = ActiveController()->PendingPlayerBetMultiplier();
        Base::OnBettingChanged();
        if (ActiveController()->PendingPlayerBetMultiplier() != before && BaseLogic().AdditionalBetIndex() != PlainSpin)
            SideBet::Announce(PlainSpin);
    }

    // A spin

    void StartSpin() override {
        Base::StartSpin();
        if (!IsInStandardGame()) return;
        const auto [cells, symbolId] = BaseLogic().CurrentExtras();
        for (const auto& cover : StickyMap(Reels()).Stick(cells, symbolId)) Cast<MooseMaxTroveReelSymbolView>(cover)->FadeInAsSticky();
    }

    void PreOnAllReelsStopped() override {
        const auto goOn = Hold("the landing and the mini window", {this, [this] { Base::PreOnAllReelsStopped(); }});
        CallAfter(LANDING_ANIM_DUR, {this, [=, this] { CheckMiniWindowWin(goOn); }});
    }

    // In a free game, only the last reply says where the base game's next extra symbols lie.
    void OnResultRenderCompleted() override {
        if (IsInStandardGame() || Record()->NumberOfFreeSpins == 0)
            BaseLogic().SetCurrentEHSSymbolLocations(Record()->EnhancedSpinSymbolLocations);
        Base::OnResultRenderCompleted();
    }

    // The free game

    // After a restart, the rows that were unlocked are open. The mini window will show the last spin's moose again, so the meter starts
    // without these.
    void ShowMode(MachineMode mode) override {
        sets.Use(mode);
        mooseSkeleton->Play("Idle", {}, {}, true);
        if (mode != MachineMode::Free) return;
        for (const auto& lock : lockedRowAnimators) lock->SetBool("IsVisible", true);
        for (const auto& mark : rowMarks) mark->SetBool("IsOpen", false);
        miniWindow->Reset();
        UpdateWaysBadgeText(IsResuming() ? Record()->OpenRows() : MooseMaxTroveSlotDataSTO::NUM_INIT_ROWS);
        if (!IsResuming()) return;
        UnlockRows(*Record());
        miniWindow->UpdateMooseCountersOnResume(
            Saturate::ToInt(std::int64_t(Record()->AccumulatedGoldenMooseCount) - Parse::Int(Record()->MiniWindowWinInfo).value_or(0)));
    }

    // If the spin that has won the free game has also won a turn of the mini window, the first free spin waits for that.
    void OnFreeGamesSequenceComplete() override {
        for (const auto& reel : sets["Base"]) Cast<MooseMaxTroveReelView>(reel)->ClearAllStickySymbols();
        if (Record()->MiniWindowWinInfo.empty()) return Base::OnFreeGamesSequenceComplete();
        const auto spin = Hold("the mini window", {});
        Base::OnFreeGamesSequenceComplete();
        CheckMiniWindowWin(spin);
    }

    // The moose's animation, which comes before the intro and the outro

    void PlayKeyArt(Delegate<void()> then) {
        mooseSkeleton->Play("feature_1");
        Sequence::New(this)
            .AppendInterval(0.6f)
            .AppendCallback({this, [this] { mooseSkeleton->Play("feature_2", {}, {}, true); }})
            .AppendInterval(1)
            .AppendCallback(std::move(then));
    }

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        sets.Add("Base", Reels(), reelsContainer, baseMachine);
        sets.Add("Free", *FreeGameLogicController(), freeGameReelsParent, freeMachine);
    }

private:
    static constexpr int LockableRows = MooseMaxTroveSlotDataSTO::NUM_MAX_ROWS - MooseMaxTroveSlotDataSTO::NUM_INIT_ROWS;
    static constexpr float LANDING_ANIM_DUR = 0.5f, UnlockSeconds = 1;

    Ptr<const MooseMaxTroveSlotDataSTO> Record() const { return Data<MooseMaxTroveSlotDataSTO>(); }
    MooseMaxTroveBaseGameLogicController& BaseLogic() const {
        return *Cast<MooseMaxTroveBaseGameLogicController>(BaseGameLogicController());
    }

    void CheckMiniWindowWin(Delegate<void()> onComplete) {
        const auto data = Record();
        if (data->MiniWindowWinInfo.empty() || !IsInFreeGame()) return onComplete();
        miniWindow->AnimateMiniWindowSpin(data->MiniWindowWinInfo, data->AccumulatedGoldenMooseCount,
                                          {this, [=, this] {
                                               UpdateLockStatus({this, [=, this] { TellOfFullMeter(onComplete); }});
                                           }});
    }

    void TellOfFullMeter(Delegate<void()> onComplete) {
        const std::int64_t full = GameSettings().MooseMaxTroveMaxMooseCountForMeter(), now = Record()->AccumulatedGoldenMooseCount;
        if (now < full || now - Parse::Int(Record()->MiniWindowWinInfo).value_or(0) >= full) return onComplete();
        CallOutView::Of(*this)->Tell(GetLocalizedString("MooseMaxTroveGoldenHerd"), std::move(onComplete), miniWindow->EndOfMeter());
    }

    void UpdateLockStatus(Delegate<void()> onComplete) {
        const int unlocked = UnlockRows(*Record());
        if (unlocked == 0) return onComplete();
        for (int i = 0; i < unlocked; ++i) AudioUtils::PlayAudioClip(GameSettings().MooseMaxTroveRowUnlockSoundId());
        Tween::After(UnlockSeconds, {this, [=, this] {
                                         UpdateWaysBadgeText(Record()->OpenRows());
                                         onComplete();
                                     }});
    }

    // Returns how many rows it has unlocked.
    int UnlockRows(const MooseMaxTroveSlotDataSTO& record) {
        int unlocked = 0;
        for (int row = 0; row < LockableRows; ++row) {
            if (record.LockedRows.Contains(row) || !lockedRowAnimators[row]->GetBool("IsVisible")) continue;
            lockedRowAnimators[row]->SetBool("IsVisible", false);
            rowMarks[row]->SetBool("IsOpen", true);
            ++unlocked;
        }
        return unlocked;
    }

    void UpdateWaysBadgeText(int rows) { freeGameWaysBadgeText->SetText(GetLocalizedString(Format("MooseMaxTrove{0}RowsWays", rows))); }

    ReelSets sets{*this};

    Ref<SceneObject> baseMachine, freeMachine, freeGameReelsParent, dummyHBButton;
    // Both by row: the lock over it, and its mark on the meter.
    List<Ref<Animator>> lockedRowAnimators, rowMarks;
    Ref<Label> freeGameWaysBadgeText;
    Ref<MooseMaxTroveMiniWindowView> miniWindow;
    Ref<MooseMaxTroveEnhancedSpinSelectionView> enhancedOptionSelectorView;
    Ref<Skeleton4AnimationControllerComponent> mooseSkeleton;

    FIELDS(MooseMaxTroveMachineView, BaseSlotsMachineView, baseMachine, freeMachine, freeGameReelsParent, dummyHBButton, lockedRowAnimators,
           rowMarks, freeGameWaysBadgeText, miniWindow, enhancedOptionSelectorView, mooseSkeleton)
};

// A message that comes after the animation of the moose.
template <class View> class AfterTheMoose : public View {
public:
    using View::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t number) override {
        Cast<MooseMaxTroveMachineView>(owner)->PlayKeyArt({this, [=, this] { View::StartSequence(owner, number); }});
    }

    FIELDS(AfterTheMoose, View)
};

PLAIN_VIEW(MooseMaxTroveFreeIntroSequence, AfterTheMoose<BaseFreeGameIntroSequenceView>)
PLAIN_VIEW(MooseMaxTroveFreeOutroSequence, AfterTheMoose<BaseFreeGameOutroSequenceView>)
COMPONENT(MooseMaxTroveMachineView)

}
