#include "game/machines/holdspins/EruptionIsle/EruptionIsleMachineView.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "game/slots/blocks/Values.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/machine/CollectWin.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/StageVeil.h"

#include <numeric>

namespace Com::Velquor::Corvane::EruptionIsle {

namespace {

constexpr double LookSeconds = 0.6;

int CellsOf(const List<Ptr<EruptionIsleBlockSymbol>>& blocks) {
    int cells = 0;
    for (const auto& block : blocks) cells += block ? block->Width * block->Height : 0;
    return cells;
}

}

void EruptionIsleMachineView::OnResultRenderCompleted() {
    if (!Run().IsWon()) return Base::OnResultRenderCompleted();
    Start(SetupLockNWin(Hold("the start of Lock N Win", {this, [this] { Base::OnResultRenderCompleted(); }})));
}

Routine EruptionIsleMachineView::SetupLockNWin(Done done) {
    ResultsRenderer()->CelebrateFeature();
    co_await Seconds{ResultsRenderer()->CelebrationSeconds};
    Answer<> isInSight;
    WhenInSight(this, isInSight);
    co_await isInSight;
    StageVeil::Of(*this)->Gather(SymbolViews()); // an empty list, so that no symbols fly to the message
    lockNWinIntroAnimator->OwnerSceneObject().SetActive(true);
    lockNWinIntroAnimator->SetBool("IsVisible", true);
    co_await Seconds{2};
    lockNWinIntroAnimator->SetBool("IsVisible", false);
    StageVeil::Of(*this)->FallFor(lockNWinIntroAnimator);
    co_await Seconds{1};
    lockNWinIntroAnimator->OwnerSceneObject().SetActive(false);
    ResultsRenderer()->ClearResults();
    ShowLockNWin();
    done();
}

void EruptionIsleMachineView::ShowLockNWin() {
    homeViewAnimator->SetTriggerIfActive("TriggerRespin");
    ApplyMode(MachineMode::Respins);
    ToggleAllSymbolsAnimations(false);
    for (const auto& reel : Reels()) reel->ClearAllSymbolsHighlights();
    UpdateBlockSymbols();
}

void EruptionIsleMachineView::StartSpin() {
    if (const int left = Record()->NumberOfLockNWinSpins; left > 0) UpdateLockNWinSpinsCounter(left - 1);
    else ClearBlockSymbols();
    Base::StartSpin();
}

void EruptionIsleMachineView::UpdateLockNWinSpinsCounter(int spins) {
    const char* words = spins == 1 ? "EruptionIsleRemainingRespin" : "EruptionIsleRemainingRespins";
    lockNWinSpinsText->SetText(Format("{0} {1}", spins, GetLocalizedString(words)));
}

// Joins the lava balls into blocks, after the player has had time to see new ones. If all reels are full, Lock N Win ends although spins
// are left, and a message says so.
Routine EruptionIsleMachineView::SetLavaIntoBlocks(Done done) {
    const int cells = CellsOf(Record()->BlockSymbolsList);
    if (cells > CellsOf(currentBlockSymbols.Select([](const auto& view) { return view->BlockInfo; }))) co_await Seconds{LookSeconds};
    const int room = std::accumulate(Reels().begin(), Reels().end(), 0,
                                     [](int sum, const auto& reel) { return sum + reel->NumberOfDisplayedSymbols(); });
    if (cells == room) {
        Answer<> told;
        CallOutView::Of(*this)->Tell(GetLocalizedString("AllReelsFull"), told);
        co_await told;
    }
    UpdateBlockSymbols();
    done();
}

void EruptionIsleMachineView::UpdateBlockSymbols() {
    UpdateLockNWinSpinsCounter(Record()->NumberOfLockNWinSpins);
    const auto before = currentBlockSymbols.Select([](const auto& view) { return view->BlockInfo; });
    ClearBlockSymbols();
    for (const auto& block : Record()->BlockSymbolsList) {
        const auto first = block ? Cast<EruptionIsleReelView>(Reels().At(block->Col)) : nullptr;
        const Ref<BaseReelView> last = first ? Reels().At(block->Col + block->Width - 1) : nullptr;
        if (!last || block->Row < 0 || block->Row >= first->NumberOfDisplayedSymbols()) {
            GameEngine::LogError("A lava block lies outside the reels");
            continue;
        }
        const auto view = first->GenerateBlockSymbol();
        const Rect from = first->GetImageWorldRect(block->Row), to = last->GetImageWorldRect(block->Row);
        view->OwnerSceneObject().SetParentAndResetTransform(blockSymbolsContainer);
        view->OwnerSceneObject().SetSize(GameSettings().GetEruptionIsleBlockSize(block->BlockType));
        view->OwnerSceneObject().SetWorldPosition({(from.min.x + to.max.x) / 2, from.max.y});
        view->ToggleBacking(true);
        view->BlockInfo = block;
        view->SetLavaBallText(Values::Shown(ToText(block->Value)));
        currentBlockSymbols.Add(view);
        const bool wasThere = before.Any(
            [&](const auto& old) { return old->Col == block->Col && old->Row == block->Row && old->BlockType == block->BlockType; });
        if (!wasThere) view->PlayLanding();
    }
    const auto cellOf = [](const auto& view) { return Cell{view->BlockInfo->Col, view->BlockInfo->Row}; };
    currentBlockSymbols.Sort([&](const auto& a, const auto& b) { return cellOf(a) < cellOf(b); });
}

void EruptionIsleMachineView::ClearBlockSymbols() {
    for (const auto& view : std::exchange(currentBlockSymbols, {})) view->OwnerReelView()->ReturnViewToThePool(view);
}

void EruptionIsleMachineView::ToggleAllSymbolsDimmer(bool isOn) {
    shouldDimSymbols = isOn;
    for (const auto& reel : Reels())
        for (const auto& view : reel->CurrentDisplayedSymbolsList()) Cast<EruptionIsleReelSymbolView>(view)->ToggleSymbolDimmer(isOn);
}

void EruptionIsleMachineView::StartFeatureOutroSequence(Done done) {
    onFeatureCollected = std::move(done);
    featureOutroSequence->StartSequence(this, Saturate::Add(Data()->TotalAdditionalPay, Data()->ProgressivesWins));
}

void EruptionIsleMachineView::OnFeatureSequenceComplete() {
    homeViewAnimator->SetTrigger("TriggerBaseGame");
    ApplyMode(MachineMode::Base);
    UpdateVolcanoState();
    ClearBlockSymbols();
    CollectWin(*this, ResultsRenderer()->AccumulatedWinnings());
    ResultsRenderer()->NoteCelebrated(ActiveController()->AllWinnings());
    std::exchange(onFeatureCollected, nullptr)();
}

// Shows the results of a spin. In the feature Lock N Win, no winning lines are highlighted.
class EruptionIsleResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void ExecuteHighlightAllWinningSymbols() override {
        if (Data().IsLockNWinSpin) Advance();
        else Base::ExecuteHighlightAllWinningSymbols();
    }

    // Plays the sound of a feature that was won. If that is the free game, animates only the volcanoes meanwhile, and not the lava balls.
    void ExecutePlayFeatureSound() override {
        if (parentMachineView->IsFreeGameTriggered())
            for (const auto& volcano : Volcanoes()) Cast<EruptionIsleReelSymbolView>(volcano)->ForceToggleAnimation(true);
        Base::ExecutePlayFeatureSound();
    }
    SymbolViews FeatureSymbols() const override { return parentMachineView->IsFreeGameTriggered() ? Volcanoes() : Base::FeatureSymbols(); }

private:
    SymbolViews Volcanoes() const {
        return parentMachineView->GetSymbolViewsInResult(parentMachineView->ActiveSlotsConfigVO()->WildSymbolsVOs().First()->Id);
    }
    const EruptionIsleSlotDataSTO& Data() const { return *parentMachineView->Data<EruptionIsleSlotDataSTO>(); }

    FIELDS(EruptionIsleResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(EruptionIsleResultsRenderer)

void EruptionIsleMachineView::CelebrateJackpot(Done done) { ResultsRenderer()->TellWin(std::move(done)); }

}
