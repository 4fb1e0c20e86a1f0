#include "framework/services/audio/AudioUtils.h"
#include "game/casino/logic/MachineEvents.h"
#include "game/machines/meters/SunnySpree/SunnySpreeSettings.h"
#include "game/machines/meters/SunnySpree/SunnySpreeViews.h"
#include "game/machines/meters/bonusGame/BonusPromiseSequenceView.h"
#include "game/machines/meters/bonusGame/CollectingResultsRenderer.h"
#include "game/slots/blocks/RisingScale.h"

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

// Shows each line that has collected a symbol, and the symbol's way to the meter.
class SunnySpreeResultsRenderer : public CollectingResultsRenderer {
protected:
    void ExecutePreHighlightAll() override {
        const auto& collected = Spree().FreeLogic().LastSpinCollectedSymbols();
        if (!Spree().IsInFreeGame() || collected.IsEmpty()) return Advance();
        goOn = Spree().Hold("the collection", Continuation());
        AudioUtils::PlayAudioClip(GameSettings().SunnySpreeGongSoundId());
        LightLines(collected.Select([](const auto& each) { return each.result; }), true);
        for (const auto& box :
             Spree().GetOffScreenAnimationSceneObject("SunnySpreeCollectionBox")->GetAllInChildren<SunnySpreeSymbolHighlighterView>())
            box->ToggleHighlight(true);
        CollectAfter(GameSettings().WinStreakLineDisplayTimeMS(), {this, &SunnySpreeResultsRenderer::CollectSymbols});
    }

    void HighlightLineLossSymbol(BaseReelView& reel, int index) override {
        if (!goOn) Base::HighlightLineLossSymbol(reel, index);
    }

private:
    SunnySpreeMachineView& Spree() const { return *Cast<SunnySpreeMachineView>(parentMachineView); }

    void CollectSymbols() {
        const auto& logic = Spree().FreeLogic();
        const auto& collected = logic.LastSpinCollectedSymbols();
        int inMeter = logic.CollectedSymbolsList().Count() - collected.Count();
        collection = Sequence::New(this);
        row.Begin(collected.Count(), 1);
        for (const auto& [symbol, result] : collected) {
            const auto showLine = [this, result] {
                Spree().NoteProgress();
                ClearAllSymbolsHighlights();
                DrawLine(*result);
            };
            collection.AppendCallback({this, showLine})
                .AppendInterval(0.06f)
                .AppendCallback({this, [this, symbol, result] { Spree().AddCollectedSymbolToMeter(*symbol, PlaceOf(*symbol, *result)); }})
                .AppendInterval(2)
                .AppendCallback({this, [this] { row.Next(); }});
            Spree().GrowCollectionSymbolMeter(collection, ++inMeter);
        }
        collection.AppendCallback({this, &SunnySpreeResultsRenderer::OnSymbolCollectionSequenceCompleted});
        DispatchCollected(MachineEvents::OnGoldenSymbolCollectionStarted, Logic(), collected.Count());
    }

    // Where the symbol stands on its line, and the middle of the reels for a win without one.
    Vec2 PlaceOf(const SlotSymbolVO& symbol, const SlotPayResult& result) const {
        for (int i = 0; result.LineVO && i < std::min(CurrentReels().Count(), result.LineVO->Reels.Count()); ++i)
            if (const int row = result.LineVO->Reels[i]; CurrentReels()[i]->CurrentResultSymbols().HasIndex(row))
                if (const auto view = CurrentReels()[i]->GetSymbolView(row); view->SymbolId() == symbol.Id)
                    return view->SymbolImage()->OwnerSceneObject().WorldPosition();
        return OwnerSceneObject().WorldPosition();
    }

    void OnSymbolCollectionSequenceCompleted() {
        for (const auto& reel : CurrentReels()) reel->ClearAllCollectedSymbolsHighlights();
        ClearAllSymbolsHighlights();
        std::exchange(goOn, nullptr)();
    }

    Delegate<void()> goOn;
    RisingScale row;

    FIELDS(SunnySpreeResultsRenderer, CollectingResultsRenderer)
};

// Shop doors that open on the first collected symbol.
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

// Shows all that will be wild.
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
