#include "engine/animation/Animator.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/RectMask.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/meters/Ziggurat/ZigguratGemView.h"
#include "game/machines/meters/Ziggurat/ZigguratSettings.h"
#include "game/machines/meters/Ziggurat/ZigguratSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::Ziggurat {

namespace {

// Returns the gems on each reel's meter, and which reels a full meter has turned wild, as the last reply to `logic` says.
ZigguratGemsState GemsOf(const BaseSlotsLogicController& logic, bool isFree) {
    const auto data = logic.Data<ZigguratSlotDataSTO>();
    if (!data) return {};
    return isFree ? data->FreeGameGemsState : *PerBet::Find(data->GemsStateMap, logic);
}

}

// The logic of the base game and of the free game. If a full meter has turned a reel wild, all its cells count as wilds. Scatters (the
// towers) there still count as scatters, too.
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

// A reel that a wild column of stones can cover. It plays a sound if it stops with a gem or an extra spin.
class ZigguratReelView : public BaseReelView {
public:
    // The state of the stone column that makes the reel wild. In the base game, each spin uses up one gem of the reel's meter. When none is
    // left, the column is `Leaving`: it disappears as the next spin starts.
    enum class Column { None, Standing, Leaving };

    void ShowColumn(Column column) {
        pillar->SetBool("IsStanding", column != Column::None);
        pillar->SetBool("IsLeaving", column == Column::Leaving);
    }

    // Covers the reel with its wild column, which rises from below, stone by stone.
    void Raise(Delegate<void()> done) { Start(RaiseStones(std::move(done))); }

    // Whether the reel plays its suspense animation. It does so if a scatter that is still missing may land on it, or a gem that would
    // raise one of the last wild columns (`IsDecisive`).
    bool ShouldPlayAnticipationDrama() const override;

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        window->SetEnabled(false);
    }
    void StartBounceSequence() override;

private:
    static constexpr float PushSeconds = 0.18f, RestSeconds = 0.06f;

    Routine RaiseStones(Delegate<void()> done) {
        const int stones = NumberOfDisplayedSymbols();
        window->SetEnabled(true);
        PlaceStones(-stones);
        for (int raised = 1; raised <= stones; ++raised) {
            AudioUtils::PlayAudioClip("ZigguratStone");
            dust->SetActive(false);
            dust->SetActive(true);
            Tween::Value(float(raised - 1 - stones), float(raised - stones), PushSeconds, {this, &ZigguratReelView::PlaceStones})
                .Ease(Ease::OutBack);
            co_await Seconds{PushSeconds + RestSeconds};
        }
        window->SetEnabled(false);
        flash->SetActive(true);
        done();
    }

    // Places the stones of the wild column `rows` rows above their cells. The number is negative while the column still rises from below.
    void PlaceStones(float rows) {
        for (const auto& stone : Covers().Views())
            stone->OwnerSceneObject().SetAnchoredPosition({0, RowY(stone->ResultIndex()) + rows * SymbolSize().y});
    }

    bool Shows(const std::string& symbolId) const { return GetFirstResultSymbolIndex(symbolId) >= 0; }

    // Hides stones outside the reel's cells. It is enabled while a column of stones rises into the reel from below.
    Ref<RectMask> window;
    Ref<Animator> pillar;
    Ref<SceneObject> dust, flash;

    FIELDS(ZigguratReelView, BaseReelView, window, pillar, dust, flash)
};

// Gems fly from the reels to the meters above them, and a full meter raises a wild column on its reel. Each column brightens the
// background.
class ZigguratMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode) override { RefreshReels(); }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        if (IsShowingWinnings()) ResultsRenderer()->Skip();
        StickyMap(Reels()).Release(); // removes the highlighted wild columns; `RefreshReels` shows the new bet's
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
        const auto collected = Join(gemsViews.Count(), {this, [=, this] { Start(RaiseColumns(state, goOn)); }});
        for (const auto& meter : gemsViews) {
            const int gems = state.Counters.At(meter->Reel());
            const SymbolViews landed = NewGemsOn(*Reels()[meter->Reel()]);
            const auto arrived = [=] {
                meter->ShowGems(gems);
                collected();
            };
            if (landed.IsEmpty()) arrived();
            else meter->Collect(landed, ZigguratGemView::FlightsApart * float(newGems), gems, {this, arrived});
            newGems += landed.Count();
        }
    }

    void SwitchToStandardGame() override {
        Base::SwitchToStandardGame();
        RefreshReels();
        ShowLastFace(*this); // needed for the symbols behind the wild columns, which the player sees when a column sinks
    }

    // A wild column of stones hides the symbols of its reel. If a tower (a scatter) or a gem has landed behind it, removes the stone in
    // front of that, so that the player sees that the symbol counts. Only in the base game.
    void OpenColumn(BaseReelView& reel) {
        if (!IsInStandardGame() || reel.Covers().IsEmpty()) return;
        for (int row = 0; row < reel.NumberOfDisplayedSymbols(); ++row)
            if (IsTower(reel, row) || reel.CurrentResultSymbols()[row]->SymbolId() == GameSettings().ZigguratCollectionSymbolId())
                reel.Covers().Release(row);
    }

    // Whether one more gem on this reel would raise the last missing wild column. In a free game, in which columns stay until the end, it
    // may also be the last but one.
    bool IsDecisive(const BaseReelView& reel) const {
        const auto meter = gemsViews.Find([&](const auto& other) { return other->Reel() == reel.ReelNumber(); });
        return meter && meter->IsOneShort() && StandingColumns() >= gemsViews.Count() - (IsInFreeGame() ? 2 : 1);
    }

    // Lets reels turn longer not only for scatters, but also if a gem may land that raises the last missing wild column (see `IsDecisive`).
    // Then the reel of this gem and all reels after it turn longer.
    bool SetAnticipationSounds() override {
        const bool hasTowers = Base::SetAnticipationSounds();
        int decisive = Reels().Count() - 1;
        while (decisive > 0 && !(Reels()[decisive]->IsSpinning() && IsDecisive(*Reels()[decisive]))) --decisive;
        if (decisive <= 0 || Reels()[decisive]->IsDramaticAnticipation()) return hasTowers;
        if (extendedReelSpinTimesArr.IsEmpty()) extendedReelSpinTimesArr = List<int>::Filled(Reels().Count(), 0);
        for (int later = decisive; later < Reels().Count(); ++later) extendedReelSpinTimesArr[later] += ConfigExtendedSpinTimeMS();
        Reels()[decisive]->SetIsDramaticAnticipation(true);
        return true;
    }

    bool ShouldPlayWindUpSound(Ref<BaseReelView> reel) const override {
        const auto next = Reels().At(reel->ReelNumber() + 1);
        return Base::ShouldPlayWindUpSound(reel) || (next && next->IsDramaticAnticipation() && IsDecisive(*next));
    }

    int ConfigExtendedSpinTimeMS() const override { return GameSettings().ZigguratExtendedSpinTimeMS(); }

private:
    static constexpr float PourSeconds = 0.25f, LookSeconds = 0.4f, CallSeconds = 1.7f, DawnSeconds = 0.8f;

    ZigguratGemsState Gems() const { return GemsOf(*ActiveController(), IsInFreeGame()); }
    Ref<ZigguratReelView> ReelOf(const ZigguratGemView& meter) const { return Cast<ZigguratReelView>(Reels()[meter.Reel()]); }
    int StandingColumns() const {
        return gemsViews.Count([this](const auto& meter) { return !ReelOf(*meter)->Covers().IsEmpty(); });
    }

    // The gems on this reel that fly to its meter. There are none if a free game has already made the reel a wild column, as its meter is
    // full then.
    SymbolViews NewGemsOn(BaseReelView& reel) const {
        if (IsInFreeGame() && !reel.Covers().IsEmpty()) return {};
        return reel.CurrentResultSymbols().Where(
            [](const auto& view) { return view->SymbolId() == GameSettings().ZigguratCollectionSymbolId(); });
    }

    void RefreshReels() {
        const ZigguratGemsState state = Gems();
        for (const auto& meter : gemsViews) {
            meter->ShowGems(state.Counters.At(meter->Reel()));
            if (state.Collected.At(meter->Reel())) CoverReel(*ReelOf(*meter));
            else ReelOf(*meter)->Covers().Release();
        }
        ShowColumns();
    }

    void DrainColumns() {
        for (const auto& meter : gemsViews) {
            const auto reel = ReelOf(*meter);
            if (reel->Covers().IsEmpty()) continue;
            if (meter->LoseGem()) {
                for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) CoverCell(*reel, row);
                continue;
            }
            reel->Covers().TurnAway();
            AudioUtils::PlayAudioClip(GameSettings().ZigguratWildReelDisappearSoundId());
        }
        ShowColumns();
    }

    // Raises a wild column on each reel whose gem meter has just become full, one after the other. If now all reels with a meter have a
    // column, celebrates that.
    Routine RaiseColumns(ZigguratGemsState state, Delegate<void()> done) {
        bool hasRisen = false;
        for (const auto& meter : gemsViews) {
            const auto reel = ReelOf(*meter);
            if (!state.Collected.At(meter->Reel())) continue;
            const bool wasThere = !reel->Covers().IsEmpty();
            if (!wasThere) {
                meter->PourLight();
                co_await Seconds{PourSeconds};
            }
            CoverReel(*reel);
            if (wasThere) continue;
            Answer<> risen;
            reel->Raise(risen);
            ground->SetTrigger("Quake");
            co_await risen;
            hasRisen = true;
            AudioUtils::PlayAudioClip(IsInFreeGame() ? GameSettings().ZigguratWildReelLockSoundId()
                                                     : GameSettings().ZigguratWildReelAppearSoundId());
            ShowColumns();
            co_await Seconds{LookSeconds};
        }
        ShowColumns();
        if (hasRisen && StandingColumns() == gemsViews.Count() && !IsInCompetitiveGame()) {
            AudioUtils::PlayAudioClip("ZigguratSunrise");
            hero->SetTrigger("Feature");
            allColumnsSign->SetActive(true);
            co_await Seconds{CallSeconds};
        }
        done();
    }

    void ShowColumns() {
        using Column = ZigguratReelView::Column;
        for (const auto& meter : gemsViews) {
            const auto reel = ReelOf(*meter);
            const bool stands = !reel->Covers().IsEmpty();
            reel->ShowColumn(!stands ? Column::None : meter->IsEmpty() ? Column::Leaving : Column::Standing);
            meter->Beckon(!stands && meter->IsOneShort());
        }
        if (std::exchange(brightness, StandingColumns()) == StandingColumns()) return;
        const float share = float(brightness) / float(gemsViews.Count());
        Tween::Fade(sun, share * share, DawnSeconds); // squared, so that the last column adds most of the light
        Tween::Fade(night, 1 - share, DawnSeconds);
    }

    static void CoverReel(BaseReelView& reel) {
        for (int row = 0; row < reel.NumberOfDisplayedSymbols(); ++row)
            if (IsTower(reel, row)) reel.Covers().Release(row);
            else CoverCell(reel, row);
    }

    static void CoverCell(BaseReelView& reel, int row) { reel.Covers().Stick(row, GameSettings().ZigguratWildReelSymbolId()); }
    static bool IsTower(const BaseReelView& reel, int row) {
        const auto symbol = reel.CurrentResultSymbols().At(row);
        return symbol && symbol->IsScatterSymbol();
    }

    int newGems = 0, brightness = 0;

    List<Ref<ZigguratGemView>> gemsViews;
    Ref<Animator> hero, ground;
    Ref<SceneObject> allColumnsSign;
    // The background's light and darkness. A free game begins dark, and each wild column fades `sun` in and `night` out.
    Ref<CanvasGroup> sun, night;

    FIELDS(ZigguratMachineView, BaseSlotsMachineView, gemsViews, hero, ground, allColumnsSign, sun, night)
};

bool ZigguratReelView::ShouldPlayAnticipationDrama() const {
    return Base::ShouldPlayAnticipationDrama() ||
           (IsDramaticAnticipation() && Cast<ZigguratMachineView>(OwnerMachineView())->IsDecisive(*this));
}

void ZigguratReelView::StartBounceSequence() {
    const auto& settings = GameSettings();
    if (Shows(settings.ZigguratCollectionSymbolId())) AudioUtils::PlayAudioClip(settings.ZigguratGoldCoinAppearSoundId());
    if (Shows(settings.ZigguratExtraSpinsSymbolId())) AudioUtils::PlayAudioClip(settings.ZigguratSilverCoinAppearSoundId());
    Cast<ZigguratMachineView>(OwnerMachineView())->OpenColumn(*this);
    Base::StartBounceSequence();
}

COMPONENT(ZigguratMachineView)
COMPONENT(ZigguratReelView)

}
