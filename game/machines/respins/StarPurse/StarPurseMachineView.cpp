#include "game/machines/respins/StarPurse/StarPurseMachineView.h"

#include "engine/ui/layout/Layout.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/analytics/AnalyticsRecords.h"

namespace Com::Velquor::Corvane::StarPurse {

COMPONENT(StarPurseMachineView)

using View = StarPurseMachineView;
using Record = StarPurseSlotDataSTO;

bool View::IsValidComponent() {
    return bonusPrizesTextArray.Count() == Record::Reels && ufoSkeletonArray.Count() == Record::Reels && Base::IsValidComponent();
}

void View::PopulateIndependentReels() {
    if (!grid.IsBuilt()) {
        AddGrid(List<int>::Filled(Record::Reels, Record::ExtraRows), extraIndependentReelsContainer, "ExtraReelContainer",
                extraReelTemplate);
        // Puts row 0 below row 1, as a reel grows upwards and begins with row 0.
        for (int col = 0; col < Record::Reels; ++col)
            for (const int row : {1, 0}) ExtraGrid(0).At({col, row})->OwnerSceneObject().SetAsLastSibling();
    }
    Base::PopulateIndependentReels();
}

void View::PreOnAllReelsStopped() {
    if (Record()->WildSwitchSymbol.empty()) return Base::PreOnAllReelsStopped();
    Start(BringWilds(Hold("the saucers' wilds", {this, [this] { Base::PreOnAllReelsStopped(); }})));
}

Routine View::BringWilds(Delegate<void()> done) {
    visitors->SetTrigger("Visit");
    co_await Seconds{ArrivalSeconds};
    SwitchToWild(Record()->WildSwitchSymbol);
    co_await Seconds{WonderSeconds};
    done();
}

void View::SwitchToWild(const std::string& symbolId) {
    AudioUtils::PlayAudioClip(GameSettings().StarPurseWildSwitchSoundId());
    for (const int col : {1, 2, 3}) {
        const auto reel = Reels()[col];
        for (int row = 0; row < reel->CurrentResultSymbols().Count(); ++row)
            if (reel->CurrentResultSymbols()[row]->SymbolId() == symbolId) reel->SwapSymbol(row + 1, WildId, true)->ToggleAnimation(true);
    }
}

void View::OnAllReelsStopped() {
    const auto logic = ActiveController();
    if (IsRespin()) ShowRespinsLeft(TotalNumOfRespins());
    else if (!HasRespins() && logic->CurrentSpinMatchesAndAdditionalWinnings() > Saturate::Multiply(FineWin, logic->PendingPlayerBet()))
        logoSkeleton->Play();
    Base::OnAllReelsStopped();
}

void View::RecordSpinResultAnalytics(const std::string& featureGameType) {
    if (!IsRespin())
        return Base::RecordSpinResultAnalytics(Record()->WildSwitchSymbol.empty() ? featureGameType
                                                                                  : GameSettings().StarPurseFeatureGameTypeStr());
    RecordSpinResultWith([](FinishedSpin& spin) {
        spin.gameId += "_RESPIN";
        spin.featureGameType = "BG_RESPIN";
    });
}

void View::ToggleRespinMachine(bool isShown) {
    respinMachineAnimator->SetBool("IsVisible", isShown);
    if (!isShown) return;
    independentReelsContainer->SetActive(true); // shows the cells, so that the purses are seen before the first of them falls
    LiftSaucers(0);
}

void View::StartRespinGame() {
    const auto start = Hold("the purses' fall", {});
    PreStartRespinGame();
    Layout::Rebuild(*independentReelsContainer); // updates the positions of the cells, to which the purses will fall
    GrowReels();
    LetPursesFall(start);
}

// Also writes the prizes onto the saucers, which come into view together with the cells.
void View::MatchSymbolsForRespin() {
    Base::MatchSymbolsForRespin();
    const auto& prizes = Record()->BonusPrizeList;
    for (int col = 0; col < Record::Reels; ++col) {
        const auto prize = prizes.At(col);
        if (!prize) continue;
        Values::Write(*bonusPrizesTextArray[col], prize->Type == "MULT"     ? Format("{0}X", prize->Multiplier)
                                                  : prize->Type == "CREDIT" ? ToText(prize->Value)
                                                                            : prize->Jackpot);
    }
}

void View::OnResultRenderCompleted() {
    if (!IsRespin() || IsResuming()) return Base::OnResultRenderCompleted();
    GrowReels();
    LetPursesFall(Hold("the purses' fall", {this, [this] { Base::OnResultRenderCompleted(); }}));
}

// Lets the held purses fall to the bottom of their reels. What falls are copies: the cells themselves don't move, and show the purses at
// their new places afterwards.
void View::LetPursesFall(const Delegate<void()>& done) {
    const List<Backend::StarPurseFall> falls = Record()->Falls();
    if (falls.IsEmpty()) return done();
    ActiveController()->SetCurrentSpinData(Record()->AfterFall());
    const std::string purseId = RespinLogicController()->RespinSymbolId();
    const auto placeOf = [&](Rules::Cell cell) { return grid.At(cell)->DisplayedSymbol()->OwnerSceneObject().WorldPosition(); };
    SymbolViews copies;
    for (const auto& [from, to] : falls) {
        const auto cell = grid.At(to);
        SceneObject& copy = copies.Add(cell->GetViewFromThePool(purseId))->OwnerSceneObject();
        copy.SetParentAndResetTransform(shiftingSymbolsContainer);
        copy.SetSize(cell->SymbolSize());
        copy.SetWorldPosition(placeOf(to));
        // Remembers the anchored position, not the world position, as the grid may be zoomed during the fall.
        const float bottom = copy.AnchoredPosition().y;
        copy.SetWorldPosition(placeOf(from));
        Tween::MoveAnchoredY(&copy, bottom, FallSeconds).Ease(Ease::OutBounce);
    }
    for (const auto& fall : falls) grid.At(fall.from)->MatchSymbol(GetRandomNonRespinSymbolId());

    const auto land = [=, this] {
        for (int i = 0; i < falls.Count(); ++i) {
            const auto cell = grid.At(falls[i].to);
            cell->ReturnViewToThePool(copies[i]);
            cell->MatchSymbol(purseId);
        }
        done();
    };
    CallAfter(FallSeconds + RestSeconds, {this, land});
}

void View::GrowReels() {
    int grownRows = 0;
    bool hasGrown = false;
    for (int col = 0; col < Record::Reels; ++col)
        for (int row = 0; row < Record::ExtraRows && Record()->HeldInReel(col) >= Record::Rows + row; ++row) {
            const auto cell = ExtraGrid(0).At({col, row});
            grownRows = std::max(grownRows, row + 1);
            if (grid.Cells().Contains(cell)) continue;
            grid.Grow({cell});
            cell->OwnerSceneObject().Get<Animator>()->SetBool("IsVisible", true);
            hasGrown = true;
        }
    LiftSaucers(grownRows);
    if (hasGrown && !IsResuming()) AudioUtils::PlayAudioClip(GameSettings().StarPurseReelGrowSoundId());
}

void View::LiftSaucers(int grownRows) {
    constexpr float RowsBelowThem = 5.2f; // what is in view before the grid grows, in rows: its own four, and the saucers above
    respinMachine->ShowRows(RowsBelowThem + float(grownRows));
    const float cellHeight = grid.Cells().First()->SymbolSize().y;
    Tween::MoveAnchoredY(sky, cellHeight * float(grownRows - Record::ExtraRows), LiftSeconds).Ease(Ease::InOutSine);
}

void View::StartRespinEndSequence() {
    Base::StartRespinEndSequence();
    respinCounterContainer->SetActive(false);
}

void View::ResumeRespins(const Ptr<BaseRespinSlotDataSTO>& record) {
    if (!Cast<StarPurseSlotDataSTO>(record)->OwesBoughtSpin()) return Base::ResumeRespins(record);
    Replay(record);
    StartBaseGameAudio();
    RequestSpin();
}

}
