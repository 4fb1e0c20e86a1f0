#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/SpoilsView.h"

namespace Com::Velquor::Corvane {

// A wheel that is hidden until it is won, and then appears over the reels.
class WheelStageView : public BaseViewComponent {
public:
    void Open(Delegate<void()> whenAppeared = {});
    void Close() { animator->SetTriggerIfActive("Dismiss"); }
    Wheel& TheWheel() const { return *wheel; }
    // Shows the wheel in the metal that belongs to this level. Wedges that are added from now on have the colors of that metal.
    void SetLevel(int level);

protected:
    // The color of the wedge with this index. Each level of the wheel has a list of colors, which its wedges take in turn.
    Color ColorOf(int wedge) const;

    Ref<Wheel> wheel;

private:
    void OnWheelIntroAnimationDone() { std::exchange(onAppeared, nullptr)(); }

    Delegate<void()> onAppeared;
    int currentLevel = 0;

    Ref<Animator> animator;
    List<Ref<SceneObject>> levelArt;
    // For each level of the wheel (see `SetLevel`), the colors of its wedges.
    List<List<Color>> colors;

    OPTIONAL(levelArt)
    CALLS(WheelStageView, OnWheelIntroAnimationDone)
    FIELDS(WheelStageView, BaseViewComponent, wheel, animator, levelArt, colors)
};

class PrizeWedge : public WheelWedge {
public:
    void ShowAmount(std::string_view text, Color color);
    void ShowJackpot(std::string_view title);

private:
    Ref<Label> jackpotText;
    Color jackpotColor;

    FIELDS(PrizeWedge, WheelWedge, jackpotText, jackpotColor)
};

struct CreditWedgeInfoVO : BaseValueObject {
    int Index = 0;
    // The coins that the wedge wins at bet multiplier 1.
    std::int64_t Credits = 0;
    // The type of the jackpot that the wedge wins. Empty if it wins coins.
    std::string Jackpot;
    int Rotation = 0;

    FIELDS(CreditWedgeInfoVO, BaseValueObject, Index, Credits, Jackpot, Rotation)
};

// A wheel that wins coins and jackpots. Its settings, with the machine's title before them, are "WheelSpinSoundId", "WheelNumberOfSpins"
// and "WheelSpinTimeSeconds".
class CreditWheelView : public WheelStageView {
public:
    using Rows = List<Ptr<CreditWedgeInfoVO>>;

    template <class Row> static Rows RowsOf(const List<Ptr<Row>>& table) {
        return table.Select([](const Ptr<Row>& row) { return Ptr<CreditWedgeInfoVO>(row); });
    }

    // Gives the wheel its wedges and hides it.
    void Populate(Ref<BaseSlotsMachineView> machine, Rows table);
    void Lay(Rows table);
    // Writes the prizes on the wedges, for the bet of the current spin. `ratio` multiplies all amounts. For battles, pass the logic's
    // `MinBetRatio`.
    void ShowPrizes(double ratio = 1);
    // Writes this wheel's prizes on `other`, a wheel that only shows what this one can win.
    void ShowPrizesOn(Wheel& other, std::int64_t betMultiplier, double ratio = 1) const;
    bool IsJackpot(std::string_view wedgeId) const;
    virtual void DoSpinSequence(const std::string& wedgeId, Delegate<void()> done);
    // Ends the sound of the turning wheel. If it has stopped at coins, not at a jackpot, plays the machine's "WheelSpinStopSoundId".
    void PlayStopSound(std::string_view wedgeId) const;
    // Counts up to the amount, in figures over the wheel. They stay there until the next `ShowPrizes`.
    void DoRewardSequence(std::int64_t amount, float seconds);
    // Lets gold and words of praise for what the spin has won appear with these figures. Call this before DoRewardSequence.
    void Praise(std::int64_t won) { prizeSpoils->Tell(parentMachine, won); }

protected:
    Ref<Animator> rewardAnimator;

private:
    Ref<BaseSlotsMachineView> parentMachine;
    Rows rows;
    Counter reward;

    Ref<Label> rewardText;
    Ref<SpoilsView> prizeSpoils;

    FIELDS(CreditWheelView, WheelStageView, rewardAnimator, rewardText, prizeSpoils)
};

}
