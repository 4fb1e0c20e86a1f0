#include "game/machines/kit/CarrySpinOver.h"
#include "game/machines/kit/pick/JackpotPick.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretBowl.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretSettings.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::SilkRoadSecret {

// Each of the five columns can have three to six rows, and has a reel for each of these heights. In the base game, coins fly from the wilds
// into a bowl and may start the jackpot pick.
class SilkRoadSecretMachineView : public BaseSlotsMachineView {
public:
    using Record = SilkRoadSecretSlotDataSTO;

    bool IsValidComponent() override { return reelTransforms.Count() == Record::Reels && logos.Count() == 3 && Base::IsValidComponent(); }
    int NumberOfReels() const override { return Record::Reels; }

    void OnPopulate() override {
        Base::OnPopulate();
        featureView->SetOwnerMachine(*this);
        coinBowl->Populate(Data<Record>()->NumberOfCoinInsideBowl);
    }

    void ShowMode(MachineMode mode) override {
        if (mode != MachineMode::Free) {
            coinBowl->ShowCoinStack();
            SetHeights(Record(), 0);
        }
        ShowLogo(mode == MachineMode::Free ? Logo::FreeGame : Logo::BaseGame);
    }

    void StartSpin() override {
        if (IsInStandardGame()) {
            ShowLogo(Logo::BaseGame);
            featureView->CachePreviousProgressives();
        }
        Base::StartSpin();
    }

    // Gives the columns their heights for this free spin. If all are as high as possible, shows the number of ways while the reels turn.
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        if (!IsInFreeGame()) return Base::OnSpinResultReadyEvent(event);
        const int ways = SetHeights(*Data<Record>(), ResizeSeconds);
        if (ways < MostWays) return Base::OnSpinResultReadyEvent(event);
        const auto stop = Hold("the call of all ways", {this, [this, event] { Base::OnSpinResultReadyEvent(event); }});
        const std::string words = Format(GetLocalizedString("SilkRoadSecretAllWays"), FormatCount(ways));
        CallAfter(ResizeSeconds, {this, [=, this] { CallOutView::Of(*this)->Tell(words, stop, &lineBadge->OwnerSceneObject()); }});
    }

    void PreOnAllReelsStopped() override {
        const SymbolViews wilds = GetSymbolViewsInResult(GameSettings().SilkRoadSecretWildSymbolId());
        if (!IsInStandardGame() || wilds.IsEmpty()) return PickOrEndSpin();
        GameEngine::LogEntry("Wild Found");
        coinBowl->Collect(wilds, Data<Record>()->NumberOfCoinInsideBowl,
                          Hold("the wilds' coins", {this, &SilkRoadSecretMachineView::PickOrEndSpin}));
    }

    // The next two functions decide whether a reel turns longer because free spins are near. Free spins need a scatter or a wild on each of
    // the first three reels.

    bool IsPossibleToHitFreeGame(int reelIndex, int found) const override {
        if (found == 1 && reelIndex == NumberOfReels() - 1) return false;
        if (ScattersOrWilds(reelIndex) == 0 || (reelIndex > 0 && ScattersOrWilds(reelIndex - 1) == 0)) return false;
        return found + ActiveSlotsConfigVO()->NumberOfReels() - reelIndex - 1 > 2;
    }

    bool ShouldPlayWindUpSound(Ref<BaseReelView> reel) const override {
        if (isForcedStop || numberOfScatterSoundsPlayed < 2) return false;
        int found = 0;
        for (int col = 0; col <= reel->ReelNumber(); ++col) found += ScattersOrWilds(col);
        if (found >= 3 && ActiveSlotsConfigVO()->ScatterConfigTypeEnum() == ScattersConfigTypeEnum::MiddleReels) return false;
        return IsPossibleToHitFreeGame(reel->ReelNumber(), found);
    }

protected:
    void PopulateReels() override {
        const List<Ptr<SlotReelVO>> all = ActiveSlotsConfigVO()->ReelsVOs();
        const ReelStrips strips = ActiveController()->GetPositionReelsSymbols(ActiveSlotsConfigVO()->ReelSetsVOs().First()->Id);
        constexpr int Heights = Record::MostRows - Record::FewestRows + 1;
        for (int height = 0; height < Heights; ++height) {
            List<Ptr<SlotReelVO>> rows;
            for (int col = 0; col < NumberOfReels(); ++col) rows.Add(all[col * Heights + height]);
            for (const auto& reel : reelsByHeight.Add(CreateReels(rows, strips, reelsContainer))) {
                reel->Transform()->SetParentAndResetTransform(reelTransforms[reel->ReelNumber()]->FindChild("reels"));
                reel->ToggleVisibility(false);
            }
        }
        SetHeights(Record(), 0);
    }

private:
    enum class Logo { BaseGame, FreeGame, AfterPick };

    static constexpr float ColumnWidth = 310, RowHeight = 276, ResizeSeconds = 0.3f;
    static constexpr int MostWays = 6 * 6 * 6 * 6 * 6;

    int ScattersOrWilds(int col) const {
        const int scatters = ActiveController()->NumberOfScattersInLastSpin(col);
        return scatters > 0 ? scatters : ActiveController()->NumberOfWildsInLastSpin(col);
    }

    void PickOrEndSpin() {
        if (!IsInStandardGame() || !Data<Record>()->IsJackpotTriggered) return Base::PreOnAllReelsStopped();
        const auto endSpin = [this] {
            coinBowl->Empty();
            ShowLogo(Logo::AfterPick);
            Base::PreOnAllReelsStopped();
        };
        featureView->Run(Data<Record>()->JackpotWinsArray, true, Hold("the jackpot pick", {this, endSpin}, Waits::ForPlayer));
    }

    // Gives each column the number of rows that the reply says, and returns the number of ways to win. If the highest column is too high
    // for the screen, all symbols get smaller, but the columns keep their width.
    int SetHeights(const Record& record, float seconds) {
        ReelViews active;
        int ways = 1, tallest = 0;
        for (int col = 0; col < NumberOfReels(); ++col) {
            const int rows = record.RowsOf(col);
            active.Add(reelsByHeight[rows - Record::FewestRows][col]);
            ways *= rows;
            tallest = std::max(tallest, rows);
        }
        const float scale = std::min(1.0f, roomInRows / float(tallest));
        Tween::Scale(reelsContainer, scale, seconds);
        for (int col = 0; col < NumberOfReels(); ++col) {
            Widen(*active[col], ColumnWidth / scale);
            Tween::Size(reelTransforms[col], {ColumnWidth / scale, float(record.RowsOf(col)) * RowHeight}, seconds);
        }
        lineBadge->SetText(FormatCount(ways) + " Ways");

        const ReelViews before = Reels();
        SetReels(active);
        for (const auto& reel : active) reel->ToggleVisibility(true);
        CarrySpinOver(*this, before);
        // Hides the old reels only when the columns have their new sizes. While a column shrinks, its old reel fills the rows that the new,
        // shorter one lacks.
        CallAfter(seconds, {this, [=, this] { HideFormerReels(before); }});
        return ways;
    }

    // Sets the width of the reel, but doesn't stretch its symbols.
    static void Widen(BaseReelView& reel, float width) {
        reel.Transform()->SetSize({width, reel.Transform()->Height()});
        reel.CalculateBounds();
        for (const auto& view : reel.CurrentDisplayedSymbolsList()) view->OwnerSceneObject().SetSize(reel.SymbolSize());
    }

    void HideFormerReels(const ReelViews& before) {
        RestFormerReels(*this, before);
        for (const auto& reel : before) reel->ToggleVisibility(Reels().Contains(reel));
    }

    void ShowLogo(Logo shown) {
        for (int logo = 0; logo < logos.Count(); ++logo) logos[logo]->SetActive(logo == int(shown));
    }

    List<ReelViews> reelsByHeight;

    Ref<JackpotPick> featureView;
    Ref<SilkRoadSecretBowl> coinBowl;
    // The object of each column. Its child "reels" holds several reels of different heights, of which only one is shown.
    List<Ref<SceneObject>> reelTransforms;
    List<Ref<SceneObject>> logos;
    Ref<Label> lineBadge;
    // How many rows fit into the machine at full size. If a reel has more, all reels are drawn smaller.
    float roomInRows = 3.6f;

    FIELDS(SilkRoadSecretMachineView, BaseSlotsMachineView, featureView, coinBowl, reelTransforms, logos, lineBadge, roomInRows)
};

COMPONENT(SilkRoadSecretMachineView)

}
