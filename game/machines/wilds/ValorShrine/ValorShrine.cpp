#include "engine/animation/Skeleton.h"
#include "framework/core/config/RowNamed.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/wilds/ValorShrine/ValorShrineLogic.h"
#include "game/machines/wilds/ValorShrine/ValorShrineSequences.h"
#include "game/machines/wilds/ValorShrine/ValorShrineSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::ValorShrine {

MACHINE(ValorShrine, ValorShrineLogic<SideBetLogic<>>, ValorShrineLogic<SideBetFreeLogic<>>)

// A machine with a side bet, the "hyper bet", which has three levels. At the lowest one, the sixth reel is covered and doesn't count. The
// highest one also multiplies the wins. In the free game, one symbol can expand over whole reels.
class ValorShrineMachineView : public BaseSlotsMachineView {
public:
    using Record = ValorShrineSlotDataSTO;
    static constexpr float CellSeconds = 0.2f, AfterExpansionSeconds = 0.5f;

    bool IsValidComponent() override { return Cast<ValorShrineFreeIntroSequence>(freeGamesSequenceView) && Base::IsValidComponent(); }

    void OnPopulate() override {
        Base::OnPopulate();
        lotterySequence->Hide();
        Cast<ValorShrineFreeIntroSequence>(freeGamesSequenceView)->startLottery = {this, &ValorShrineMachineView::StartLotterySequence};
        GameEngine::AddEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, {this, &ValorShrineMachineView::ShowLevel});
        symbolSelectorView->Populate(this);
        SideBet::Announce(ActiveController()->AdditionalBetIndex());
    }

    void ShowMode(MachineMode) override {
        if (const std::string sprite = CurrentExpansionSymbolSpriteId(); !sprite.empty())
            ImageExtension::LoadSprite(expandingSymbolImage, sprite);
    }

    void StartSpin() override {
        Base::StartSpin();
        for (const auto& reel : Reels()) reel->Covers().TurnAway();
        if (!isMultiplierEnabled) return;
        ResetMultiplier();
        AudioUtils::PlayAudioClip(GameSettings().ValorShrineHyperBetMultiplierStartSoundId());
    }

    // A covered reel can't win anything, so it never turns longer than usual, and the reel before it doesn't announce that with a sound.
    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override {
        return reelIndex < ReelsInPlay(*ActiveController()) && Base::ShouldExtendSpinTime(reelIndex, scattersFound);
    }
    bool ShouldPlayWindUpSound(Ref<BaseReelView> reel) const override {
        return reel->ReelNumber() + 1 < ReelsInPlay(*ActiveController()) && Base::ShouldPlayWindUpSound(reel);
    }

    // Shows the multiplier first, as the base function may already end the display of the results.
    void OnAllReelsStopped() override {
        if (isMultiplierEnabled) {
            multiplierSkeleton->SetSkin(Format("X{0}", Data<Record>()->HyperBetMultiplier));
            multiplierSkeleton->Play("X_Appear", {}, {this, [this] { LoopMultiplier("X_Alive"); }});
        }
        Base::OnAllReelsStopped();
    }

    void OnResultRenderCompleted() override {
        if (isMultiplierEnabled && Data()->AllWinnings() > 0) LoopMultiplier("X_Win");
        Base::OnResultRenderCompleted();
    }

    void OnFreeGamesSequenceComplete() override {
        Base::OnFreeGamesSequenceComplete();
        expandingSymbolImage->OwnerSceneObject().SetActive(true);
    }

    void OnFreeGameEnded() override {
        Base::OnFreeGameEnded();
        expandingSymbolImage->OwnerSceneObject().SetActive(false);
    }

    void SwitchToFeatureEnded() override {
        if (isMultiplierEnabled) ResetMultiplier();
        Base::SwitchToFeatureEnded();
    }

    void SwitchToStandardGame() override {
        ReleaseExpansion();
        Base::SwitchToStandardGame();
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        SideBet::Announce(ActiveController()->AdditionalBetIndex());
    }

    bool ShouldExpand() const { return IsInFreeGame() && Data()->TotalAdditionalPay != 0 && !IsSpinning(); }

    // If the expanding symbol has landed on a reel, fills the whole reel with it. Goes from the first reel to the last, and from the top
    // down.
    void ExecuteReelExpansion(Delegate<void()> done) {
        const std::string symbolId = Data<Record>()->ExpandingSymbolId;
        const Sequence steps = Sequence::New(this);
        for (const Ref<BaseReelView>& reel : ResultsRenderer()->CurrentReels()) {
            if (reel->GetFirstResultSymbolIndex(symbolId) < 0) continue;
            for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row)
                steps.AppendCallback({this, [=, this] { Expand(*reel, row, symbolId); }}).AppendInterval(CellSeconds);
        }
        steps.AppendInterval(AfterExpansionSeconds).AppendCallback(std::move(done));
    }

private:
    void LoopMultiplier(const char* animation) { multiplierSkeleton->Play(animation, {}, {}, true); }

    // Shows X1 until the next spin's multiplier is known.
    void ResetMultiplier() {
        multiplierSkeleton->SetSkin("X1");
        LoopMultiplier("X_Alive");
    }

    void ShowLevel() {
        const int level = ActiveController()->AdditionalBetIndex();
        ToggleMultiplierAnimation(level == Record::MultiplierLevel);
        ToggleIsHyperBetBlockerAnimation(level == Record::CoveredLevel);
        linesBadgeText->SetText(GetLocalizedString(level == Record::CoveredLevel ? "ValorShrine10Lines" : "ValorShrine20Lines"));
    }

    void ToggleMultiplierAnimation(bool enable) {
        if (std::exchange(isMultiplierEnabled, enable) == enable) return;
        multiplierSkeleton->SetSkin("X1");
        LoopMultiplier(enable ? "X_Alive" : "Inactive_1");
        if (enable) AudioUtils::PlayAudioClip(GameSettings().ValorShrineHyperBetMultiplierEnableSoundId());
    }

    void ToggleIsHyperBetBlockerAnimation(bool enable) {
        if (std::exchange(isHyperBetBlockerEnabled, enable) == enable) return;
        hyperBetBlockerSkeleton->SetAnimation(0, enable ? "Alive_1" : "Empty");
        AudioUtils::PlayAudioClip(enable ? GameSettings().ValorShrineHyperBetCoverLockSoundId()
                                         : GameSettings().ValorShrineHyperBetCoverUnlockSoundId());
    }

    std::string CurrentExpansionSymbolSpriteId() const {
        const std::string id = Data<Record>()->ExpandingSymbolId;
        const auto symbol = RowNamed<SlotSymbolVO>(id);
        return symbol ? symbol->SpriteAssetId : "";
    }

    void StartLotterySequence() { lotterySequence->Draw(this, CurrentExpansionSymbolSpriteId()); }

    void Expand(BaseReelView& reel, int row, const std::string& symbolId) {
        const auto view = reel.Covers().Stick(row, symbolId);
        view->ToggleAnimation(true);
        view->ToggleHighlight(true);
        AudioUtils::PlayAudioClip(GameSettings().ValorShrineSymbolReplacementSoundId());
    }

    void ReleaseExpansion() {
        for (const auto& reel : Reels()) reel->Covers().Release();
    }

    bool isMultiplierEnabled = false, isHyperBetBlockerEnabled = false;

    Ref<SideBetSelector> symbolSelectorView;
    Ref<Skeleton4AnimationControllerComponent> multiplierSkeleton;
    Ref<Skeleton> hyperBetBlockerSkeleton;
    Ref<ValorShrineLotterySequenceView> lotterySequence;
    Ref<Image> expandingSymbolImage;
    Ref<Label> linesBadgeText;

    FIELDS(ValorShrineMachineView, BaseSlotsMachineView, symbolSelectorView, multiplierSkeleton, hyperBetBlockerSkeleton, lotterySequence,
           expandingSymbolImage, linesBadgeText)
};

// Shows the wins. The last reel is left out while it is covered, at the lowest level of the side bet. If a symbol expands over whole reels,
// the wins are counted only after that.
class ValorShrineResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    ReelViews CurrentReels() const override {
        ReelViews reels = Base::CurrentReels();
        reels.Resize(std::min(reels.Count(), ReelsInPlay(*Logic())));
        return reels;
    }

protected:
    void ExecuteMatchesWins() override {
        ValorShrineMachineView& machine = *Cast<ValorShrineMachineView>(parentMachineView);
        if (!machine.ShouldExpand()) return Base::ExecuteMatchesWins();
        machine.ExecuteReelExpansion(machine.Hold("the expansion", ForThisStep({this, [this] { Base::ExecuteMatchesWins(); }})));
    }

    FIELDS(ValorShrineResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// The info screen. An extra page shows the lines that pay at the side bet's lowest level, where the last reel is covered.
class ValorShrineInfoScreenView : public BaseSlotsInfoScreenView {
public:
    bool IsValidComponent() override { return additionalPayLines && !lineSetId.empty() && Base::IsValidComponent(); }

    void Populate(const std::string& slotConfigId, Ref<BaseSlotsHomeView> ownerHomeView, std::int64_t minBet) override {
        Base::Populate(slotConfigId, std::move(ownerHomeView), minBet);
        List<int> rows = GameEngine::GetVO<SlotsConfigVO>(slotConfigId)->RowsList();
        rows.TakeLast();
        additionalPayLines->ShowLines(GameEngine::GetConfigController<SlotLinesSetsConfigController>()->GetSetLines(lineSetId), rows);
    }

private:
    Ref<BasePayLinesView> additionalPayLines;
    std::string lineSetId;

    FIELDS(ValorShrineInfoScreenView, BaseSlotsInfoScreenView, additionalPayLines, lineSetId)
};

COMPONENT(ValorShrineMachineView)
COMPONENT(ValorShrineResultsRenderer)
COMPONENT(ValorShrineInfoScreenView)

}
