#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/layout/UICurvedTransformLayout.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/MesaCoins/MesaCoinsSettings.h"
#include "game/machines/cash/buckets/BucketMachineView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::MesaCoins {

using MesaCoinsSlotDataSTO = BucketSlotDataSTO;
MACHINE(MesaCoins, BucketBaseLogic, BucketFreeLogic)

// The flags on the line, one for each multiplier that a reel can win.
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

// In the free game a full reel wins a multiplier, which a line of flags reveals, and all of its coins grow by it.
class MesaCoinsMachineView : public BucketMachineView {
public:
    void PreOnAllReelsStopped() override {
        const List<int> due = ReelsToReveal();
        if (due.IsEmpty()) return Base::PreOnAllReelsStopped();
        Reveal(due, Hold("the reels' multipliers", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    }

    void OnFreeGamesSequenceComplete() override {
        revealed.Clear();
        Base::OnFreeGamesSequenceComplete();
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        for (const int col : ReelsToReveal()) {
            revealed.Add(col);
            ShowMultiplier(col);
            for (const auto& coin : State()[col].TransferSymbolsList)
                if (coin && coin->Jackpot.empty()) PlaySound("CoinDropSoundId");
        }
    }

protected:
    void HideReward(int col) override { RewardText(col)->SetText("1x"); }
    void AppendReward(const Sequence& steps, int) override { steps.AppendInterval(1); }

private:
    static constexpr float SlideSeconds = 1, ScrollSeconds = 2, SelectedSeconds = 0.5f, MultipliedSeconds = 0.5f;
    static constexpr float HiddenHeight = 950, ShownHeight = 540;

    List<int> ReelsToReveal() const {
        List<int> due;
        for (int col = 0; IsInFreeGame() && col < Buckets; ++col)
            if (State()[col].ReelRewardMultiplier > 1 && !revealed.Contains(col)) due.Add(col);
        return due;
    }

    void Reveal(List<int> cols, Delegate<void()> done) {
        if (cols.IsEmpty()) return done();
        NoteProgress();
        const int col = revealed.Add(cols.TakeAt(0));
        const Delegate<void()> goOn{this, [=, this] { Reveal(cols, done); }};
        const int paper = GameSettings().MesaCoinsReelRewardMultipliersList().IndexOf(State()[col].ReelRewardMultiplier);
        if (paper < 0) return Multiply(col, goOn); // no flag says so

        mysteryRewardPaperScroller->StartScrolling();
        PlaySound("PicadoScrollingSoundId");
        Tween::MoveAnchoredY(papelPicadoParent, ShownHeight, SlideSeconds).Ease(Ease::OutCubic);
        const auto stop = [=, this] {
            mysteryRewardPaperScroller->StopScrollingAtIndex(paper, {this, [=, this] { TakeMultiplier(col, paper, goOn); }});
        };
        Tween::After(ScrollSeconds, {this, stop});
    }

    void TakeMultiplier(int col, int paper, Delegate<void()> done) {
        mysteryRewardPaperScroller->Select(paper);
        PlaySound("PicadoSelectedSoundId");
        const auto arrive = [=, this] {
            Land();
            Tween::MoveAnchoredY(papelPicadoParent, HiddenHeight, SlideSeconds).Ease(Ease::InCubic);
            Multiply(col, done);
        };
        Sequence::New(this)
            .AppendInterval(SelectedSeconds)
            .AppendCallback({this, [=, this] { Launch(mysteryRewardPaperScroller->PaperAt(paper), RewardText(col)->OwnerSceneObject()); }})
            .AppendInterval(flightSeconds)
            .AppendCallback({this, arrive});
    }

    void ShowMultiplier(int col) { RewardText(col)->SetText(Format("{0}x", State().FactorOf(col))); }

    // From the top. A jackpot keeps its worth, and its time.
    void Multiply(int col, Delegate<void()> done) {
        ShowMultiplier(col);
        PlaySound("CoinRevealSoundId");
        const int rows = ReelAt(col)->NumberOfDisplayedSymbols();
        const Sequence steps = Sequence::New(this);
        for (int row = 0; row < rows; ++row) {
            const auto coin = ReelAt(col)->HeldAt(row);
            const auto value = State().At({col, row});
            const bool grows = coin && value && value->Jackpot.empty();
            const auto leave = [=, this] {
                if (grows) Launch(RewardText(col)->OwnerSceneObject(), coin->SymbolImage()->OwnerSceneObject());
            };
            const auto grow = [=, this, worth = State().WorthOf({col, row})] {
                if (!grows) return;
                Land();
                coin->SetValue(ToText(worth));
                PlaySound("CoinDropSoundId");
            };
            steps.AppendCallback({this, leave})
                .AppendInterval(flightSeconds)
                .AppendCallback({this, grow})
                .AppendInterval(MultipliedSeconds);
        }
        Tween::After(float(rows), std::move(done));
    }

    List<int> revealed;

    Ref<MesaCoinsCurvedScrollerView> mysteryRewardPaperScroller;
    Ref<SceneObject> papelPicadoParent;

    FIELDS(MesaCoinsMachineView, BucketMachineView, mysteryRewardPaperScroller, papelPicadoParent)
};

namespace {

constexpr float DoorSeconds = 1;

void CloseMesaDoor(const Ref<Animator>& door, bool isClosed) {
    door->SetBool("IsClose", isClosed);
    AudioUtils::PlayAudioClip(isClosed ? GameSettings().MesaCoinsDoorCloseSoundId() : GameSettings().MesaCoinsDoorOpenSoundId());
}

}

// Comes up before a closed door, which opens on the free game.
class MesaCoinsFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    using BaseFreeGameIntroSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        CloseMesaDoor(doorAnimator, true);
        Tween::After(DoorSeconds, {this, [=, this] { Base::StartSequence(owner, spins); }});
    }

protected:
    void ExecuteOnSequenceCompleteLogic() override {
        CloseMesaDoor(doorAnimator, false);
        Base::ExecuteOnSequenceCompleteLogic();
    }

private:
    Ref<Animator> doorAnimator;

    FIELDS(MesaCoinsFreeIntroSequence, BaseFreeGameIntroSequenceView, doorAnimator)
};

// The base game comes back behind the closed door.
class MesaCoinsFreeOutroSequence : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Visible(freeOutroAnimator, true)},
                {Step::Message, At(0.5), {this, [this] { EnableNextButtonInteraction(); }}},
                {Step::Message, At(1.5), Ready()},
                {Step::Finish, At(0), Visible(freeOutroAnimator, false)},
                {Step::Finish, At(0), Done()}};
    }

    void ExecuteOnSequenceCompleteLogic() override {
        CloseMesaDoor(doorAnimator, true);
        const auto change = [this] {
            const Delegate<void()> giveBack = OwnerMachineView()->Hold("the door", {});
            homeViewAnimator->SetTrigger("TriggerBaseGame");
            Base::ExecuteOnSequenceCompleteLogic();
            Sequence::New(this)
                .AppendInterval(DoorSeconds)
                .AppendCallback({this, [this] { CloseMesaDoor(doorAnimator, false); }})
                .AppendInterval(DoorSeconds)
                .AppendCallback(giveBack);
        };
        Tween::After(DoorSeconds, {this, change});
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
