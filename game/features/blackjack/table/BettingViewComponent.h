#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"
#include "game/casino/logic/LowerBet.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

// Shows the bet between a button for less and one for more. The bet is the table's minimum, multiplied by an entry of a list.
class BettingViewComponent : public BaseViewComponent {
public:
    using BettingChangeDelegate = Delegate<void(int delta, int multiplierIndex)>;

    // Sets the bets from which the player chooses. If a sound's id is empty, its button is silent.
    void Populate(std::int64_t tableMinBet, List<std::int64_t> multipliers, std::string upSoundId, std::string downSoundId);
    std::int64_t CurrentBet() const { return currentBet; }
    int CurrentMultiplierIndex() const { return currentMultiplierIndex; }

    // Changes the bet by `delta` steps, as if the player had pressed a button: with sound and callbacks.
    void BetBy(int delta);
    void SetMultiplierIndex(int index);
    // Called when the player moves to another table: sets the bet to that table's smallest one.
    void ChangeTable(std::int64_t tableMinBet) {
        minBet = tableMinBet;
        SetMultiplierIndex(0);
    }
    // The lower bet that the game suggests to a player who can't pay the chosen one.
    BetStep LowerBet() const;
    void TakeLowerBet() { BetBy(LowerBet().steps); }
    void ToggleInteraction(bool isOn);
    void AddBettingChangeCallback(const BettingChangeDelegate& callback) { onChange.Add(callback); }

protected:
    bool IsValidComponent() override;

private:
    void SetBet(std::int64_t bet);
    void CheckButtonsInteractionSanity();

    List<std::int64_t> betMultipliers;
    std::string betUpSoundId, betDownSoundId;
    std::int64_t minBet = 0, currentBet = 0;
    int currentMultiplierIndex = 0;
    bool isInteractionEnabled = false;
    Listeners<int, int> onChange;

    Ref<Label> betText;
    Ref<Button> moreButton, lessButton;

    FIELDS(BettingViewComponent, BaseViewComponent, betText, moreButton, lessButton)
};

}
