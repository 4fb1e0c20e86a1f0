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

// The base game has four rows, and a side bet that buys an "enhanced spin", such as one with extra wilds. The free game has six rows, of
// which the upper two are locked. A small extra reel brings moose, and enough of them unlock these rows.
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

    // If the player changes the bet multiplier, switches the side bet for "enhanced spins" off, so that he chooses it again at its new
    // price. Choosing that side bet also calls this function, but doesn't change the multiplier.
    void OnBettingChanged() override {
        const std::int64_t before = ActiveController()->PendingPlayerBetMultiplier();
        Base::OnBettingChanged();
        if (ActiveController()->PendingPlayerBetMultiplier() != before && BaseLogic().AdditionalBetIndex() != PlainSpin)
            SideBet::Announce(PlainSpin);
    }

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

    // Remembers where the next spin of the base game gets extra symbols if the player pays for them (an "enhanced" spin). During a free
    // game, only the reply to the last spin says where.
    void OnResultRenderCompleted() override {
        if (IsInStandardGame() || Record()->NumberOfFreeSpins == 0)
            BaseLogic().SetCurrentEHSSymbolLocations(Record()->EnhancedSpinSymbolLocations);
        Base::OnResultRenderCompleted();
    }

    // After a restart in the free game, opens the rows that were already unlocked. The meter starts without the moose of the last spin, as
    // these fly to it again.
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

    // Beside the reels, a small window with reels of its own can bring moose, which open locked rows. If the spin that has won the free
    // game has also started this window, its reels turn before the first free spin.
    void OnFreeGamesSequenceComplete() override {
        for (const auto& reel : sets["Base"]) Cast<MooseMaxTroveReelView>(reel)->ClearAllStickySymbols();
        if (Record()->MiniWindowWinInfo.empty()) return Base::OnFreeGamesSequenceComplete();
        const auto spin = Hold("the mini window", {});
        Base::OnFreeGamesSequenceComplete();
        CheckMiniWindowWin(spin);
    }

    // Animates the moose beside the reels, before the first and the last message of the free game.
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
        CallAfter(UnlockSeconds, {this, [=, this] {
                                      UpdateWaysBadgeText(Record()->OpenRows());
                                      onComplete();
                                  }});
    }

    // Opens the locks of all rows that the reply no longer lists as locked. Returns how many have opened.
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
    // For each row that can be locked: the lock over it, and its mark on the meter.
    List<Ref<Animator>> lockedRowAnimators, rowMarks;
    Ref<Label> freeGameWaysBadgeText;
    Ref<MooseMaxTroveMiniWindowView> miniWindow;
    Ref<MooseMaxTroveEnhancedSpinSelectionView> enhancedOptionSelectorView;
    Ref<Skeleton4AnimationControllerComponent> mooseSkeleton;

    FIELDS(MooseMaxTroveMachineView, BaseSlotsMachineView, baseMachine, freeMachine, freeGameReelsParent, dummyHBButton, lockedRowAnimators,
           rowMarks, freeGameWaysBadgeText, miniWindow, enhancedOptionSelectorView, mooseSkeleton)
};

// A message of the free game. Before it opens, the moose beside the reels is animated.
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
