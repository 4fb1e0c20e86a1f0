#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "game/machines/holdspins/PrismPot/PrismPotSettings.h"
#include "game/machines/holdspins/PrismPot/PrismPotSlotDataSTO.h"
#include "game/slots/blocks/RisingScale.h"

#include <cmath>
#include <numbers>

namespace Com::Velquor::Corvane {

CONFIG_TABLE(PrismPotRespinWeights, PrismPotRespinWeightVO)

}

namespace Com::Velquor::Corvane::PrismPot {

// The logic of the base game and of the free game. Respins hold coins, prisms and pots. On the strips, a coin stands for all three, and the
// reply says which of them it is. The strips also have a placeholder, and the reply names the symbol that it becomes.
template <class Mode> class PrismPotLogic : public HoldSpinLogic<Mode> {
public:
    using HoldSpinLogic<Mode>::HoldSpinLogic;

    List<std::string> HeldSymbolIds() const override {
        return {GameSettings().PrismPotProgSymbolId(), GameSettings().PrismPotProg2SymbolId(), GameSettings().PrismPotProg3SymbolId()};
    }

protected:
    void Replace(Shown& shown) const override {
        const auto data = this->template Data<PrismPotSlotDataSTO>();
        if (shown.Id() == GameSettings().PrismPotRevealSymbolId()) return shown.As(data->RevealSymbolId);
        HoldSpinLogic<Mode>::Replace(shown);
        if (shown.Id() == GameSettings().PrismPotProgSymbolId() && shown.IsDrawn() && !shown.IsSwap()) shown.As(KindOf(shown, *data));
    }

private:
    // On the strips, a coin stands for several symbols. This returns the symbol that the player sees in its place. If the coin lands, the
    // reply names the symbol. If it only rolls past, chance decides between a coin and a prism.
    static std::string KindOf(const Shown& shown, const PrismPotSlotDataSTO& data) {
        const auto isThis = [&](const auto& info) {
            if (shown.Row() >= 0) return info && shown.IsAt({info->Col, info->Row});
            // Recognizes the coin by its position on the strip. In respins that is impossible, as the strips of all cells have the coin at
            // the same position.
            return info && !data.IsRespin && shown.IsOnStrip(info->Col, info->SymbolIndex);
        };
        if (const auto info = data.ProgSymbolsInfo.Find(isThis)) return info->SymbolId;
        return Random::Shared().Chance(0.5) ? GameSettings().PrismPotProg2SymbolId() : "";
    }
};

using PrismPotBaseGameLogicController = PrismPotLogic<BaseRespinBaseGameLogicController>;

class PrismPotFreeGameLogicController : public PrismPotLogic<BaseRespinFreeGameLogicController> {
public:
    using PrismPotLogic::PrismPotLogic;

    // Resumes the free game. If its record doesn't name the symbol for the strips' placeholders, takes the one from the spin that has won
    // the free game, as the player mustn't see a placeholder.
    void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) override {
        const auto record = Cast<PrismPotSlotDataSTO>(sto);
        const auto before = BaseGameLogicController()->Data<PrismPotSlotDataSTO>();
        if (record && before && record->RevealSymbolId.empty()) record->RevealSymbolId = before->RevealSymbolId;
        PrismPotLogic::SetResumeSTO(sto);
    }
};

MACHINE(PrismPot, PrismPotBaseGameLogicController, PrismPotFreeGameLogicController)

// The machine's view. Coins, prisms and pots win respins, and after each respin the pots' light raises the values of the prisms.
class PrismPotMachineView : public HoldSpinMachineView {
public:
    void OnPopulate() override {
        for (const std::string& prize : Text::Split(GameSettings().PrismPotNonWinPrizeStr(), '&')) {
            // In this setting, the numbers 1, 2 and 3 stand for jackpots.
            const auto jackpot = MiscUtils::TryParseEnum(prize, JackpotTypeEnum::None);
            const bool isJackpot = jackpot >= JackpotTypeEnum::Bronze && jackpot <= JackpotTypeEnum::Gold;
            ++fillerValues.Ensure(isJackpot ? std::string(NameOf(jackpot)) : prize);
        }
        Base::OnPopulate();
    }

    std::string RespinMusicLoopId() const override { return GameSettings().PrismPotFeaturesIntroLoopSoundId(); }

    void OnResultRenderCompleted() override {
        if (!ShouldUpgrade()) return Base::OnResultRenderCompleted();
        ShowRespinsLeft(TotalNumOfRespins());
        StartUpgradeSequence(Hold("the pots' light", {this, [this] { Base::OnResultRenderCompleted(); }}));
    }

protected:
    // Fills the cells around the held symbols. If respins of the free game are resumed, the symbols that were there aren't known, and the
    // cells show random ones.
    void MatchSymbolsForRespin() override {
        if (IsResuming() && !CurrentRespinSTO()->ResumeBaseGame) BaseRespinMachineView::MatchSymbolsForRespin();
        else Base::MatchSymbolsForRespin();
    }
    std::string GetRandomNonRespinSymbolId() override {
        static const List<std::string> others = {"PRP_M3", "PRP_JJ", "PRP_M2", "PRP_AA", "PRP_M3", "PRP_M4", "PRP_QQ", "PRP_M2"};
        return Random::Shared().Pick(others);
    }

    void DescribeRespins(FinishedSpin& spin) const override {
        spin.gameId += "_RESPIN";
        spin.featureGameType = IsInFreeGame() ? "FG_RESPIN" : "BG_RESPIN";
    }

private:
    static constexpr float UpgradeSeconds = 0.5f;

    bool ShouldUpgrade() const {
        return IsRespin() && HasRespins() && !IsResuming() && !Data<PrismPotSlotDataSTO>()->StuckProg3Symbols.empty();
    }

    RespinCells CellsOf(const std::string& symbolId) const {
        return IndependentReelsList().Where([&](const auto& cell) { return cell->DisplayedSymbolId() == symbolId; });
    }

    // Whether this respin has raised the prism's value. The pots on the grid raise all prisms except the most valuable ones.
    bool IsRaised(const BaseRespinIndependentReelView& prism) const {
        const auto info = prism.GetCurrentSymbolInfo();
        return info && !Data<PrismPotSlotDataSTO>()->UnraisedPrisms.Any([&](const auto& before) {
            return before && before->Col == info->Col && before->Row == info->Row && before->Value == info->Value;
        });
    }

    void StartUpgradeSequence(Delegate<void()> done) {
        const RespinCells pots = CellsOf(GameSettings().PrismPotProg3SymbolId());
        const RespinCells prisms =
            CellsOf(GameSettings().PrismPotProg2SymbolId()).Where([this](const auto& prism) { return IsRaised(*prism); });
        const Sequence steps = Sequence::New(this);
        scale.Begin(prisms.Count());
        for (const auto& prism : prisms) steps.AppendCallback({this, [=, this] { Upgrade(*prism, pots); }}).AppendInterval(UpgradeSeconds);
        steps.AppendCallback(std::move(done));
    }

    void Upgrade(const BaseRespinIndependentReelView& prism, const RespinCells& pots) {
        NoteProgress();
        AudioUtils::PlayAudioClip(GameSettings().PrismPotRespinsUpgradeSoundId());
        const auto info = prism.GetCurrentSymbolInfo();
        prism.DisplayedSymbol()->SetDisplayedRespinSymbolValue(Values::TextOf(info.Get(), fillerValues, ActiveController()->PlayerBet()));
        scale.Next();
        for (int i = 0; i < std::min(pots.Count(), beams.Count()); ++i)
            Shine(*beams[i], pots[i]->OwnerSceneObject(), prism.OwnerSceneObject());
    }

    // Shows the beam between the two objects. Its animation clip then fades it out.
    static void Shine(SceneObject& beam, const SceneObject& from, const SceneObject& to) {
        beam.SetActive(false);
        beam.SetWorldPosition(from.WorldPosition());
        const Vec2 way = beam.Parent()->WorldToLocal(to.WorldPosition()) - beam.Parent()->WorldToLocal(from.WorldPosition());
        beam.SetSize({way.Length(), beam.Height()});
        beam.SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
        beam.SetActive(true);
    }

    RisingScale scale;
    List<Ref<SceneObject>> beams;

    FIELDS(PrismPotMachineView, HoldSpinMachineView, beams)
};

// Highlights the winning lines. In a free spin without respins, also highlights the coins, prisms and pots, which pay then, too.
class PrismPotResultsRenderer : public BaseRespinResultRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        const auto data = parentMachineView->Data<PrismPotSlotDataSTO>();
        if (parentMachineView->IsInFreeGame() && data->TotalAdditionalPay > 0 && !data->IsRespin)
            for (const auto& reel : CurrentReels())
                for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) {
                    const auto symbol = Cast<BaseRespinReelSymbolView>(reel->GetSymbolView(row));
                    if (!symbol || !symbol->IsRespinSymbol()) continue;
                    HighlightSymbol(*reel, row, false);
                    symbol->ToggleAnimation(true);
                }
        Base::HighlightAllWinningSymbols(playSounds);
    }

    FIELDS(PrismPotResultsRenderer, BaseRespinResultRenderer)
};

// A cell of the respins. Its strip has no wild and no rainbow, so where the reels have shown one, the cell starts with an alembic.
class PrismPotIndependentReelView : public HoldSpinCellView {
public:
    void MatchSymbol(const std::string& symbolId) override {
        Base::MatchSymbol(symbolId == "PRP_BN" || symbolId == "PRP_WI" ? "PRP_M1" : symbolId);
    }

protected:
    // Returns what the symbol is worth as it lands. A prism lands with the value that it had before the light of the pots raises it, while
    // the reply already has the raised one.
    Ptr<BaseRespinSymbolInfo> InfoAt(const BaseRespinSlotDataSTO& data, int symbolIndex) const override {
        const auto isHere = [this](const auto& info) { return info && info->Col == col && info->Row == row; };
        const auto before = static_cast<const PrismPotSlotDataSTO&>(data).UnraisedPrisms.Find(isHere);
        return before && !RespinMachineView->IsResuming() ? before : Base::InfoAt(data, symbolIndex);
    }

    FIELDS(PrismPotIndependentReelView, HoldSpinCellView)
};

COMPONENT(PrismPotMachineView)
COMPONENT(PrismPotResultsRenderer)
COMPONENT(PrismPotIndependentReelView)

}
