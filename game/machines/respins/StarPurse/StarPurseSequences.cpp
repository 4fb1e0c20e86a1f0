/*
 * Runs the messages before and after the respins. The first brings in the respin grid, the second
 * adds up the win and takes the grid away. The collection is a chain whose steps each start the
 * next. StartCollectionSequence first walks the full reels through PlayBonusPrizeCollection, which
 * raises currentBonusCollectedValue or stores a factor in reelMultipliers. Only then come the
 * purses, as GetCurrentSymbolValue needs those factors.
 */
#include "framework/core/extensions/MiscUtils.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/respins/StarPurse/StarPurseMachineView.h"

namespace Com::Velquor::Corvane::StarPurse {

// The message before the respins. Meanwhile the respin grid takes the place of the reels.
class StarPurseRespinAwardedSequenceView : public BaseRespinAwardedSequenceView {
protected:
    // Puts its own rows before those of the base class. The veil set in Message is released in
    // Finish, so these two rows must stay a pair.
    Rows CreateTimetable() override {
        const auto machine = Cast<StarPurseMachineView>(RespinMachineView);
        Rows rows{{Step::Message, At(0), {this, [=] { machine->KeepBaseMachineBehindVeil(true); }}},
                  {Step::Message, At(0), {this, [=] { machine->ToggleBaseMachine(false); }}},
                  {Step::Finish, At(0), {this, [=] { machine->KeepBaseMachineBehindVeil(false); }}},
                  {Step::Finish, At(0), {this, [=] { machine->ToggleRespinMachine(true); }}}};
        rows.AddRange(Base::CreateTimetable());
        return rows;
    }

    FIELDS(StarPurseRespinAwardedSequenceView, BaseRespinAwardedSequenceView)
};

// Collects what the respins have won. Over each reel hangs a flying saucer with a prize for filling that reel. These prizes come first.
// Then come the purses, reel by reel and from the top, but those of a full reel all at once.
class StarPurseRespinCompleteSequenceView : public BaseRespinCompletedSequenceView {
protected:
    std::string RespinCollectionSoundId() const override { return GameSettings().StarPurseRespinCollectSoundId(); }

    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Add({Step::Message, At(0.1), Trigger(homeAnimator, "TriggerBaseGame")});
        rows.Add({Step::Message, At(0.1), {this, [this] { Machine()->ToggleRespinMachine(false); }}});
        return rows;
    }

    void ExecuteOnSequenceCompleteLogic() override {
        Machine()->ClearRespinMachine();
        Base::ExecuteOnSequenceCompleteLogic();
    }

    void StartCollectionSequence() override {
        // Calls the base version on purpose: the override here returns this very field, which may
        // still hold the total of an earlier run.
        currentBonusCollectedValue = Base::WonBeforeCollection();
        reelMultipliers = List<int>::Filled(StarPurseSlotDataSTO::Reels, 1);
        BeginTotalAt(currentBonusCollectedValue);
        scale.Begin(FullReels() + StepsOfPurses()); // each prize plays a higher note: first those for full reels, then the purses
        PlayBonusPrizeCollection(0);
    }

    std::int64_t WonBeforeCollection() const override { return currentBonusCollectedValue; }

    void PlayNextCollection() override {
        const auto cell = NextHeldCell();
        if (cell && IsFull(cell->IndependentCol())) CollectReel(cell->IndependentCol());
        else Base::PlayNextCollection();
    }

    RespinCells CurrentIndependentReelsList() const override {
        // Sorts by reel, then from the top. Extra cells lie above row 0 and count upwards, so
        // their rows 0 and 1 become -1 and -2, and a reel's order is -2, -1, 0, 1, 2, 3.
        const auto placeOf = [](const auto& cell) {
            return std::pair(cell->IndependentCol(), cell->ExtraGrid() < 0 ? cell->IndependentRow() : -1 - cell->IndependentRow());
        };
        RespinCells cells = RespinMachineView->IndependentReelsList();
        cells.Sort([&](const auto& a, const auto& b) { return placeOf(a) < placeOf(b); });
        return cells;
    }

    // A purse of 500 on a reel with factor 3 counts 1500, but a purse with a jackpot keeps factor
    // 1. StartCollectionSequence must have filled reelMultipliers before.
    std::int64_t GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const override {
        const auto info = cell.GetCurrentSymbolInfo();
        const int factor = info && info->JackpotType.empty() ? reelMultipliers[cell.IndependentCol()] : 1;
        return Saturate::Multiply(Base::GetCurrentSymbolValue(cell), factor);
    }

private:
    Ref<StarPurseMachineView> Machine() const { return Cast<StarPurseMachineView>(RespinMachineView); }

    // Needs 4 + 2 = 6 held purses, so four filled grid rows aren't enough without both extra
    // cells.
    bool IsFull(int reel) const {
        return Machine()->Record()->HeldInReel(reel) == StarPurseSlotDataSTO::Rows + StarPurseSlotDataSTO::ExtraRows;
    }
    int FullReels() const {
        int full = 0;
        for (int reel = 0; reel < StarPurseSlotDataSTO::Reels; ++reel) full += IsFull(reel);
        return full;
    }
    // A full reel is one step, and so is each purse elsewhere. Two full reels and three other
    // purses make 5, so StartCollectionSequence begins the scale with 2 + 5 = 7.
    int StepsOfPurses() const {
        return FullReels() + CurrentIndependentReelsList().Count(
                                 [this](const auto& cell) { return cell->IsRespinSymbol() && !IsFull(cell->IndependentCol()); });
    }

    RespinCells CellsOf(int reel) const {
        return CurrentIndependentReelsList().Where([=](const auto& cell) { return cell->IndependentCol() == reel; });
    }

    // Collects all purses of a full reel together. They open one after the other from the top, and their sum flies from the middle of the
    // reel.
    void CollectReel(int reel) {
        Machine()->NoteProgress();
        if (const auto before = std::exchange(currentRespinSymbol, nullptr))
            Cast<BaseRespinIndependentReelView>(before->OwnerReelView())->ToggleOnTop(false);
        const RespinCells cells = CellsOf(reel);
        for (int i = 0; i < cells.Count(); ++i) {
            const auto open = [cell = cells[i]] {
                cell->ToggleOnTop(true);
                cell->DisplayedSymbol()->ToggleCollectAnimation(true);
            };
            // Six purses open 0 to 0.25 seconds from now, but their sum is complete as soon as the
            // loop ends.
            CallAfter(SecondsToNextPurse * i, {this, open});
            targetCollectedValue = Saturate::Add(targetCollectedValue, GetCurrentSymbolValue(*cells[i]));
        }
        AudioUtils::PlayAudioClip(RespinCollectionSoundId());
        AudioUtils::PlayAudioClip(CollectSoundId());
        const auto count = [=, this] {
            CelebratePrize();
            CountToTarget({this, [=, this] { OnReelCollected(cells); }});
        };
        // The reel must have cells, or there is no maximum to dereference. Values are compared
        // after the reel's factor, and among equals the topmost purse is taken.
        const auto best = *std::ranges::max_element(cells, {}, [this](const auto& cell) { return GetCurrentSymbolValue(*cell); });
        BringPrize(cells[cells.Count() / 2]->OwnerSceneObject(), JackpotOn(*best), GetCurrentSymbolValue(*best), {this, count});
    }

    // Moves the index past the reel's lowest cell, which skips the whole reel. This works because
    // CurrentIndependentReelsList keeps a reel's cells together, with the lowest last.
    void OnReelCollected(const RespinCells& cells) {
        for (const auto& cell : cells) cell->ToggleOnTop(false);
        currentCollectedValue = targetCollectedValue;
        currentSymbolIndex = CurrentIndependentReelsList().IndexOf(cells.Last()) + 1;
        PlayNextCollection();
    }

    // Plays the prize of the first full reel from `reel` on, then goes on with the reel after it.
    // Once no prize is left, the purses follow, and the scale begins anew with their steps alone.
    void PlayBonusPrizeCollection(int reel) {
        const auto data = Machine()->Record();
        while (reel < data->BonusPrizeList.Count() && !IsFull(reel)) ++reel;
        const auto prize = data->BonusPrizeList.At(reel);
        if (!prize || reel >= StarPurseSlotDataSTO::Reels) {
            Base::StartCollectionSequence();
            return scale.Begin(StepsOfPurses());
        }

        Machine()->NoteProgress();
        Machine()->Saucer(reel)->Play();
        const Delegate<void()> next{this, [=, this] { PlayBonusPrizeCollection(reel + 1); }};
        if (prize->Type == "MULT") return void(Start(MultiplyReel(reel, prize->Multiplier, next)));
        // With 1000 so far and a prize of 250, the target is 1250 and 250 is shown as the prize.
        // currentBonusCollectedValue must be 1250 before `next` runs, as the next prize is added
        // to it.
        targetCollectedValue = Saturate::Add(
            currentBonusCollectedValue,
            prize->Type == "CREDIT" ? prize->Value : data->JackpotValue(MiscUtils::TryParseEnum<JackpotTypeEnum>(prize->Jackpot)));
        const auto count = [=, this] {
            CelebratePrize();
            CountToTarget(next);
            currentBonusCollectedValue = targetCollectedValue;
        };
        BringPrize(Machine()->Saucer(reel)->OwnerSceneObject(), prize->Type == "JACKPOT" ? Machine()->PrizeOver(reel) : "",
                   targetCollectedValue - currentBonusCollectedValue, {this, count});
    }

    // Adds nothing to the total itself: the factor takes effect when the purses are collected.
    // `done` is taken by value because the coroutine outlives the call that starts it.
    Routine MultiplyReel(int reel, int factor, Delegate<void()> done) {
        reelMultipliers[reel] = factor;
        const RespinCells cells = CellsOf(reel);
        for (const auto& cell : cells) cell->DisplayedSymbol()->PlaySymbolTextAnimator();
        co_await Seconds{0.4};
        for (const auto& cell : cells)
            cell->DisplayedSymbol()->SetDisplayedRespinSymbolValue(ToText(Saturate::Multiply(cell->GetCurrentSymbolInfo()->Value, factor)));
        co_await Seconds{0.3};
        scale.PlayNext();
        done();
    }

    static constexpr float SecondsToNextPurse = 0.05f;

    std::int64_t currentBonusCollectedValue = 0;
    List<int> reelMultipliers;

    FIELDS(StarPurseRespinCompleteSequenceView, BaseRespinCompletedSequenceView)
};

COMPONENT(StarPurseRespinAwardedSequenceView)
COMPONENT(StarPurseRespinCompleteSequenceView)

}
