#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/layout/UICurvedTransformLayout.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/MesaCoins/MesaCoinsSettings.h"
#include "game/machines/cash/buckets/BucketMachineView.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::MesaCoins {

using MesaCoinsSlotDataSTO = BucketSlotDataSTO;
MACHINE(MesaCoins, BucketBaseLogic, BucketFreeLogic)

// A line of paper flags that scrolls past and stops. It has a flag for each multiplier that a reel can win.
class MesaCoinsCurvedScrollerView : public UICurvedTransformScroller {
public:
    void StartScrolling() override {
        Base::StartScrolling();
        for (int i = 0; i < paperAnimators.Count(); ++i) {
            paperAnimators[i]->SetBool("IsSelected", false);
            const int multiplier = GameSettings().MesaCoinsReelRewardMultipliersList().At(i);
            paperAnimators[i]->OwnerSceneObject().Find("text")->Get<Label>()->SetText(Format("{0}x", multiplier + 1));
        }
    }
    void Select(int index) { paperAnimators[index]->SetBool("IsSelected", true); }
    const SceneObject& PaperAt(int index) const { return paperAnimators[index]->OwnerSceneObject(); }

private:
    List<Ref<Animator>> paperAnimators;

    FIELDS(MesaCoinsCurvedScrollerView, UICurvedTransformScroller, paperAnimators)
};

// In the free game, a full reel wins a multiplier for all of its coins. Paper flags with the possible multipliers roll past, and the one
// that was won flies to the reel.
class MesaCoinsMachineView : public BucketMachineView {
public:
    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        revealed.Clear();
        // Shows the multipliers of a resumed game at once, as the player has already seen how they were revealed. A new free game has none
        // yet.
        for (const int col : ReelsToReveal()) {
            ShowMultiplier(revealed.Add(col));
            for (const auto& coin : State()[col].TransferSymbolsList)
                if (coin && coin->Jackpot.empty()) AudioUtils::PlayAudioClip(GameSettings().MesaCoinsCoinDropSoundId());
        }
    }

    void PreOnAllReelsStopped() override {
        const List<int> due = ReelsToReveal();
        if (due.IsEmpty()) return Base::PreOnAllReelsStopped();
        Start(Reveal(due, Hold("the reels' multipliers", {this, [this] { Base::PreOnAllReelsStopped(); }})));
    }

protected:
    void HideReward(int col) override { RewardText(col)->SetText("1x"); }
    Routine CollectReward(int) override { co_await Seconds{1}; }

private:
    static constexpr float HiddenHeight = 950, ShownHeight = 540;

    List<int> ReelsToReveal() const {
        List<int> due;
        for (int col = 0; IsInFreeGame() && col < Buckets; ++col)
            if (State()[col].ReelRewardMultiplier > 1 && !revealed.Contains(col)) due.Add(col);
        return due;
    }

    Routine Reveal(List<int> cols, Delegate<void()> done) {
        scale.Begin(cols.Count() * ReelAt(cols.First())->NumberOfDisplayedSymbols());
        for (const int col : cols) {
            NoteProgress();
            revealed.Add(col);
            const int flag = GameSettings().MesaCoinsReelRewardMultipliersList().IndexOf(State()[col].ReelRewardMultiplier);
            if (flag >= 0) {
                Routine line = TakeFromTheLine(flag, col);
                co_await line;
            }
            Routine growth = Multiply(col);
            co_await growth;
        }
        done();
    }

    Routine TakeFromTheLine(int flag, int col) {
        constexpr float SlideSeconds = 1, ScrollSeconds = 2, SelectedSeconds = 0.5f;
        mysteryRewardPaperScroller->StartScrolling();
        AudioUtils::PlayAudioClip(GameSettings().MesaCoinsPicadoScrollingSoundId());
        Tween::MoveAnchoredY(papelPicadoParent, ShownHeight, SlideSeconds).Ease(Ease::OutCubic);
        co_await Seconds{ScrollSeconds};
        Answer<> stopped;
        mysteryRewardPaperScroller->StopScrollingAtIndex(flag, stopped);
        co_await stopped;

        mysteryRewardPaperScroller->Select(flag);
        AudioUtils::PlayAudioClip(GameSettings().MesaCoinsPicadoSelectedSoundId());
        co_await Seconds{SelectedSeconds};
        if (flag == GameSettings().MesaCoinsReelRewardMultipliersList().Count() - 1) {
            Answer<> told;
            CallOutView::Of(*this)->Tell(Format("×{0}!", State().FactorOf(col)), told);
            co_await told;
        }
        Launch(mysteryRewardPaperScroller->PaperAt(flag), RewardText(col)->OwnerSceneObject());
        co_await Seconds{flightSeconds};
        Land();
        Tween::MoveAnchoredY(papelPicadoParent, HiddenHeight, SlideSeconds).Ease(Ease::InCubic);
    }

    void ShowMultiplier(int col) { RewardText(col)->SetText(Format("{0}x", State().FactorOf(col))); }

    // Goes through the reel's coins from the top and multiplies them, one after the other. Jackpots keep their amounts.
    Routine Multiply(int col) {
        constexpr float RowSeconds = 1, RestSeconds = 0.5f;
        ShowMultiplier(col);
        AudioUtils::PlayAudioClip(GameSettings().MesaCoinsCoinRevealSoundId());
        const int rows = ReelAt(col)->NumberOfDisplayedSymbols();
        for (int row = 0; row < rows; ++row) {
            const auto coin = ReelAt(col)->HeldAt(row);
            const auto value = State().At({col, row});
            const bool grows = coin && value && value->Jackpot.empty();
            if (grows) Launch(RewardText(col)->OwnerSceneObject(), coin->SymbolImage()->OwnerSceneObject());
            co_await Seconds{flightSeconds};
            if (grows) {
                Land();
                coin->SetValue(ToText(State().WorthOf({col, row})));
                AudioUtils::PlayAudioClip(GameSettings().MesaCoinsCoinDropSoundId());
            }
            scale.PlayNext();
            co_await Seconds{RestSeconds};
        }
        co_await Seconds{(RowSeconds - flightSeconds - RestSeconds) * float(rows)};
    }

    List<int> revealed;
    // The notes that are played as coins are multiplied one by one. Each note is higher than the last. If a spin multiplies the coins of
    // several reels, the notes go on rising from reel to reel.
    RisingScale scale;

    Ref<MesaCoinsCurvedScrollerView> mysteryRewardPaperScroller;
    Ref<SceneObject> papelPicadoParent;

    FIELDS(MesaCoinsMachineView, BucketMachineView, mysteryRewardPaperScroller, papelPicadoParent)
};

namespace {

constexpr float DoorSeconds = 1;

void CloseDoor(const Ref<Animator>& door, bool isClosed) {
    door->SetBool("IsClose", isClosed);
    AudioUtils::PlayAudioClip(isClosed ? GameSettings().MesaCoinsDoorCloseSoundId() : GameSettings().MesaCoinsDoorOpenSoundId());
}

}

// A door closes, and then the message appears. After the message, the door opens and shows the free game.
class MesaCoinsFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    using BaseFreeGameIntroSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        CloseDoor(doorAnimator, true);
        CallAfter(DoorSeconds, {this, [=, this] { Base::StartSequence(owner, spins); }});
    }

protected:
    void ExecuteOnSequenceCompleteLogic() override {
        CloseDoor(doorAnimator, false);
        Base::ExecuteOnSequenceCompleteLogic();
    }

private:
    Ref<Animator> doorAnimator;

    FIELDS(MesaCoinsFreeIntroSequence, BaseFreeGameIntroSequenceView, doorAnimator)
};

// The closing message of the free game. After it, a door closes, the base game comes back behind the door, and the door opens again.
class MesaCoinsFreeOutroSequence : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Visible(freeOutroAnimator, true)},
                {Step::Message, At(0.5), OpenButton()},
                {Step::Message, At(1.5), Ready()},
                {Step::Finish, At(0), Visible(freeOutroAnimator, false)},
                {Step::Finish, At(0), Done()}};
    }

    void ExecuteOnSequenceCompleteLogic() override {
        CloseDoor(doorAnimator, true);
        const auto change = [this] {
            const Delegate<void()> giveBack = OwnerMachineView()->Hold("the door", {});
            homeViewAnimator->SetTrigger("TriggerBaseGame");
            Corvane::EndOldWin(*OwnerMachineView());
            Base::ExecuteOnSequenceCompleteLogic();
            Sequence::New(this)
                .AppendInterval(DoorSeconds)
                .AppendCallback({this, [this] { CloseDoor(doorAnimator, false); }})
                .AppendInterval(DoorSeconds)
                .AppendCallback(giveBack);
        };
        CallAfter(DoorSeconds, {this, change});
    }

private:
    Ref<Animator> doorAnimator;

    FIELDS(MesaCoinsFreeOutroSequence, BaseFreeGameOutroSequenceView, doorAnimator)
};

COMPONENT(MesaCoinsCurvedScrollerView)
COMPONENT(MesaCoinsMachineView)
COMPONENT(MesaCoinsFreeIntroSequence)
COMPONENT(MesaCoinsFreeOutroSequence)

}
