#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/RespinReport.h"
#include "game/machines/respins/SilkThrone/SilkThroneSettings.h"
#include "game/machines/respins/SilkThrone/SilkThroneSlotDataSTO.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::SilkThrone {

// In the free game, some symbols land behind closed curtains. They count as the symbol that appears when the curtains open.
class SilkThroneFreeGameLogicController : public BaseRespinFreeGameLogicController {
public:
    using BaseRespinFreeGameLogicController::BaseRespinFreeGameLogicController;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn()) shown.Symbol(GameSettings().SilkThroneRevealSymbolId(), Data<SilkThroneSlotDataSTO>()->RevealSymbolId);
    }
};

MACHINE(SilkThrone, BaseRespinBaseGameLogicController, SilkThroneFreeGameLogicController)

// A reel of the free game. Some of its symbols land behind curtains, which open after all reels have stopped.
class SilkThroneReelView : public BaseRespinReelView {
public:
    // Starts a spin. The symbols that appeared behind the curtains leave with the turning reel.
    void Spin(int result, const ReelStrip& strip, int extendTimeByMS, std::string_view stopSoundId) override {
        Covers().TurnAway();
        Base::Spin(result, strip, extendTimeByMS, stopSoundId);
    }

    // Opens the curtains, and shows the symbol behind them until the reel spins again.
    void OpenCurtains(const SilkThroneSlotDataSTO& data) {
        for (const auto& curtain : currentResultSymbols) {
            if (curtain->SymbolId() != GameSettings().SilkThroneRevealSymbolId()) continue;
            const int row = curtain->ResultIndex();
            const auto revealed = Cast<BaseRespinReelSymbolView>(Covers().Stick(row, data.RevealSymbolId));
            if (const auto info = data.GetRespinSymbolInfo(ReelNumber(), row); revealed && info)
                revealed->SetDisplayedRespinSymbolValue(Values::TextOf(info.Get(), {}, 0));
            curtain->ToggleAnimation(true);
        }
    }

protected:
    // If several scatters or cocoons have landed on the reel, plays the landing sound only once.
    void OnBounceSequenceDone() override {
        const auto isHeard = [](const auto& symbol) {
            return symbol->IsScatterSymbol() || symbol->SymbolId() == GameSettings().SilkThroneRespinSymbolId();
        };
        if (const auto first = currentResultSymbols.Find(isHeard))
            AudioUtils::PlayAudioClip(first->IsScatterSymbol() ? GameSettings().SilkThroneScatterLandingSoundId()
                                                               : GameSettings().SilkThroneOrbLandingSoundId());
        Base::OnBounceSequenceDone();
    }

    FIELDS(SilkThroneReelView, BaseRespinReelView)
};

// A cell of the respin grid. The setting `SilkThroneFixedRespinSymbolIndices` says for each column where the cells' strip has the cocoon,
// the respin symbol.
class SilkThroneIndependentReelView : public BaseRespinIndependentReelView {
public:
    void MatchSymbol(const std::string& symbolId) override {
        const bool isHeld = symbolId == GameSettings().SilkThroneRespinSymbolId();
        const ReelStrip& strip = RespinMachineView->RespinSet(col);
        const int found = strip.FindIndex([&](const auto& symbol) { return symbol->Id() == symbolId; });
        SetReelDisplayedSymbols(isHeld ? GameSettings().SilkThroneFixedRespinSymbolIndices().At(col) : found < 0 ? 1 : found, strip);
        if (isHeld) DisplayedSymbol()->ToggleAnimation(true);
    }

    FIELDS(SilkThroneIndependentReelView, BaseRespinIndependentReelView)
};

// Cocoons are the respin symbols, also in free games. In a free game, some symbols land behind curtains, which all open onto the same
// symbol. The empress beside the reels flies away before a free game and returns after it.
class SilkThroneMachineView : public BaseRespinMachineView {
public:
    static constexpr float RevealSeconds = 1.2f, FlightSeconds = 2;

    void OnPopulate() override {
        // Cocoons that roll past on the respin grid without landing all show the same value: this multiple of the bet.
        const double timesBet = double(GameSettings().SilkThroneNonWinRespinSymbolPrize()) / double(ActiveController()->MinBet());
        fillerValues = {{Format("{0}", timesBet), 1}};
        currentKeyArtAnimation.clear();
        UpdateKeyArtAnimation("BaseIdle");
        Base::OnPopulate();
    }

    void ShowMode(MachineMode mode) override {
        ShowBesideReels(mode == MachineMode::Respins ? respinCollectionContainer : throneContainer);
        ShowCollected();
    }

    // Plays this animation of the empress, unless it is already playing.
    void UpdateKeyArtAnimation(const std::string& name, bool loops = true) {
        if (std::exchange(currentKeyArtAnimation, name) != name) keyArtSkeleton->Play(name, {}, {}, loops);
    }

    // Whether the respins have won a prize that is shown instead of adding up the held symbols. Always false here, as the cocoons' coins
    // are added up even after a jackpot.
    bool IsPlatinumWon() const override { return false; }
    // Whether the grid is full and its win is large enough for a coin shower. Then the cocoons aren't collected one by one.
    bool CelebratesFullGrid() const {
        return IsGridFull() && WinMessageView()->TriggersCoinShower(ActiveController()->CurrentSpinWinMultiplier());
    }
    std::string GetRandomNonRespinSymbolId() override { return Random::Shared().Pick(GameSettings().SilkThroneRandNonRespinSymbolIds()); }
    std::string RespinSetId() const override { return GameSettings().SilkThroneRespinReelSetId(); }

    void StartSpin() override {
        isFreeGameSequenceStarted = false;
        UpdateKeyArtAnimation(IsInFreeGame() ? "FeatureIdle" : "BaseIdle");
        Base::StartSpin();
    }

    void PreOnAllReelsStopped() override {
        ShowCollected();
        const auto data = Data<SilkThroneSlotDataSTO>();
        if (data->RevealSymbolId.empty()) return Base::PreOnAllReelsStopped();
        const auto goOn = Hold("the curtains", {this, [this] { Base::PreOnAllReelsStopped(); }});
        for (const auto& reel : ColumnReels()) Cast<SilkThroneReelView>(reel)->OpenCurtains(*data);
        AudioUtils::PlayAudioClip(GameSettings().SilkThroneDoorSoundId());
        CallAfter(RevealSeconds, goOn);
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (!ReportRespin(*this)) Base::RecordSpinResultAnalytics(featureGameType);
    }

    void StartRespinEndSequence() override {
        if (!CelebratesFullGrid()) ShowBesideReels(respinWinContainer);
        Base::StartRespinEndSequence();
    }

    void EndRespinGame() override {
        if (IsOnLastFreeSpin()) homeViewAnimator->SetTrigger("TriggerRespinEnd");
        Base::EndRespinGame();
    }

    void StartFreeGameSequence() override {
        if (std::exchange(isFreeGameSequenceStarted, true)) return;
        Fly("BaseToFeatureTransition", "TriggerFreeGame",
            Hold("the flight to the free game", {this, [this] { Base::StartFreeGameSequence(); }}));
        NoteProgress();
    }

    void SwitchToFeatureEnded() override {
        ToggleNextButtonMode(true);
        Fly("FeatureTo BaseTransition", "TriggerBaseGame", Hold("the flight back", {this, [this] { Base::SwitchToFeatureEnded(); }}));
    }

    void OnFeatureCompleteSequenceEnded() override {
        UpdateKeyArtAnimation("BaseIdle");
        Base::OnFeatureCompleteSequenceEnded();
    }

protected:
    void StartBought(int option) override {
        ToggleHyperBonusOffer(false);
        ToggleAllSymbolsAnimations(true);
        Base::StartBought(option);
    }

    // First removes the symbols that the curtains have shown. They would cover those that the base function copies from the grid to the
    // reels.
    void SwapBaseGameSymbolsOnRespinEnd() override {
        for (const auto& reel : ColumnReels()) reel->Covers().Release();
        Base::SwapBaseGameSymbolsOnRespinEnd();
    }

    // After respins in a free game, goes on with it. On the last free spin it does nothing, as the free game then ends together with the
    // respins.
    void TriggerFreeGamePostRespin() override {
        if (!IsOnLastFreeSpin()) Base::TriggerFreeGamePostRespin();
    }

private:
    bool IsOnLastFreeSpin() const { return IsInFreeGame() && FreeGameLogicController()->IsLastSpin(); }
    void ShowCollected() { respinCollectedText->SetText(ToText(CurrentRespinSTO()->NumberOfRespinSymbols)); }

    // Shows one of three things beside the reels: the empress on her throne, the number of held cocoons, or what they have won.
    void ShowBesideReels(const Ref<SceneObject>& shown) {
        for (const auto& container : {throneContainer, respinCollectionContainer, respinWinContainer})
            container->SetActive(container == shown);
        keyArtSkeleton->ToggleVisibility(shown == throneContainer);
    }

    void Fly(const char* animation, const char* sky, const Delegate<void()>& done) {
        UpdateKeyArtAnimation(animation, false);
        homeViewAnimator->SetTrigger(sky);
        CallAfter(FlightSeconds, done);
    }

    std::string currentKeyArtAnimation;
    bool isFreeGameSequenceStarted = false;

    Ref<Skeleton4AnimationControllerComponent> keyArtSkeleton;
    Ref<SceneObject> throneContainer, respinCollectionContainer, respinWinContainer;
    Ref<Label> respinCollectedText;

    FIELDS(SilkThroneMachineView, BaseRespinMachineView, keyArtSkeleton, throneContainer, respinCollectionContainer, respinWinContainer,
           respinCollectedText)
};

class SilkThroneResultsRenderer : public BaseRespinResultRenderer {
public:
    // If one part of a wild banner wins, highlights the whole banner. It consists of three symbols, one below the other.
    void HighlightAllWinningSymbols(bool playSounds) override {
        Base::HighlightAllWinningSymbols(playSounds);
        static const List<std::string> bannerParts = {"SIT_W1", "SIT_W2", "SIT_W3"};
        for (const auto& reel : CurrentReels()) {
            const SymbolViews banner =
                reel->CurrentResultSymbols().Where([](const auto& symbol) { return bannerParts.Contains(symbol->SymbolId()); });
            if (!banner.Any([](const auto& part) { return part->IsAnimating(); })) continue;
            for (const auto& part : banner) {
                part->ToggleAnimation(true);
                part->ToggleDim(false);
            }
        }
    }

protected:
    // Chooses the tune for a win. A full grid always gets the tune of a jackpot, however small its win is.
    Ptr<SlotWinTunesEntryVO> GetWinTuneVO() override {
        const auto tune = Base::GetWinTuneVO();
        if (!Machine()->IsGridFull()) return tune;
        shouldPlayIncrementSound = false;
        return GameEngine::GetConfigController<SlotWinTunesSetsConfigController>()->GetWinTune(
            *Machine()->ActiveSlotsConfigVO(), Logic()->PlayerBet(), CurrentTotalWinnings(), Logic()->MinBet(), true);
    }

    void RackWinnings() override {
        Machine()->UpdateKeyArtAnimation(Machine()->IsInFreeGame() ? "FeatureWin" : "BaseWin");
        Base::RackWinnings();
    }

private:
    Ref<SilkThroneMachineView> Machine() const { return Cast<SilkThroneMachineView>(parentMachineView); }

    FIELDS(SilkThroneResultsRenderer, BaseRespinResultRenderer)
};

class SilkThroneRespinCompleteSequence : public BaseRespinCompletedSequenceView {
protected:
    void StartCollectionSequence() override {
        if (!Cast<SilkThroneMachineView>(RespinMachineView)->CelebratesFullGrid()) return Base::StartCollectionSequence();
        RespinMachineView->ResultsRenderer()->TellWin({this, [this] { OnAllSymbolsCollected(); }});
    }

    FIELDS(SilkThroneRespinCompleteSequence, BaseRespinCompletedSequenceView)
};

COMPONENT(SilkThroneReelView)
COMPONENT(SilkThroneIndependentReelView)
COMPONENT(SilkThroneMachineView)
COMPONENT(SilkThroneResultsRenderer)
COMPONENT(SilkThroneRespinCompleteSequence)

}
