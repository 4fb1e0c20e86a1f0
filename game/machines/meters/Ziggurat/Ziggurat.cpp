#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/meters/Ziggurat/ZigguratGemView.h"
#include "game/machines/meters/Ziggurat/ZigguratSettings.h"
#include "game/machines/meters/Ziggurat/ZigguratSlotDataSTO.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::Ziggurat {

namespace {

// As of the logic's last reply.
ZigguratGemsState GemsOf(const ISlotsLogicController& logic, bool isFree) {
    const auto data = logic.Data<ZigguratSlotDataSTO>();
    if (!data) return {};
    return isFree ? data->FreeGameGemsState : *PerBet::Find(data->GemsStateMap, logic);
}

}

// Every row of a wild column counts as a wild, and a tower in it as a tower, too. The strip turns on below it.
template <class Mode> class ZigguratLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsDrawn() || shown.IsForScatters()) return;
        if (GemsOf(*this, std::derived_from<Mode, BaseFreeGameLogicController>).Collected.At(shown.Col()))
            shown.Reel(shown.Col(), GameSettings().ZigguratWildReelSymbolId());
    }
};

MACHINE(Ziggurat, ZigguratLogic<BaseGameLogicController>, ZigguratLogic<BaseFreeGameLogicController>)

// Gems fly from the reels to the meters above them, and a full meter turns its reel into a wild column.
class ZigguratMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode) override { RefreshReels(); }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        if (IsShowingWinnings()) ResultsRenderer()->Skip(false);
        StickyMap(Reels()).Release(); // a column that the next bet has too would keep the light of this bet's win
        RefreshReels();
    }

    void StartSpin() override {
        newGems = 0;
        if (IsInStandardGame()) DrainColumns();
        Base::StartSpin();
    }

    void PreOnAllReelsStopped() override {
        const auto goOn = Hold("the gems", {this, [this] { Base::PreOnAllReelsStopped(); }});
        const ZigguratGemsState state = Gems();
        const auto collected = Join(gemsViews.Count(), goOn);
        for (const auto& meter : gemsViews) {
            const int reel = meter->Reel(), gems = state.Counters.At(reel);
            const auto arrived = [=, this] {
                meter->ShowGems(gems);
                if (state.Collected.At(reel)) RaiseColumn(reel);
                collected();
            };
            const SymbolViews landed = NewGemsOn(*Reels()[reel]);
            if (landed.IsEmpty()) {
                arrived();
                continue;
            }
            meter->Collect(landed, ZigguratGemView::FlightsApart * float(newGems), gems, {this, arrived});
            newGems += landed.Count();
        }
    }

    // A tap that cuts the show of new gems short starts no spin. The base step may end the results, and ask for one, before it returns.
    void SkipWinnings(bool clearMainWinnings, bool spinIfValid) override {
        if (newGems > 0) isSkipped = false;
        Base::SkipWinnings(clearMainWinnings, spinIfValid);
    }

    void SwitchToStandardGame() override {
        Base::SwitchToStandardGame();
        if (IsSpinning()) return; // a parked auto spin
        RefreshReels();
        ShowLastFace(*this); // whose strip goes on behind the columns, and is seen when one sinks
    }

    // As its reel lands, a column of the base game lets through what counts behind it: towers, and gems until they have flown.
    void OpenColumn(BaseReelView& reel) const {
        if (IsInFreeGame()) return;
        for (int row = 0; row < reel.CurrentResultSymbols().Count(); ++row)
            if (IsTower(reel, row) || reel.CurrentResultSymbols()[row]->SymbolId() == GameSettings().ZigguratCollectionSymbolId())
                reel.Covers().Release(row);
    }

    int ConfigExtendedSpinTimeMS() const override { return GameSettings().ZigguratExtendedSpinTimeMS(); }

private:
    ZigguratGemsState Gems() const { return GemsOf(*ActiveController(), IsInFreeGame()); }

    // A column that a free game has locked has no more use for gems.
    SymbolViews NewGemsOn(BaseReelView& reel) const {
        if (IsInFreeGame() && !reel.Covers().IsEmpty()) return {};
        return reel.CurrentResultSymbols().Where(
            [](const auto& view) { return view->SymbolId() == GameSettings().ZigguratCollectionSymbolId(); });
    }

    void RefreshReels() {
        const ZigguratGemsState state = Gems();
        for (const auto& meter : gemsViews) {
            meter->ShowGems(state.Counters.At(meter->Reel()));
            if (state.Collected.At(meter->Reel())) CoverReel(meter->Reel());
            else Reels()[meter->Reel()]->Covers().Release();
        }
    }

    void DrainColumns() {
        for (const auto& meter : gemsViews) {
            Layer& column = Reels()[meter->Reel()]->Covers();
            if (column.IsEmpty()) continue;
            if (meter->LoseGem()) {
                for (int row = 0; row < Reels()[meter->Reel()]->NumberOfDisplayedSymbols(); ++row) CoverCell(meter->Reel(), row);
                continue;
            }
            column.TurnAway();
            AudioUtils::PlayAudioClip(GameSettings().ZigguratWildReelDisappearSoundId());
        }
    }

    void RaiseColumn(int reel) {
        const bool wasThere = !Reels()[reel]->Covers().IsEmpty();
        CoverReel(reel);
        if (wasThere) return;
        for (const auto& view : Reels()[reel]->Covers().Views()) view->PlayLanding();
        AudioUtils::PlayAudioClip(IsInFreeGame() ? GameSettings().ZigguratWildReelLockSoundId()
                                                 : GameSettings().ZigguratWildReelAppearSoundId());
    }

    void CoverReel(int reel) {
        for (int row = 0; row < Reels()[reel]->NumberOfDisplayedSymbols(); ++row)
            if (IsTower(*Reels()[reel], row)) Reels()[reel]->Covers().Release(row);
            else CoverCell(reel, row);
    }

    void CoverCell(int reel, int row) { Reels()[reel]->Covers().Stick(row, GameSettings().ZigguratWildReelSymbolId()); }
    static bool IsTower(const BaseReelView& reel, int row) {
        const auto symbol = reel.CurrentResultSymbols().At(row);
        return symbol && symbol->IsScatterSymbol();
    }

    int newGems = 0;

    List<Ref<ZigguratGemView>> gemsViews;

    FIELDS(ZigguratMachineView, BaseSlotsMachineView, gemsViews)
};

// Rings when it brings a gem or an extra spin, also behind a column.
class ZigguratReelView : public BaseReelView {
protected:
    void StartBounceSequence() override {
        const auto& settings = GameSettings();
        if (Shows(settings.ZigguratCollectionSymbolId())) AudioUtils::PlayAudioClip(settings.ZigguratGoldCoinAppearSoundId());
        if (Shows(settings.ZigguratExtraSpinsSymbolId())) AudioUtils::PlayAudioClip(settings.ZigguratSilverCoinAppearSoundId());
        Cast<ZigguratMachineView>(OwnerMachineView())->OpenColumn(*this);
        Base::StartBounceSequence();
    }

private:
    bool Shows(const std::string& symbolId) const { return GetFirstResultSymbolIndex(symbolId) >= 0; }

    FIELDS(ZigguratReelView, BaseReelView)
};

COMPONENT(ZigguratMachineView)
COMPONENT(ZigguratReelView)

}
