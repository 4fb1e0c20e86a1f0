#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/JadeWyrm/JadeWyrmSettings.h"
#include "game/machines/cash/buckets/BucketMachineView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::JadeWyrm {

using JadeWyrmSlotDataSTO = BucketSlotDataSTO;
MACHINE(JadeWyrm, BucketBaseLogic, BucketFreeLogic)

// Each reel has a scroll above it, which opens on an amount when the free game's full reel has been collected.
class JadeWyrmMachineView : public BucketMachineView {
public:
    bool IsValidComponent() override { return mysteryRewardAnimators.Count() == Buckets && Base::IsValidComponent(); }
    void RollScrolls() {
        for (int col = 0; col < Buckets; ++col) HideReward(col);
    }

protected:
    Routine CollectReward(int col) override {
        const std::int64_t reward = State()[col].MysteryReward;
        NoteProgress();
        mysteryRewardAnimators[col]->SetBool("Reveal", true);
        RewardText(col)->SetText(FormatCount(reward, {CountForm::Short}));
        PlaySound("MysterySpinSoundId");
        co_await Seconds{1.5};
        PlaySound("CoinRevealSoundId");
        co_await Seconds{0.5};
        Launch(RewardText(col)->OwnerSceneObject(), BucketAt(col));
        co_await Seconds{flightSeconds};
        Land();
        AddReward(col, reward);
        co_await Seconds{0.75};
    }

    void HideReward(int col) override { mysteryRewardAnimators[col]->SetBool("Reveal", false); }

private:
    List<Ref<Animator>> mysteryRewardAnimators;

    FIELDS(JadeWyrmMachineView, BucketMachineView, mysteryRewardAnimators)
};

// The dragon opens the free game with his fire.
class JadeWyrmFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    using BaseFreeGameIntroSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        const auto breathe = [=, this] {
            fireBallAnimator->SetTrigger("Fire");
            AudioUtils::PlayAudioClip(owner->OwnSetting("DragonFireSoundId"));
        };
        const auto begin = [=, this] {
            baseGameDragon->Play("Idle", {}, {}, true);
            Base::StartSequence(owner, spins);
        };
        baseGameDragon->Play("Fire");
        fire.Kill();
        fire = Sequence::New(this).AppendInterval(1).AppendCallback({this, breathe}).AppendInterval(1).AppendCallback({this, begin});
    }

private:
    Tween fire;

    Ref<Skeleton4AnimationControllerComponent> baseGameDragon;
    Ref<Animator> fireBallAnimator;

    FIELDS(JadeWyrmFreeIntroSequence, BaseFreeGameIntroSequenceView, baseGameDragon, fireBallAnimator)
};

// After the message his fire brings the base game back.
class JadeWyrmFreeOutroSequence : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override {
        const auto machine = Cast<JadeWyrmMachineView>(OwnerMachineView()).Get();
        const auto play = [this](const char* animation, bool loops) {
            return Action(this, [=, this] { freeGameDragon->Play(animation, {}, {}, loops); });
        };
        return {{Step::Message, At(0), MakeWay(1)},
                {Step::Message, At(1), Visible(freeOutroAnimator, true)},
                {Step::Message, Then(0), EndOldWin()},
                {Step::Message, Then(0), {machine, &JadeWyrmMachineView::RollScrolls}},
                {Step::Message, At(1.5), Ready()},
                {Step::Finish, At(0), Visible(freeOutroAnimator, false)},
                {Step::Finish, At(0), play("Fire", false)},
                {Step::Finish, At(1), Trigger(fireBallAnimator, "Fire")},
                {Step::Finish, At(1), Play(OwnerMachineView()->OwnSetting("DragonFireSoundId"))},
                {Step::Finish, At(2), Trigger(homeViewAnimator, "TriggerBaseGame")},
                {Step::Finish, At(2), play("Idle", true)},
                {Step::Finish, At(3), Done()}};
    }

private:
    Ref<Skeleton4AnimationControllerComponent> freeGameDragon;
    Ref<Animator> fireBallAnimator;

    FIELDS(JadeWyrmFreeOutroSequence, BaseFreeGameOutroSequenceView, freeGameDragon, fireBallAnimator)
};

COMPONENT(JadeWyrmMachineView)
COMPONENT(JadeWyrmFreeIntroSequence)
COMPONENT(JadeWyrmFreeOutroSequence)

}
