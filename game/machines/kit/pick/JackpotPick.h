#pragma once
#include "game/machines/kit/pick/PickBoard.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

class JackpotPick;

// The message before a pick, and the way back to the reels after it. A machine's subclass has the timetable.
class PickSequenceView : public BaseSlotGameUISequenceView {
public:
    void Run(JackpotPick& ofPick, Delegate<void()> done = {});

protected:
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onDone, nullptr)(); }

    // Further actions for a timetable.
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

// Gives the reels their place back. The spin's results tell of a won jackpot, so there is a message only when none was won.
class PickOutroView : public PickSequenceView {
protected:
    Rows CreateTimetable() override;

    FIELDS(PickOutroView, PickSequenceView)
};

// On the meter of a jackpot: how many of its medals a pick has found. Each flies there from its tile.
class PickTally : public BaseViewComponent {
public:
    void Clear() { found = 0; }
    void Add(const PickTile& from);
    int Missing() const { return needed - found; }

private:
    void Count(int number);

    int found = 0;

    int needed = 3;
    // Copied for each flight.
    Ref<SceneObject> medal;
    Ref<Label> countText;
    // It gets "Found" as a medal arrives, and "NeedsOneMore".
    Ref<Animator> animator;

    FIELDS(PickTally, BaseViewComponent, needed, medal, countText, animator)
};

// A whole pick: its intro, the board beside the jackpots as the reels have shown them, and its outro, which takes the board away.
class JackpotPick : public PickBoard {
public:
    void SetOwnerMachine(BaseSlotsMachineView& machine);
    const Ref<BaseSlotsMachineView>& OwnerMachine() const { return prizes->OwnerMachine(); }
    // Call it as a spin starts, while the pools still hold what it may win.
    void CachePreviousProgressives() { previousProgressiveValues = prizes->Values(); }

    // Call it under a hold that waits for the player. `done` comes after the outro, with the game's music back.
    void Run(List<std::string> reveals, bool hasWinner, Delegate<void()> done);
    bool HasWinner() const { return hasWonTier; }
    // For the intro and the outro.
    void Appear();
    void Leave() { featureViewAnimator->SetBool("IsVisible", false); }

protected:
    void ShowFind(const PickTile& tile, const std::string& tier) override;
    void ShowWin(const std::string& tier) override;

private:
    List<std::int64_t> Stakes() const;
    Ref<PickTally> TallyOf(int slot) const;
    // Shows a text with the name of that jackpot in it.
    void Say(const std::string& key, int slot);
    void EndFeatureGame(const Delegate<void()>& done);

    List<std::int64_t> previousProgressiveValues;
    bool hasWonTier = false;

    Ref<Animator> featureViewAnimator;
    Ref<JackpotRow> prizes;
    Ref<PickSequenceView> intro, outro;
    // The machine's settings, without its title.
    std::string revealSoundSetting, endSoundSetting;

    OPTIONAL(intro, outro)
    FIELDS(JackpotPick, PickBoard, featureViewAnimator, prizes, intro, outro, revealSoundSetting, endSoundSetting)
};

}
