#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsLogic.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsSettings.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsViews.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/machine/CollectWin.h"
#include "game/slots/machine/LastLook.h"

namespace Com::Velquor::Corvane::ObeliskLords {

namespace {

constexpr double StoneSeconds = 1.8, GodSoundSeconds = 3, TransformSeconds = 1, WordsSeconds = 1.5;
constexpr double BeforeStonesSeconds = 1, SecondSlideSeconds = 1.5, StonesOpenSeconds = 2, AfterStonesSeconds = 0.2;

}

MACHINE(ObeliskLords, ObeliskLordsBaseGameLogicController, ObeliskLordsFreeGameLogicController)

// Each of the first four reels belongs to a lord (`gods`), who wakes when a glyph lands there. The lord turns the reel's symbols into
// pyramids, improves the spin in one more way, and lights a flame. Four flames at the same bet win bonus spins, in which the lords' own
// symbols are wild.
class ObeliskLordsMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override {
        return gods.Count() == Lord::Lords && cauldronFlames.Count() == Lord::Lords && Base::IsValidComponent();
    }

    // Lights a flame for each lord who has woken at this bet. During the bonus spins, which all four lords win together, it lights all
    // flames.
    void ShowMode(MachineMode) override { ToggleCauldronFlames(Record()->RemainingBonusGameSpins > 0 ? AllGods() : GodsState()); }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        ToggleCauldronFlames(GodsState());
    }

    void StartSpin() override {
        if (Run().left > 0) sign->SetText(Format(GetLocalizedString("ObeliskLordsSpinsLeft"), Run().left - 1));
        Base::StartSpin();
    }

    bool HasAutomaticRespins() const override { return true; }
    // The coins of the bonus spins, and of the spin that has won them, are added to the balance only after the last bonus spin, as in a
    // free game.
    bool ShouldRackMainWins() const override { return Run().left < 1 && !Run().hasBegun && Base::ShouldRackMainWins(); }

    void OnReelStopped(Ref<BaseReelView> reel) override {
        if (reel->GetFirstResultSymbolIndex(GameSettings().ObeliskLordsGlyphSymbolId()) >= 0)
            AudioUtils::PlayAudioClip(GameSettings().ObeliskLordsStoneLandingSoundId());
        Base::OnReelStopped(std::move(reel));
    }

    void PreOnAllReelsStopped() override {
        const int row = IsInStandardGame() && Record()->IsMiniFeatureTriggered ? GlyphRow() : -1;
        if (row < 0 || !gods.HasIndex(Record()->TriggeredFeatureIndex)) return Base::PreOnAllReelsStopped();
        Start(PlayMiniFeature(row, Hold("the lord", {this, [this] { Base::PreOnAllReelsStopped(); }})));
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        const auto data = Record();
        if (Run().hasBegun)
            RecordSpinResultWith([](FinishedSpin& spin) {
                spin.gameId += "_BONUS";
                spin.isAutoSpin = true;
                spin.featureGameType = "Bonus Game";
            });
        else if (IsInStandardGame() && !IsFreeGameTriggered() && data->IsMiniFeatureTriggered)
            RecordSpinResultWith([&](FinishedSpin& spin) {
                spin.featureGameType = Format("FeatureIndex = {0}", data->TriggeredFeatureIndex);
                if (data->TriggeredFeatureIndex == Lord::Market)
                    spin.extraParams = Format("WinMultiplier = {0}", data->CurrentWinMultiplier);
            });
        else Base::RecordSpinResultAnalytics(featureGameType);
    }

    void OnResultRenderCompleted() override {
        Base::OnResultRenderCompleted();
        if (!IsInStandardGame()) return;
        if (Run().IsWon()) OpenBonusSpins(BeforeStonesSeconds);
        else if (Run().IsOver()) EndAfterALook(*this, {this, &ObeliskLordsMachineView::EndBonusSpins});
    }

    // If one spin has won both a free game and bonus spins, the bonus spins start after the free game.
    void SwitchToStandardGame() override {
        Base::SwitchToStandardGame();
        if (!Run().IsWon()) return;
        ResultsRenderer()->OnGameChanged(true);
        OpenBonusSpins(0);
    }

    void OnBonusOutroSequenceComplete() {
        ToggleNextButtonMode(false);
        CollectWin(*this, Record()->AccumulatedWinnings);
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        if (Run().left > 0) HomeViewAnimator()->SetTriggerIfActive(AnimatorBonusGameTriggerName());
    }

private:
    Ptr<const ObeliskLordsSlotDataSTO> Record() const { return Data<ObeliskLordsSlotDataSTO>(); }
    Ref<ObeliskLordsBaseGameLogicController> BaseLogic() const { return Cast<ObeliskLordsBaseGameLogicController>(ActiveController()); }

    static List<bool> AllGods() { return List<bool>::Filled(Lord::Lords, true); }
    List<bool> GodsState() const { return PerBet::Find(Record()->GodsInfoMap.GodsInfoList, *ActiveController())->GodsState; }

    void ToggleCauldronFlames(const List<bool>& states) {
        for (int lord = 0; lord < Lord::Lords; ++lord) cauldronFlames[lord]->SetActive(states.At(lord));
    }

    int GlyphRow() const {
        for (const auto& reel : Reels())
            if (const int row = reel->GetFirstResultSymbolIndex(GameSettings().ObeliskLordsGlyphSymbolId(), false); row >= 0) return row;
        return -1;
    }

    Routine PlayMiniFeature(int glyphRow, Delegate<void()> done) {
        const auto& settings = GameSettings();
        const auto data = Record();
        const int lord = data->TriggeredFeatureIndex;
        AudioUtils::PlayAudioClip(settings.ObeliskLordsStoneUnfoldSoundId());
        CallAfter(GodSoundSeconds, {this, [] { AudioUtils::PlayAudioClip(GameSettings().ObeliskLordsGodsSoundId()); }});
        gods[lord]->Show();
        gods[lord]->Play(Format("Unfold{0}", glyphRow));
        co_await Seconds{StoneSeconds};

        AudioUtils::PlayAudioClip(settings.ObeliskLordsStoneSlideSoundId());
        Answer<> revealed;
        gods[lord]->Play("Reveal", {}, revealed);
        co_await revealed;

        // Each of the four lords that the player finds at this bet lights a flame. The fourth one wins bonus spins, and the reply's
        // `GodsState` is then empty again, but all four flames should still burn.
        const List<bool> states = GodsState();
        ToggleCauldronFlames(states.Contains(true) ? states : AllGods());
        SymbolViews swapped;
        for (int row = 0; row < Reels()[lord]->NumberOfDisplayedSymbols(); ++row) swapped.Add(SwapForPyramid({lord, row}, lord));
        gods[lord]->Hide();
        Routine transform = Transform(swapped), spreading = SpreadDesert();
        co_await transform;
        if (BaseLogic()->GetSymbolTransformMap().empty()) co_return done();
        if (lord == Lord::Desert) {
            co_await spreading;
        } else {
            ShowWorth(lord);
            co_await Seconds{WordsSeconds};
        }
        done();
    }

    Ref<BaseReelSymbolComponent> SwapForPyramid(Cell cell, int lord) {
        const std::string pyramid = ObeliskLordsBaseGameLogicController::GetCorrespondingSwappedSymbolId(lord);
        return Reels()[cell.col]->SwapSymbol(cell.row + 1, pyramid, true);
    }

    Routine Transform(SymbolViews pyramids) {
        for (const auto& view : pyramids) view->ToggleAnimation(true);
        co_await Seconds{TransformSeconds};
        for (const auto& view : pyramids) view->ToggleAnimation(false);
    }

    Routine SpreadDesert() {
        const List<Cell> listed = Rules::CellText::Read(Record()->RevealedDesertMap);
        SymbolViews revealed;
        for (int col = 1; col < Reels().Count(); ++col)
            for (int row = 0; row < Reels()[col]->NumberOfDisplayedSymbols(); ++row)
                if (listed.Contains({col, row})) revealed.Add(SwapForPyramid({col, row}, Lord::Desert));
        Routine transform = Transform(revealed);
        if (!revealed.IsEmpty()) co_await transform;
    }

    // Shows how the woken lord has improved the spin. The lord `Market` has given multipliers to symbols, so each of these shows its
    // multiplier. For the other lords, each pyramid shows in words what it is worth.
    void ShowWorth(int lord) {
        const std::string pyramid = ObeliskLordsBaseGameLogicController::GetCorrespondingSwappedSymbolId(lord);
        for (const auto& reel : Reels()) {
            const auto multipliers = Record()->ReelSymbolWinMultipliers.At(reel->ReelNumber());
            for (int row = 0; row < reel->CurrentResultSymbols().Count(); ++row) {
                const auto view = Cast<ObeliskLordsReelSymbolView>(reel->CurrentResultSymbols()[row]);
                const int multiplier = multipliers ? multipliers->ReelSymbolsWinMultipliers.At(row) : 0;
                if (!view) continue;
                if (lord == Lord::Market && multiplier > 1)
                    view->ActivateAdditionalAnimator(Format(GameSettings().ObeliskLordsSymbolWinMultiplierStr(), multiplier));
                else if (lord != Lord::Market && view->SymbolId() == pyramid) view->ActivateAdditionalAnimator();
            }
        }
    }

    void OpenBonusSpins(double delay) { Start(ShowBonusGameIntro(delay, Hold("the opening of the bonus spins", {}))); }

    Routine ShowBonusGameIntro(double delay, Delegate<void()> startSpins) {
        co_await Seconds{delay};
        ResultsRenderer()->ClearResults();
        bonusSpinsText->SetText(ToText(Run().left));
        reelsGlyphContainer->SetTrigger("Close");
        AudioUtils::PlayAudioClip(GameSettings().ObeliskLordsStoneSlideSoundId());
        co_await Seconds{SecondSlideSeconds};

        AudioUtils::PlayAudioClip(GameSettings().ObeliskLordsStoneSlideSoundId());
        ToggleAllGods(true);
        reelsGlyphContainer->SetTrigger("Open");
        co_await Seconds{StonesOpenSeconds + AfterStonesSeconds};

        HomeViewAnimator()->SetTrigger(AnimatorBonusGameTriggerName());
        const ReelStrips strips = ActiveController()->GetPositionReelsSymbols(ActiveSlotsConfigVO()->ReelSetsVOs()[1]->Id);
        for (const auto& reel : Reels()) reel->SetReelDisplayedSymbols(0, strips[reel->ReelNumber()]);
        ToggleAllGods(false);
        startSpins();
    }

    void ToggleAllGods(bool isVisible) {
        for (const auto& god : gods) {
            god->ToggleVisibility(isVisible);
            if (isVisible) god->Play("Stand", {}, {}, true);
        }
        bonusSpinsPromise->SetActive(isVisible);
    }

    void EndBonusSpins() {
        ToggleNextButtonMode(true);
        ToggleCauldronFlames({});
        sign->SetText(GetLocalizedString("ObeliskLordsPromise"));
        bonusOutroView->StartSequence(this, Record()->AccumulatedWinnings);
    }

    // Both lists have an entry for each `Lord`: the figure, with the stone that covers the lord's reel, and the flame above the figure.
    List<Ref<SkeletonAnimationControllerComponent>> gods;
    List<Ref<SceneObject>> cauldronFlames;
    // Says what four flames win, and during the bonus spins how many of these are left.
    Ref<Label> sign;
    // The stones that close over all reels before the bonus spins, and the words on them, with the number of spins.
    Ref<Animator> reelsGlyphContainer;
    Ref<SceneObject> bonusSpinsPromise;
    Ref<Label> bonusSpinsText;
    Ref<BaseSlotGameUISequenceView> bonusOutroView;

    FIELDS(ObeliskLordsMachineView, BaseSlotsMachineView, gods, cauldronFlames, sign, reelsGlyphContainer, bonusSpinsPromise,
           bonusSpinsText, bonusOutroView)
};

class ObeliskLordsBonusOutroSequence : public BaseFreeGameOutroSequenceView {
protected:
    void ExecuteOnSequenceCompleteLogic() override { Cast<ObeliskLordsMachineView>(OwnerMachineView())->OnBonusOutroSequenceComplete(); }

    FIELDS(ObeliskLordsBonusOutroSequence, BaseFreeGameOutroSequenceView)
};

COMPONENT(ObeliskLordsMachineView)
COMPONENT(ObeliskLordsReelSymbolView)
COMPONENT(ObeliskLordsReelView)
COMPONENT(ObeliskLordsResultsRenderer)
COMPONENT(ObeliskLordsBonusOutroSequence)

}
