#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::VeldTrek {

// The accumulator, the symbol that fills the free game's meter. It is animated when it lands, but not when it wins.
class VeldTrekReelSymbolView : public BaseReelSymbolComponent {
public:
    void PlayAccLandAnimation() {
        ToggleAccAnimation(true);
        accSkeleton->Play({}, {}, {this, &VeldTrekReelSymbolView::PlayAccAliveAnimation});
    }
    void ToggleAnimation(bool) override { ToggleAccAnimation(false); }
    void OnReturnedToPool() override {
        ToggleAccAnimation(false);
        Base::OnReturnedToPool();
    }

private:
    void ToggleAccAnimation(bool isAnimating) {
        ToggleImage(!isAnimating);
        animationContainer->SetActive(false);
        accSkeleton->ClearCurrentOnAnimationCompleteCallback();
        accSkeleton->ToggleVisibility(isAnimating);
        accAliveSkeleton->Hide();
    }

    void PlayAccAliveAnimation() {
        accSkeleton->Hide();
        accAliveSkeleton->Show();
    }

    Ref<SkeletonAnimationControllerComponent> accSkeleton, accAliveSkeleton;

    FIELDS(VeldTrekReelSymbolView, BaseReelSymbolComponent, accSkeleton, accAliveSkeleton)
};

// When the reel stops, animates its accumulators (the symbols that fill the free game's meter) one after the other. The spin goes on
// meanwhile.
class VeldTrekReelView : public BaseReelView {
public:
    static constexpr float LandingSeconds = 0.5f;

    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        sequence.Kill();
        Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    }

protected:
    void OnBounceDownComplete() override {
        const auto accumulators = CurrentResultSymbols().Where([](const auto& view) { return bool(Cast<VeldTrekReelSymbolView>(view)); });
        if (accumulators.IsEmpty()) return Base::OnBounceDownComplete();

        const std::string soundPrefix = OwnerMachineView()->OwnSetting("AccSymbolAttentionSoundIdPrefix");
        sequence = Sequence::New(this);
        for (const auto& view : accumulators) {
            if (!soundPrefix.empty()) AudioUtils::PlayAudioClip(soundPrefix + ToText(ReelNumber() + 1));
            sequence.AppendCallback({Cast<VeldTrekReelSymbolView>(view).Get(), &VeldTrekReelSymbolView::PlayAccLandAnimation})
                .AppendInterval(LandingSeconds);
        }
        sequence.AppendCallback({this, [this] { Base::OnBounceDownComplete(); }});
    }

private:
    Sequence sequence;

    FIELDS(VeldTrekReelView, BaseReelView)
};

COMPONENT(VeldTrekReelSymbolView)
COMPONENT(VeldTrekReelView)

}
