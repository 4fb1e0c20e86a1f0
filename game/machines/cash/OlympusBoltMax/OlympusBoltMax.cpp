#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/OlympusBoltMax/OlympusBoltMaxSettings.h"
#include "game/machines/cash/OlympusBoltMax/OlympusBoltMaxSlotDataSTO.h"
#include "game/machines/cash/coinTrail/CoinTrail.h"
#include "game/machines/kit/CarrySpinOver.h"
#include "game/machines/kit/FreeHint.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::OlympusBoltMax {

using Record = OlympusBoltMaxSlotDataSTO;

constexpr const char* EyeSymbolId = "OBM_Eye";

// A logic whose reels have as many rows as the reply says.
template <class Mode> class OlympusBoltMaxLogic : public CoinTrailLogic<Mode> {
public:
    using CoinTrailLogic<Mode>::CoinTrailLogic;

    int NumberOfReels() const override { return Record::NumberOfReels; }

    // How many rows the reels have when they land. A free spin can get one more row after that, which `CurrentNumRows` already includes.
    int NumberOfRowsInReel(int) const override {
        const auto data = this->template Data<Record>();
        const int rows = data ? data->CurrentNumRows - (IsFreeGame && data->IsExtendedSpinTriggered) : Record::FewestRows;
        return std::clamp(rows, Record::FewestRows, IsFreeGame ? Record::MostRows : Record::MostBaseRows);
    }

    std::string ExtraAnalyticsParam() const override {
        const auto data = this->template Data<Record>();
        const std::string multiplier = data->HyperBonusMultiplier < 1 ? "N/A" : ToText(data->HyperBonusMultiplier);
        return Format(this->OwnSetting("AnalyticsExtraParam"), multiplier, data->CurrentNumRows, Record::NumberOfReels);
    }

protected:
    bool IsPlaceholder(const std::string& id) const override { return id == this->OwnSetting("CoinSymbolId"); }

    // An eye that lands adds a row to the reels. Other eyes do nothing, so they are drawn as moons: those that only pass by, and those that
    // come into view with the new row.
    void Replace(Shown& shown) const override {
        if (shown.IsDrawn() && shown.Row() < 0) shown.Symbol(EyeSymbolId, "OBM_Moon");
        CoinTrailLogic<Mode>::Replace(shown);
    }

private:
    static constexpr bool IsFreeGame = std::is_same_v<Mode, BaseFreeGameLogicController>;
};

using OlympusBoltMaxBaseGameLogicController = OlympusBoltMaxLogic<BaseGameLogicController>;
using OlympusBoltMaxFreeGameLogicController = OlympusBoltMaxLogic<BaseFreeGameLogicController>;

MACHINE(OlympusBoltMax, OlympusBoltMaxBaseGameLogicController, OlympusBoltMaxFreeGameLogicController)

// Lightning adds a row to the reels: in the base game now and then, for one spin; in the free game whenever an eye symbol lands, and for
// all further spins.
class OlympusBoltMaxMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override {
        return baseMachineLayouts.Count() == Record::MostBaseRows - Record::FewestRows + 1 &&
               freeMachineLayouts.Count() == Record::MostRows - Record::FewestRows + 1 && Base::IsValidComponent();
    }
    int NumberOfReels() const override { return Record::NumberOfReels; }
    std::string IncrementLoopId() const override { return OwnSetting("FreeGameIncrementLoopSoundId"); }

    // Shows the mode's reels. The base game comes back with as many rows as its last spin had.
    void ShowMode(MachineMode mode) override {
        const bool isFreeGame = mode == MachineMode::Free;
        SetReelsConfig(isFreeGame, !isFreeGame    ? BaseGameLogicController()->NumberOfRowsInReel(0)
                                   : IsResuming() ? Data<Record>()->CurrentNumRows
                                                  : Record::FewestRows);
        zeusSkeleton->Play(isFreeGame ? "BonusAnimation" : "BaseAnimation", {}, {}, true);
    }

    void PreReelsSpinLoopStart() override {
        if (!IsInFreeGame()) SetReelsConfig(false, Record::FewestRows);
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        const Delegate<void()> goOn{this, [=, this] { Base::OnSpinResultReadyEvent(event); }};
        if (!IsInFreeGame() && Data<Record>()->IsExtendedSpinTriggered) {
            Start(HandleReelExtension(Hold("the lightning", goOn)));
        } else {
            SetReelsConfig(IsInFreeGame(), ActiveController()->NumberOfRowsInReel(0));
            goOn();
        }
    }

    void OnAllReelsStopped() override {
        Base::OnAllReelsStopped();
        AnimateZeusEyeSymbolsInReels();
    }

    void OnResultRenderCompleted() override {
        const auto data = Data<Record>();
        // In the free game, an eye that has landed adds a row to the reels. Before the first free spin, the record is still that of the
        // base game, which mustn't add a row here.
        const bool isOfFreeSpin = IsInFreeGame() && !FreeGameLogicController()->IsFirstSpin();
        if (!isOfFreeSpin || !data->IsExtendedSpinTriggered || data->IsFreeGameTriggered) return Base::OnResultRenderCompleted();
        Start(HandleReelExtension(Hold("the lightning", {this, [this] { Base::OnResultRenderCompleted(); }})));
    }

    // Resumes a free game with all the rows that were added to the reels before. They are shown at once, without the lightning that adds a
    // row.
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        if (const auto data = Cast<Record>(reply->CurrentGameSTO); data && data->IsResumeFreeGame()) {
            data->IsExtendedSpinTriggered = false;
            if (data->CurrentSpin == 0) data->CurrentNumRows = Record::FewestRows;
        }
        Base::ResumeGameSession(reply);
    }

protected:
    // Makes a set of reels for each number of rows that the base game and the free game can have. The base game's configuration lists the
    // reels of all these sets, for both games.
    void PopulateReels() override {
        AddReels("Base", *BaseGameLogicController(), baseMachineLayouts);
        AddReels("Free", *FreeGameLogicController(), freeMachineLayouts);
        SetReelsConfig(false, Record::FewestRows);
    }

private:
    static constexpr float FlashSeconds = 0.05f;

    void AddReels(const std::string& name, const BaseSlotsLogicController& logic, const List<Ref<SceneObject>>& layouts) {
        const List<Ptr<SlotReelVO>> all = BaseGameLogicController()->SlotsConfigVO()->ReelsVOs();
        const ReelStrips strips = logic.GetPositionReelsSymbols(logic.SlotsConfigVO()->ReelSetsVOs().First()->Id);
        for (int height = 0; height < layouts.Count(); ++height) {
            List<Ptr<SlotReelVO>> rows;
            for (int reel = 0; reel < NumberOfReels(); ++reel) rows.Add(all[height * NumberOfReels() + reel]);
            const Ref<SceneObject> parent = layouts[height]->FindChild("reelParent");
            sets.Add(name + ToText(height), CreateReels(rows, strips, parent), parent, layouts[height]);
        }
    }

    void SetReelsConfig(bool isFreeGame, int rows) {
        rows = std::clamp(rows, Record::FewestRows, isFreeGame ? Record::MostRows : Record::MostBaseRows);
        const ReelViews before = Reels();
        sets.Use((isFreeGame ? "Free" : "Base") + ToText(rows - Record::FewestRows));
        CarrySpinOver(*this, before);
        RestFormerReels(*this, before);
        std::int64_t ways = 1;
        for (int reel = 0; reel < NumberOfReels(); ++reel) ways *= rows;
        waysCounterText->SetText(Format(GetLocalizedString("OlympusBoltMaxDynamicWays"), FormatCount(ways)));
        TellFreeHint(*this, rows < Record::MostRows ? "OlympusBoltMaxAimsFreeHint" : "OlympusBoltMaxAllRows");
    }

    Routine HandleReelExtension(Delegate<void()> done) {
        if (IsInFreeGame()) {
            co_await Seconds{1};
            AnimateZeusEyeSymbolsInReels();
            zeusSkeleton->Play("BonusAnimation", {}, {}, true);
        }
        lightningAnimator->SetTrigger("Gather");
        AudioUtils::PlayAudioClip(OwnSetting("ReelExpandSoundId"));
        co_await Seconds{1};
        lightningAnimator->SetTrigger("FlashTrigger");
        AudioUtils::PlayAudioClip(OwnSetting("LightningSoundId"));
        co_await Seconds{FlashSeconds};
        SetReelsConfig(IsInFreeGame(), Data<Record>()->CurrentNumRows);
        if (IsInFreeGame()) SetSymbolsAfterExtension();
        co_await Seconds{1};
        if (Data<Record>()->CurrentNumRows < Record::MostRows) co_return done();
        CallOutView::Of(*this)->Tell(GetLocalizedString("OlympusBoltMaxSkyHigh"), done);
    }

    // Fills the reels again after they have got one more row. The symbols that were there before stay.
    void SetSymbolsAfterExtension() {
        const auto logic = ActiveController();
        for (int col = 0; col < NumberOfReels(); ++col)
            Reels()[col]->SetReelDisplayedSymbols(logic->CurrentSpinIndices()[col].First(), logic->CurrentReelsSymbols()[col]);
        ResultsRenderer()->HighlightAllWinningSymbols(false);
        AnimateZeusEyeSymbolsInReels();
    }

    // Highlights the eyes that have added a row. Like all symbols that win nothing, they are dimmed at first.
    void AnimateZeusEyeSymbolsInReels() {
        if (!IsInFreeGame() || !Data<Record>()->IsExtendedSpinTriggered) return;
        for (const auto& eye : GetSymbolViewsInResult(EyeSymbolId)) {
            eye->ToggleDim(false);
            eye->ToggleAnimation(true);
        }
    }

    ReelSets sets{*this};

    // A layout for each number of rows, from the fewest. Each has a child `reelParent`.
    List<Ref<SceneObject>> baseMachineLayouts, freeMachineLayouts;
    Ref<Animator> lightningAnimator;
    Ref<SkeletonAnimationControllerComponent> zeusSkeleton;
    Ref<Label> waysCounterText;

    FIELDS(OlympusBoltMaxMachineView, BaseSlotsMachineView, baseMachineLayouts, freeMachineLayouts, lightningAnimator, zeusSkeleton,
           waysCounterText)
};

// Shows the spin's wins. After the last free spin, the winning symbols aren't highlighted again once the win is counted, as the closing
// message comes next.
class OlympusBoltMaxResultsRenderer : public CoinTrailResultsRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        const bool isOver = parentMachineView->IsInFreeGame() && Logic()->CurrentSpinData()->NumberOfFreeSpins == 0;
        if (playSounds || !isOver || WinMeter().IsCounting()) Base::HighlightAllWinningSymbols(playSounds);
    }

    FIELDS(OlympusBoltMaxResultsRenderer, CoinTrailResultsRenderer)
};

COMPONENT(OlympusBoltMaxMachineView)
COMPONENT(OlympusBoltMaxResultsRenderer)

}
