#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A wheel that comes over the reels for its feature, and is hidden otherwise.
class WheelStageView : public BaseViewComponent {
public:
    void Open(Delegate<void()> whenAppeared = {});
    void Close() { animator->SetTriggerIfActive("Dismiss"); }
    Wheel& TheWheel() const { return *wheel; }
    // For a wheel that comes in several metals: shows the art of this one. Wedges get its colours when they are laid next.
    void SetLevel(int level);

protected:
    // The colours of the present level take turns around the wheel.
    Color ColorOf(int wedge) const;

    Ref<Wheel> wheel;

private:
    void OnWheelIntroAnimationDone() { std::exchange(onAppeared, nullptr)(); }

    Delegate<void()> onAppeared;
    int currentLevel = 0;

    Ref<Animator> animator;
    List<Ref<SceneObject>> levelArt;
    // The colours of the wedges, by level.
    List<List<Color>> colors;

    OPTIONAL(levelArt)
    CALLS(WheelStageView, OnWheelIntroAnimationDone)
    FIELDS(WheelStageView, BaseViewComponent, wheel, animator, levelArt, colors)
};

// A wedge that says an amount, or in a look of its own the name of a jackpot.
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
    // The prize at bet multiplier 1.
    std::int64_t Credits = 0;
    // A jackpot's type, on a wedge that wins it.
    std::string Jackpot;
    int Rotation = 0;

    FIELDS(CreditWedgeInfoVO, BaseValueObject, Index, Credits, Jackpot, Rotation)
};

// A wheel of coins and jackpots. Its settings are the machine's "WheelSpinSoundId", "WheelNumberOfSpins" and "WheelSpinTimeSeconds".
class CreditWheelView : public WheelStageView {
public:
    using Rows = List<Ptr<CreditWedgeInfoVO>>;

    template <class Row> static Rows RowsOf(const List<Ptr<Row>>& table) {
        return table.Select([](const Ptr<Row>& row) { return Ptr<CreditWedgeInfoVO>(row); });
    }

    // Fills the wheel, and leaves it hidden.
    void Populate(Ref<BaseSlotsMachineView> machine, Rows table);
    void Lay(Rows table);
    // Shows the prizes at the bet of the current spin, times `ratio`.
    void ShowPrizes(double ratio = 1);
    // Writes the same prizes on another wheel of the screen, which shows in advance what this one would pay.
    void ShowPrizesOn(Wheel& other, std::int64_t betMultiplier, double ratio = 1) const;
    bool IsJackpot(std::string_view wedgeId) const;
    virtual void DoSpinSequence(const std::string& wedgeId, Delegate<void()> done);
    // Fades the spin's sound, and on a wedge of coins plays the machine's "WheelSpinStopSoundId".
    void PlayStopSound(std::string_view wedgeId) const;
    // Shows the amount over the wheel, counting up in so many seconds. It stays until the next `ShowPrizes`.
    void DoRewardSequence(std::int64_t amount, float seconds);

protected:
    Ref<Animator> rewardAnimator;

private:
    Ref<BaseSlotsMachineView> parentMachine;
    Rows rows;
    Counter reward;

    Ref<Label> rewardText;

    FIELDS(CreditWheelView, WheelStageView, rewardAnimator, rewardText)
};

}
