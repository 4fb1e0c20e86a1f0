#include "engine/animation/Animator.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/TwinArc/TwinArcLogic.h"
#include "game/machines/meters/TwinArc/TwinArcSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::TwinArc {

MACHINE(TwinArc, TwinArcBaseGameLogicController, TwinArcFreeGameLogicController)

namespace {

constexpr float CollectSeconds = 1, TheftSeconds = 2.5f;
// In the free game, "surprise" symbols are placeholders. They fade out, and then the symbol that they all become fades in. Each fade takes
// `FadeSeconds`, and with the pause after it `RevealSeconds`.
constexpr float FadeSeconds = 0.5f, RevealSeconds = 1;

}

// A pot of gold, or the leprechaun who steals the pots, among the reels' symbols.
class TwinArcReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override { return isPotSymbol == bool(potValueText) && Base::IsValidComponent(); }
    bool IsPotSymbol() const { return isPotSymbol; }

    void Reset() {
        if (potValueText) potValueText->OwnerSceneObject().SetActive(false);
        stolenLook->SetActive(false);
        ToggleImage(true);
        ToggleAnimation(false);
    }
    void OnReturnedToPool() override {
        Reset();
        Base::OnReturnedToPool();
    }

    // Starts or ends the symbol's animation in a win. Stolen pots and the leprechaun count as wilds, and show the animation of a wild.
    void ToggleAnimation(bool animating) override {
        const bool starts = animating && !isInWin;
        isInWin = animating;
        if (animating && !starts) return;
        Base::ToggleAnimation(animating);
        if (starts && !CurrentPotInfo()) Play("WildLoop", true);
    }

    void PlayPotRewardAnimation() {
        const auto pot = CurrentPotInfo();
        if (!pot) return;
        ToggleAnimation(true);
        Play("Collect", false);
        potValueText->OwnerSceneObject().SetActive(true);
        potValueText->SetText(FormatCount(pot->Value, {.form = CountForm::Short}));
        potValueText->OwnerSceneObject().Get<Animator>()->SetBool("IsVisible", true);
    }

    // Makes the symbol look like a wild until the next spin.
    void PlayWildTransformationAnimation() {
        Base::ToggleAnimation(true);
        Play(isPotSymbol ? "Stolen" : "Leprechaun", false);
        ToggleImage(false);
        stolenLook->SetActive(true);
    }

private:
    Ptr<TwinArcTransferSymbolsInfo> CurrentPotInfo() const {
        const auto data = Machine()->Data<TwinArcSlotDataSTO>();
        return isPotSymbol && data ? data->GetTransferSymbolInfoByIndex(OwnerReelView()->ReelNumber(), Index()) : nullptr;
    }
    void Play(const char* animation, bool loops) {
        Machine()
            ->GetOffScreenAnimationSceneObject(SymbolId())
            ->Get<SkeletonAnimationControllerComponent>()
            ->Play(animation, {}, {}, loops);
    }

    bool isInWin = false;

    bool isPotSymbol = false;
    Ref<Label> potValueText;
    Ref<SceneObject> stolenLook;

    OPTIONAL(potValueText)
    FIELDS(TwinArcReelSymbolView, BaseReelSymbolComponent, isPotSymbol, potValueText, stolenLook)
};

// Pots that land pay the coins in them, unless a leprechaun lands, too, and steals them. His thefts fill a rainbow, and a full rainbow wins
// a free game. Each bet has its own rainbow. The wins of the reels are shown after the pots or the theft.
class TwinArcMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        UpdateArcFill();
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        UpdateArcFill();
    }

    void StartSpin() override {
        for (const auto& reel : Reels())
            for (const auto& symbol : reel->CurrentDisplayedSymbolsList()) {
                if (const auto pot = Cast<TwinArcReelSymbolView>(symbol)) pot->Reset();
                else symbol->ToggleAnimation(false);
            }
        Base::StartSpin();
    }

    void OnAllReelsStopped() override {
        if (IsInFreeGame()) return RevealSymbols();
        const auto data = Record();
        if (!data->TransferSymbolsInfo.IsEmpty()) {
            AudioUtils::PlayAudioClip(GameSettings().TwinArcPotSoundId());
            for (const auto& pot : PotsInResult()) pot->PlayPotRewardAnimation();
            ShowResultsAfter("the pots", CollectSeconds);
        } else if (!data->WildsLocations.empty()) {
            // The rainbow is a meter that the leprechaun's thefts fill. If this theft has filled it, the player has won a free game, and
            // the record says already that the meter is empty. So it is shown full here, and empty when the free game begins.
            if (IsFreeGameTriggered()) arcFill->Raise(float(GameSettings().TwinArcMeterMax()));
            else UpdateArcFill();
            AudioUtils::PlayAudioClip(GameSettings().TwinArcStealSoundId());
            for (const auto& symbol : PotsInResult()) symbol->PlayWildTransformationAnimation();
            ShowResultsAfter("the theft", TheftSeconds);
        } else {
            Base::OnAllReelsStopped();
        }
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        Base::RecordSpinResultAnalytics(featureGameType);
        if (IsInStandardGame() && Record()->NumberOfFreeSpins > 0)
            Cast<TwinArcBaseGameLogicController>(BaseGameLogicController())->ClearWildsCollection();
    }

    void StartFreeGameSequence() override {
        arcFill->Raise(0);
        Base::StartFreeGameSequence();
    }

    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Free) ExecuteFreeGameReelSetup();
        frames.Use(mode);
    }

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        frames.Add("Base", Reels(), reelsContainer, baseGameFrame);
        frames.Add("Free", Reels(), freeReelsContainer, freeGameFrame);
    }

private:
    Ptr<const TwinArcSlotDataSTO> Record() const { return Data<TwinArcSlotDataSTO>(); }

    void UpdateArcFill() {
        const auto data = BaseGameLogicController()->Data<TwinArcSlotDataSTO>();
        if (!data) return;
        const int full = GameSettings().TwinArcMeterMax();
        arcFill->SetScale(float(full));
        arcFill->Raise(float(std::min(PerBet::Find(data->StateMap.ArcProgressList, *BaseGameLogicController())->Progress, full)));
    }

    // The pots that have landed, and the leprechaun who steals them: both have the same class.
    List<Ref<TwinArcReelSymbolView>> PotsInResult() const { return ResultSymbols<TwinArcReelSymbolView>(Reels()); }

    void ShowResultsAfter(const char* show, float seconds) {
        CallAfter(seconds, Hold(show, {this, [this] { Base::OnAllReelsStopped(); }}));
    }

    // Turns the pots that the base game has left on the reels into "surprise" symbols, as the free game has no pots. Includes those that
    // are hidden above and below the visible rows.
    void ExecuteFreeGameReelSetup() {
        for (const auto& reel : Reels())
            for (int i = 0; i < reel->CurrentDisplayedSymbolsList().Count(); ++i)
                if (const auto pot = Cast<TwinArcReelSymbolView>(reel->CurrentDisplayedSymbolsList()[i]); pot && pot->IsPotSymbol())
                    reel->SwapSymbol(i, GameSettings().TwinArcRevealSymbolId(), true);
    }

    void RevealSymbols() {
        const SymbolViews surprises = Surprises();
        if (surprises.IsEmpty()) return Base::OnAllReelsStopped();
        AudioUtils::PlayAudioClip("TwinArcTwirl");
        for (const auto& surprise : surprises) {
            Fade(surprise, 0);
            ShowLuck(surprise->SymbolImage()->OwnerSceneObject().WorldPosition());
        }
        CallAfter(RevealSeconds, {this, &TwinArcMachineView::SwapRevealSymbols});
        ShowResultsAfter("the surprises", 2 * RevealSeconds);
    }

    // Shows a clover in the place of a "surprise" symbol until the new symbol has faded in.
    void ShowLuck(Vec2 place) {
        const Ref<SceneObject> luck = luckTemplate->Instantiate(freeGameFrame);
        luck->SetWorldPosition(place);
        CallAfter(2 * RevealSeconds, {this, [luck] { luck->Destroy(); }});
    }

    void SwapRevealSymbols() {
        for (const auto& surprise : Surprises()) {
            auto symbol = surprise->OwnerReelView()->SwapSymbol(surprise->ResultIndex() + 1, Record()->RevealSymbolId, true);
            if (!symbol) symbol = surprise; // if the symbol is unknown, the placeholder fades in again
            symbol->OwnerSceneObject().Get<CanvasGroup>()->SetAlpha(0);
            Fade(symbol, 1);
        }
    }

    SymbolViews Surprises() const { return GetSymbolViewsInResult(GameSettings().TwinArcRevealSymbolId()); }

    static void Fade(const Ref<BaseReelSymbolComponent>& symbol, float alpha) {
        Tween::Fade(symbol->OwnerSceneObject().Get<CanvasGroup>(), alpha, FadeSeconds);
    }

    ReelSets frames{*this};

    Ref<SceneObject> baseGameFrame, freeGameFrame, freeReelsContainer;
    Ref<Meter> arcFill;
    Ptr<Template> luckTemplate;

    FIELDS(TwinArcMachineView, BaseSlotsMachineView, baseGameFrame, freeGameFrame, freeReelsContainer, arcFill, luckTemplate)
};

// When a free game is won, celebrates the symbols that have won it: the pots of gold, and the leprechaun, who steals them.
class TwinArcResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    SymbolViews FeatureSymbols() const override {
        return ResultSymbols(parentMachineView->Reels()).Where([](const auto& symbol) {
            return bool(Cast<TwinArcReelSymbolView>(symbol));
        });
    }

    FIELDS(TwinArcResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(TwinArcReelSymbolView)
COMPONENT(TwinArcMachineView)
COMPONENT(TwinArcResultsRenderer)

}
