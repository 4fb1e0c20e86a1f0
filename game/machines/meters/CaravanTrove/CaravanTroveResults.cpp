/*
 * Animates what the logic has already settled: first the collection of each spin's wilds or
 * crystal balls, and at the end the tally in the closing message. The renderer walks through the
 * cells of the last spin, raises the meter for each and changes the symbol there, then continues
 * with the normal display of wins. The closing view copies the totals when it starts, counts them
 * up ball by ball, and finally releases the crystal reward into the bonus game's winnings. Since
 * the records already hold the final totals, each animation works out its own starting value.
 */
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveSettings.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveViews.h"
#include "game/machines/meters/bonusGame/CollectingResultsRenderer.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::CaravanTrove {

COMPONENT(CaravanTroveReelSymbolView)

void CaravanTroveReelSymbolView::ShowMark(std::int64_t mark) {
    // A mark of 0 or less shows no number. The alpha is restored because an earlier wipe may have
    // faded the label out.
    Base::ShowMark(mark);
    goldCrystalBallAnimationContainer->SetActive(false);
    wildValueText->SetText(mark > 0 ? FormatCount(mark, {CountForm::Short}) : "");
    wildValueText->SetAlpha(1);
}

void CaravanTroveReelSymbolView::OnReturnedToPool() {
    // The wipe is stopped first, or its fade would go on when the pooled symbol is used again.
    ToggleNumberWipeAnimation(false);
    ShowMark(0);
    Base::OnReturnedToPool();
}

void CaravanTroveReelSymbolView::ToggleGoldCrystalBallAnimation(bool isOn) {
    if (isOn) AudioUtils::PlayAudioClip(GameSettings().CaravanTroveCrystalBallCollectSoundId());
    goldCrystalBallAnimationContainer->SetActive(isOn);
}

void CaravanTroveReelSymbolView::ToggleNumberWipeAnimation(bool isOn) {
    numbersWipeContainer->SetActive(isOn);
    // Ends a running fade before the alpha is restored, so that the two don't work against each
    // other. After a completed fade the text is empty, and restoring the alpha shows nothing.
    numberWipeSequence.Kill();
    wildValueText->SetAlpha(1);
    if (!isOn) return;
    const auto empty = [this] { wildValueText->SetText(""); };
    numberWipeSequence = Tween::Fade(wildValueText, 0, GameSettings().CaravanTroveNumberWipeTextFadeTime()).OnComplete({this, empty});
    AudioUtils::PlayAudioClip(GameSettings().CaravanTroveNumberWipeSoundId());
}

// Before a spin's wins are shown, adds the coins of the winning wilds to the meter, or in the bonus game the crystal balls that have
// landed.
class CaravanTroveResultsRenderer : public CollectingResultsRenderer {
protected:
    // Has to lead to the next phase on every path: at once if there is nothing to collect, or else
    // through the callback that both routines call at their end.
    void ExecutePreHighlightAll() override {
        const bool hasWilds = Trove().IsInFreeGame() && Trove().FreeLogic().LastSpinNewWildValue() > 0;
        if (!hasWilds && (!Trove().IsInBonusGame() || Trove().BonusLogic().LastSpinCrystals().IsEmpty())) return Advance();
        const Delegate<void()> done = Trove().Hold("the collection", Continuation());
        Start(hasWilds ? CollectWilds(done) : CollectCrystals(done));
    }

private:
    CaravanTroveMachineView& Trove() const { return *Cast<CaravanTroveMachineView>(parentMachineView); }
    // Divides by a floating-point number to keep fractions: 1500 ms become 1.5 seconds.
    static Seconds Look() { return {GameSettings().CaravanTrovePreCollectionDisplayTimeMS() / 1000.0}; }

    Routine CollectWilds(Delegate<void()> done) {
        LightLines(CurrentPayResult(), false);
        co_await Look();
        const auto& logic = Trove().FreeLogic();
        // The record's total already includes this spin. With a total of 700 and new wilds of 200
        // and 50, the meter starts from 450 and goes to 650 and 700.
        std::int64_t total = logic.CurrentTotalWildValue() - logic.LastSpinNewWildValue();
        // Held by value, as the routine is suspended between wilds and shouldn't depend on the
        // controller's list staying the same.
        const auto wilds = logic.LastSpinCollectedWilds();
        for (const auto& wild : wilds) {
            const auto crystal = Trove().Crystal(wild.cell);
            Trove().NoteProgress();
            Trove().CollectWildValue(total += wild.value);
            crystal->ToggleNumberWipeAnimation(true);
            co_await Seconds{GameSettings().CaravanTroveNumberWipeTotalAnimationTime()};
            crystal->ToggleNumberWipeAnimation(false);
        }
        done();
    }

    Routine CollectCrystals(Delegate<void()> done) {
        const auto cells = Trove().BonusLogic().LastSpinCrystals();
        for (const Cell cell : cells) CurrentReels()[cell.col]->HighlightSymbol(cell.row);
        co_await Look();
        // The landed balls are already in the record's count: with 5 in total and 2 new ones, the
        // meter shows 4 and then 5.
        int count = Trove().BonusLogic().TotalNumberOfGoldCrystals() - cells.Count();
        for (const Cell cell : cells) {
            const auto crystal = Trove().Crystal(cell);
            Trove().NoteProgress();
            Trove().CollectGoldCrystal(++count);
            crystal->ToggleGoldCrystalBallAnimation(true);
            co_await Seconds{GameSettings().CaravanTroveCollectCrystalBallAnimationTime()};
            // Also switches off the ball's collecting animation and leaves the symbol without a
            // number.
            crystal->ShowMark(0);
            co_await Seconds{0.1};
        }
        done();
    }

    FIELDS(CaravanTroveResultsRenderer, CollectingResultsRenderer)
};

// The closing message. It counts the crystal balls and what they pay, and then tells what the free game and the bonus game have won
// together.
class CaravanTroveFreeGamesCompleteView : public BaseFreeGamesCompleteView {
public:
    enum class Step { Start, Tally, Results, Finish };

    using BaseFreeGamesCompleteView::StartSequence;
    // The winnings passed in lack the held-back crystal reward, so it is added for the message.
    // This only works before CountCrystalsReward, after which CrystalsReward gives 0.
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) override {
        const auto& logic = Cast<CaravanTroveMachineView>(owner)->BonusLogic();
        crystalsCollected = logic.TotalNumberOfGoldCrystals();
        wildsCollected = logic.TotalWildsValue();
        crystalsText->SetText(FormatCount(crystalsCollected));
        wildsText->SetText(FormatCount(wildsCollected));
        crystalsText->OwnerSceneObject().SetActive(true);
        // Removes the numbers of an earlier tally, which would otherwise show until the first ball
        // is counted.
        for (const auto& label : {animatedCrystalsText, animatedTotalText}) label->SetText("");
        Base::StartSequence(std::move(owner), winnings + logic.CrystalsReward());
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        tallyAnimator->OwnerSceneObject().SetActive(false);
    }

    // With crystal balls, the Tally step lasts until StartTally's sequence reports that it is
    // ready, and the result appears once the tally has been dismissed. Without them, Tally moves
    // on at once and the tally panel is never activated. Winnings below 1 choose the plain message
    // instead of the one that announces a win.
    Rows CreateTimetable() override {
        const Ref<Animator> result = currentWinnings < 1 ? freeGamesCompleteAnimator : youHaveWonAnimator;
        Rows rows = {{Step::Tally, At(0), Music(FreeGameOutroLoopSoundId())}};
        if (crystalsCollected > 0)
            rows.AddRange({{Step::Tally, At(0), Active(tallyAnimator, true)},
                           {Step::Tally, AfterAnimation(), {this, &CaravanTroveFreeGamesCompleteView::StartTally}},
                           {Step::Results, At(0), Trigger(tallyAnimator, "Dismiss")},
                           {Step::Results, AfterAnimation(), Active(tallyAnimator, false)}});
        else rows.Add({Step::Tally, At(0), Next()});
        rows.AddRange({{Step::Results, Then(0), Active(result, true)},
                       {Step::Results, AfterAnimation(), EndOldWin()},
                       {Step::Results, Then(0), Ready()},
                       {Step::Finish, At(0), Trigger(result, "Dismiss")},
                       {Step::Finish, AfterAnimation(), Active(result, false)},
                       {Step::Finish, Then(0), Done()}});
        return rows;
    }

    void ExecuteOnSequenceCompleteLogic() override {
        // Comes before the base class completes the sequence, so that whatever reads the winnings
        // from then on gets them with the crystal reward.
        Cast<CaravanTroveMachineView>(OwnerMachineView())->BonusLogic().CountCrystalsReward();
        Base::ExecuteOnSequenceCompleteLogic();
    }

private:
    void StartTally() {
        crystalsText->OwnerSceneObject().SetActive(false);
        auto tally = Sequence::New(this);
        // Counts from 1, so each step shows the number of balls so far. Three balls at 500 coins
        // show 500, 1000 and 1500, each followed by a punch of the total.
        for (int i = 1; i <= crystalsCollected; ++i)
            tally.AppendCallback({this, [=, this] { UpdateResults(i); }})
                .Append(Tween::Punch(&animatedTotalText->OwnerSceneObject(), 0.2f, 0.5f));
        // Appended last, so the message waits for the final punch.
        tally.AppendCallback(Ready());
    }

    void UpdateResults(int crystals) {
        const auto machine = OwnerMachineView();
        machine->NoteProgress();
        animatedCrystalsText->SetText(FormatCount(crystals));
        animatedTotalText->SetText(FormatCount(Saturate::Multiply(wildsCollected, crystals)));
        // Uses the record's field and not the controller's AccumulatedWinnings, which still leaves
        // out the crystal reward at this point. The target is the same for each ball.
        machine->ResultsRenderer()->SetWinsTextTo(machine->Data()->AccumulatedWinnings, 750);
        AudioUtils::PlayAudioClip(GameSettings().CaravanTroveChaChingSoundId());
    }

    // Copied in StartSequence, so that the timetable and the tally work with the same numbers
    // throughout.
    int crystalsCollected = 0;
    std::int64_t wildsCollected = 0;

    Ref<Animator> tallyAnimator;
    Ref<Label> crystalsText, wildsText, animatedCrystalsText, animatedTotalText;

    FIELDS(CaravanTroveFreeGamesCompleteView, BaseFreeGamesCompleteView, tallyAnimator, crystalsText, wildsText, animatedCrystalsText,
           animatedTotalText)
};

COMPONENT(CaravanTroveResultsRenderer)
COMPONENT(CaravanTroveFreeGamesCompleteView)

}
