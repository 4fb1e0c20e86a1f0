#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Template.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/SirenCove/SirenCoveSettings.h"
#include "game/machines/wilds/SirenCove/SirenCoveSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::SirenCove {

// Tells analytics how many coins the mermaids have added.
class SirenCoveFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override { return "rw=" + ToText(Data<SirenCoveSlotDataSTO>()->CurrentTotalRepeatWinAmount()); }
};

MACHINE(SirenCove, SirenCoveFreeGameLogicController)

// The mermaid symbol. Its pearl shows how many coins it adds to the win.
class SirenCoveReelSymbolView : public BaseReelSymbolComponent {
public:
    void SetMermaidSymbolText(std::int64_t amount) { winText->SetText(FormatCount(amount)); }
    void ToggleWinText(bool isShown) { winText->OwnerSceneObject().SetActive(isShown); }

private:
    Ref<Label> winText;

    FIELDS(SirenCoveReelSymbolView, BaseReelSymbolComponent, winText)
};

// In the free game, each mermaid that lands pays the spin's win once more. The amount appears on her pearl and swims to the win meter.
// After that, the win itself is counted.
class SirenCoveMachineView : public BaseSlotsMachineView {
public:
    void OnAllReelsStopped() override {
        if (!IsInFreeGame() || Data<SirenCoveSlotDataSTO>()->MermaidMultiplier <= 1) return Base::OnAllReelsStopped();
        Start(PearlSequence(Hold("the mermaids' pearls", {this, [this] { Base::OnAllReelsStopped(); }})));
        NoteProgress();
    }

private:
    static constexpr float ShowSeconds = 1.1f, AmountSeconds = 0.8f, HideSeconds = 1.6f, SwimSeconds = 0.9f, CountSeconds = 0.3f,
                           SplashSeconds = 0.5f;

    Routine PearlSequence(Delegate<void()> done) {
        ResultsRenderer()->HighlightAllWinningSymbols(false);
        for (const auto& mermaid : Mermaids()) mermaid->ToggleDim(false);
        PlayMermaidSymbolAnimation("Show", false, 0);
        AudioUtils::PlayAudioClip(GameSettings().SirenCoveMermaidShowSoundId());
        co_await Seconds{ShowSeconds};
        ToggleWinText(true);
        co_await Seconds{AmountSeconds};
        PlayMermaidSymbolAnimation("Hide", false, 1);
        AudioUtils::PlayAudioClip(GameSettings().SirenCoveMermaidHideSoundId());
        ToggleWinText(false);
        const auto mermaids = Mermaids();
        const float interval = (HideSeconds - SwimSeconds - CountSeconds) / float(mermaids.Count());
        for (int i = 0; i < mermaids.Count(); ++i) SendToWin(*mermaids[i], interval * float(i + 1));
        co_await Seconds{SwimSeconds};
        for (int i = 0; i < mermaids.Count(); ++i) {
            co_await Seconds{interval};
            ResultsRenderer()->Bring(Data<SirenCoveSlotDataSTO>()->CurrentRepeatWinAmount(), CountSeconds);
        }
        co_await Seconds{CountSeconds};
        PlayMermaidSymbolAnimation("Win", true, 1);
        done();
    }

    // Lets the amount of one mermaid swim to the win meter, after `delay` seconds.
    void SendToWin(const SirenCoveReelSymbolView& mermaid, float delay) {
        const Ref<SceneObject> amount = swimmingAmount->Instantiate(&OwnerSceneObject());
        amount->Get<Label>()->SetText(FormatCount(Data<SirenCoveSlotDataSTO>()->CurrentRepeatWinAmount()));
        const Vec2 pearl = mermaid.OwnerSceneObject().WorldPosition(), win = WinNumberText()->OwnerSceneObject().WorldPosition();
        amount->SetWorldPosition(pearl);
        const auto arrive = [=, this] {
            amount->Get<Animator>()->SetTrigger("Arrive");
            CallAfter(SplashSeconds, {this, [amount] { amount->Destroy(); }});
        };
        Tween::Path(amount, {Vec2{(pearl.x + win.x) / 2, pearl.y + ArcHeight}, win}, SwimSeconds)
            .Ease(Ease::InOutQuad)
            .Delay(delay)
            .OnComplete({this, arrive});
    }

    List<Ref<SirenCoveReelSymbolView>> Mermaids() const { return ResultSymbols<SirenCoveReelSymbolView>(Reels()); }

    void PlayMermaidSymbolAnimation(const char* name, bool loops, float trackTime) {
        for (const auto& mermaid : Mermaids()) {
            mermaid->ToggleAnimation(true);
            mermaid->SetMermaidSymbolText(Data<SirenCoveSlotDataSTO>()->CurrentRepeatWinAmount());
        }
        const auto animation = GetOffScreenAnimationSceneObject(GameSettings().SirenCoveMermaidSymbolId());
        if (const auto skeleton = animation ? animation->Get<SkeletonAnimationControllerComponent>() : nullptr)
            skeleton->Play(name, {}, {}, loops, trackTime);
    }

    void ToggleWinText(bool isShown) {
        for (const auto& mermaid : Mermaids()) mermaid->ToggleWinText(isShown);
    }

    static constexpr float ArcHeight = 0.5f; // world units

    Ptr<Template> swimmingAmount;

    FIELDS(SirenCoveMachineView, BaseSlotsMachineView, swimmingAmount)
};

COMPONENT(SirenCoveReelSymbolView)
COMPONENT(SirenCoveMachineView)

}
