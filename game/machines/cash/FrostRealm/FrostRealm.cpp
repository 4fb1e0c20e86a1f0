#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/FrostRealm/FrostRealmSettings.h"
#include "game/machines/cash/buckets/BucketMachineView.h"

namespace Com::Velquor::Corvane::FrostRealm {

using FrostRealmSlotDataSTO = BucketSlotDataSTO;
MACHINE(FrostRealm, BucketBaseLogic, BucketFreeLogic)

// Each reel has an amount frozen in ice above it, which it wins in the free game when it is full.
class FrostRealmMachineView : public BucketMachineView {
public:
    bool IsValidComponent() override { return mysteryRewardSkeletonObjects.Count() == Buckets && Base::IsValidComponent(); }

protected:
    void AppendReward(const Sequence& steps, int col) override {
        const Ref<Label> text = RewardText(col);
        const std::int64_t reward = State()[col].MysteryReward;
        const auto crack = [=, this] {
            NoteProgress();
            PlaySound("CoinRevealSoundId");
            mysteryRewardSkeletonObjects[col]->Play("Spin");
        };
        const auto arrive = [=, this] {
            Land();
            AddToBucket(col, reward);
        };
        steps.AppendCallback({this, crack})
            .Append(Tween::Fade(text, 0, FadeSeconds))
            .AppendCallback({this, [=] { text->SetText(FormatCount(reward, {CountForm::Short})); }})
            .AppendInterval(HiddenSeconds)
            .Append(Tween::Fade(text, 1, FadeSeconds))
            .AppendCallback({this, [=, this] { Launch(text->OwnerSceneObject(), BucketAt(col)); }})
            .AppendInterval(flightSeconds)
            .AppendCallback({this, arrive})
            .AppendInterval(AfterRewardSeconds);
    }

    void HideReward(int col) override { RewardText(col)->SetText("???"); }

private:
    static constexpr float FadeSeconds = 0.2f, HiddenSeconds = 0.25f, AfterRewardSeconds = 0.5f;

    List<Ref<Skeleton4AnimationControllerComponent>> mysteryRewardSkeletonObjects;

    FIELDS(FrostRealmMachineView, BucketMachineView, mysteryRewardSkeletonObjects)
};

COMPONENT(FrostRealmMachineView)

}
