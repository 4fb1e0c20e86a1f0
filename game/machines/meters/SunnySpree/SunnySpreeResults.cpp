#include "framework/services/audio/AudioUtils.h"
#include "game/casino/logic/MachineEvents.h"
#include "game/machines/meters/SunnySpree/SunnySpreeSettings.h"
#include "game/machines/meters/SunnySpree/SunnySpreeViews.h"
#include "game/machines/meters/bonusGame/BonusPromiseSequenceView.h"
#include "game/machines/meters/bonusGame/CollectingResultsRenderer.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::SunnySpree {

// The box around a symbol that is being collected. Light runs over it.
class SunnySpreeSymbolHighlighterView : public BaseReelSymbolHighlighterView {
public:
    static constexpr const char* PannerPropName = "_Panner";

    void ToggleHighlight(bool isVisible) {
        Base::ToggleHighlight(isVisible);
        if (!isVisible) return;
        winBoxImage->GetMaterial()->SetFloat(PannerPropName, 6);
        Tween::MaterialFloat(winBoxImage->GetMaterial(), PannerPropName, 0, float(GameSettings().WinStreakBoxShimmerDisplayTimeMS()) / 1000)
            .Loops(2);
    }

private:
    Ref<Image> winBoxImage;

    FIELDS(SunnySpreeSymbolHighlighterView, BaseReelSymbolHighlighterView, winBoxImage)
};

// In the free game, symbols that win together with a wild are collected on a meter. Before the usual show of the wins, shows the lines of
// these symbols one after another, while each symbol flies to the meter.
class SunnySpreeResultsRenderer : public CollectingResultsRenderer {
protected:
    void ExecutePreHighlightAll() override {
        if (!Spree().IsInFreeGame() || Collected().IsEmpty()) return Advance();
        AudioUtils::PlayAudioClip(GameSettings().SunnySpreeGongSoundId());
        DispatchCollected(MachineEvents::OnGoldenSymbolCollectionStarted, Logic(), Collected().Count());
        isCollecting = true;
        Start(Collect(Collected(), Spree().Hold("the collection", Continuation())));
    }

    void HighlightLineLossSymbol(BaseReelView& reel, int index) override {
        if (!isCollecting) Base::HighlightLineLossSymbol(reel, index);
    }

private:
    using CollectedSymbols = List<SunnySpreeFreeGameLogicController::CollectedSymbol>;

    SunnySpreeMachineView& Spree() const { return *Cast<SunnySpreeMachineView>(parentMachineView); }
    const CollectedSymbols& Collected() const { return Spree().FreeLogic().LastSpinCollectedSymbols(); }

    // Collects the symbols that have won: shows one winning line after the other, and lets its symbol fly to the meter. While that symbol
    // still flies, the next line is already shown.
    Routine Collect(CollectedSymbols collected, Delegate<void()> done) {
        const double lineSeconds = GameSettings().WinStreakLineDisplayTimeMS() / 1000.0;
        int inMeter = Spree().FreeLogic().CollectedSymbolsList().Count() - collected.Count(), left = collected.Count();
        scale.Begin(left, 1);
        for (const auto& [symbol, result] : collected) {
            Spree().NoteProgress();
            ClearLines();
            LightLines({result}, true);
            for (const auto& box :
                 Spree().GetOffScreenAnimationSceneObject("SunnySpreeCollectionBox")->GetAllInChildren<SunnySpreeSymbolHighlighterView>())
                box->ToggleHighlight(true);
            DrawLine(*result);
            Spree().AddCollectedSymbolToMeter(*symbol, PlaceOf(*symbol, *result));
            const bool isLast = --left == 0;
            co_await Seconds{isLast ? SunnySpreeMachineView::CollectSeconds : lineSeconds};
            scale.Next();
            if (Spree().WidenFullMeter(++inMeter) && !isLast) co_await Seconds{SunnySpreeMachineView::WidenSeconds};
        }
        ClearLines();
        isCollecting = false;
        if (Spree().IsBagFull()) CallOutView::Of(Spree())->Tell(GetLocalizedString("SunnySpreeFullBag"), std::move(done));
        else done();
    }

    void ClearLines() {
        for (const auto& reel : CurrentReels()) reel->ClearAllCollectedSymbolsHighlights();
        ClearAllSymbolsHighlights();
    }

    // Where the collected symbol stands on its winning line. For a win without a line, the middle of the reels.
    Vec2 PlaceOf(const SlotSymbolVO& symbol, const SlotPayResult& result) const {
        for (int i = 0; result.LineVO && i < std::min(CurrentReels().Count(), result.LineVO->Reels.Count()); ++i)
            if (const int row = result.LineVO->Reels[i]; CurrentReels()[i]->CurrentResultSymbols().HasIndex(row))
                if (const auto view = CurrentReels()[i]->GetSymbolView(row); view->SymbolId() == symbol.Id)
                    return view->SymbolImage()->OwnerSceneObject().WorldPosition();
        return OwnerSceneObject().WorldPosition();
    }

    bool isCollecting = false;
    RisingScale scale;

    FIELDS(SunnySpreeResultsRenderer, CollectingResultsRenderer)
};

// The free game's opening message: the doors of a shop, which open and show the first collected symbol.
class SunnySpreeFreeGamesSequenceView : public BonusPromiseSequenceView {
public:
    using BonusPromiseSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t games) override {
        Base::StartSequence(owner, games);
        if (const auto first = Cast<SunnySpreeMachineView>(owner)->FreeLogic().CollectedSymbolsList().At(0)) symbol->Populate(*first);
    }

protected:
    Rows CreateTimetable() override {
        const auto collect = [this] {
            DispatchCollected(MachineEvents::OnGoldenSymbolCollectionStarted, OwnerMachineView()->ActiveController(), 1);
        };
        Rows rows = Base::CreateTimetable();
        rows.Insert(rows.FindIndex([](const auto& row) { return row.step == int(Step::Finish); }), {Step::Finish, At(0), {this, collect}});
        return rows;
    }

private:
    Ref<SunnySpreeCollectedSymbolView> symbol;

    FIELDS(SunnySpreeFreeGamesSequenceView, BonusPromiseSequenceView, symbol)
};

// Announces the bonus spins, with all symbols that will be wild in them.
class SunnySpreeBonusGamesSequenceView : public BaseFreeGamesSequenceView {
public:
    using BaseFreeGamesSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t games) override {
        Base::StartSequence(owner, games);
        symbolsContainer->RemoveAllChildren();
        for (const auto& symbol : Cast<SunnySpreeBonusGameLogicController>(owner->BonusGameLogicController())->CollectedSymbolsList())
            symbolTemplate->Instantiate<SunnySpreeCollectedSymbolView>(symbolsContainer)->Populate(*symbol);
    }

private:
    Ref<SceneObject> symbolsContainer;
    Ptr<Template> symbolTemplate;

    FIELDS(SunnySpreeBonusGamesSequenceView, BaseFreeGamesSequenceView, symbolsContainer, symbolTemplate)
};

COMPONENT(SunnySpreeSymbolHighlighterView)
COMPONENT(SunnySpreeResultsRenderer)
COMPONENT(SunnySpreeFreeGamesSequenceView)
COMPONENT(SunnySpreeBonusGamesSequenceView)

}
