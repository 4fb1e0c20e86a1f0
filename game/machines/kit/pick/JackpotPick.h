#pragma once
#include "game/machines/kit/pick/PickBoard.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

class JackpotPick;

// The animation before or after a `JackpotPick`. Subclasses define it with `CreateTimetable`.
class PickSequenceView : public BaseSlotGameUISequenceView {
public:
    void Run(JackpotPick& ofPick, Delegate<void()> done = {});

protected:
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onDone, nullptr)(); }

    Action Home(std::string trigger);
    Action ShowMachine(bool isVisible) { return Visible(baseMachineAnimator, isVisible); }
    Action ShowMessage(bool isVisible) { return Visible(message, isVisible); }
    Action ShowBoard(bool isVisible);
    Action OwnMusic(std::string_view setting);

    Ref<JackpotPick> pick;
    Ref<Animator> baseMachineAnimator, message;

private:
    Delegate<void()> onDone;

    OPTIONAL(nextButton, message)
    FIELDS(PickSequenceView, BaseSlotGameUISequenceView, baseMachineAnimator, message)
};

// Hides the board and shows the reels again. It shows a message only if no jackpot was won. Otherwise the spin's results announce the
// jackpot.
class PickOutroView : public PickSequenceView {
protected:
    Rows CreateTimetable() override;

    FIELDS(PickOutroView, PickSequenceView)
};

// Shows on a jackpot's meter how many of its medals the player has found. Each medal flies there from its tile.
class PickTally : public BaseViewComponent {
public:
    void Clear() { found = 0; }
    void Add(const PickTile& from);
    int Missing() const { return needed - found; }

private:
    void Count(int number);

    int found = 0;

    int needed = 3;
    // The object that flies from a tile to the meter. Each flight uses a copy of it.
    Ref<SceneObject> medal;
    Ref<Label> countText;
    // This animator gets the trigger "Found" as a medal arrives, and "NeedsOneMore" while a single medal is missing.
    Ref<Animator> animator;

    FIELDS(PickTally, BaseViewComponent, needed, medal, countText, animator)
};

// The game in which the player turns over tiles and wins a jackpot: an intro, the board beside the jackpots' meters, and an outro.
class JackpotPick : public PickBoard {
public:
    void SetOwnerMachine(BaseSlotsMachineView& machine);
    const Ref<BaseSlotsMachineView>& OwnerMachine() const { return prizes->OwnerMachine(); }
    // Remembers the jackpots' amounts, which the meters beside the board show during the game. Call it when a spin starts, before the spin
    // can win a jackpot and so lower its amount.
    void CachePreviousProgressives() { previousProgressiveValues = prizes->Values(); }

    // Plays the whole game, from the intro to the outro. Until `done` is called, the caller must hold the machine, with `Waits::ForPlayer`.
    // The machine's music plays again by then.
    void Run(List<std::string> reveals, bool hasWinner, Delegate<void()> done);
    // `Appear` shows the board, and `Leave` hides it. Only a `PickSequenceView` calls them.
    void Appear();
    void Leave() { featureViewAnimator->SetBool("IsVisible", false); }

protected:
    void ShowFind(const PickTile& tile, const std::string& tier) override;
    void ShowWin(const std::string& tier) override;

private:
    List<std::int64_t> Stakes() const;
    Ref<PickTally> TallyOf(int slot) const;
    // Shows the text `key`, with the name of a jackpot in it. `slot` is the jackpot's place in `prizes`.
    void Say(const std::string& key, int slot);
    void EndFeatureGame(const Delegate<void()>& done);

    List<std::int64_t> previousProgressiveValues;

    Ref<Animator> featureViewAnimator;
    Ref<JackpotRow> prizes;
    Ref<PickSequenceView> intro, outro;
    // The names of the settings that hold the sounds' ids, without the machine's title.
    std::string revealSoundSetting, endSoundSetting;

    OPTIONAL(intro, outro)
    FIELDS(JackpotPick, PickBoard, featureViewAnimator, prizes, intro, outro, revealSoundSetting, endSoundSetting)
};

}
