#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/FrostRealm/FrostRealmSettings.h"
#include "game/machines/cash/buckets/BucketMachineView.h"

namespace Com::Velquor::Corvane::FrostRealm {

using FrostRealmSlotDataSTO = BucketSlotDataSTO;
MACHINE(FrostRealm, BucketBaseLogic, BucketFreeLogic)

// Above each reel, an amount is frozen in ice. In the free game a reel that is full of money wins it.
class FrostRealmMachineView : public BucketMachineView {
public:
    bool IsValidComponent() override { return mysteryRewardSkeletonObjects.Count() == Buckets && Base::IsValidComponent(); }

protected:
    Routine CollectReward(int col) override {
        constexpr float FadeSeconds = 0.2f, HiddenSeconds = 0.25f, RestSeconds = 0.5f;
        const Ref<Label> text = RewardText(col);
        const std::int64_t reward = State()[col].MysteryReward;
        NoteProgress();
        PlaySound("CoinRevealSoundId");
        mysteryRewardSkeletonObjects[col]->Play("Spin");
        Tween::Fade(text, 0, FadeSeconds);
        co_await Seconds{FadeSeconds};
        text->SetText(FormatCount(reward, {CountForm::Short}));
        co_await Seconds{HiddenSeconds};
        Tween::Fade(text, 1, FadeSeconds);
        co_await Seconds{FadeSeconds};
        Launch(text->OwnerSceneObject(), BucketAt(col));
        co_await Seconds{flightSeconds};
        Land();
        AddReward(col, reward);
        co_await Seconds{RestSeconds};
    }

    void HideReward(int col) override { RewardText(col)->SetText("???"); }

private:
    List<Ref<Skeleton4AnimationControllerComponent>> mysteryRewardSkeletonObjects;

    FIELDS(FrostRealmMachineView, BucketMachineView, mysteryRewardSkeletonObjects)
};

COMPONENT(FrostRealmMachineView)

}
