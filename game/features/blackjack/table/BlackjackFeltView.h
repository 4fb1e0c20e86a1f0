#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Image;
class Label;
class Particles;
}

namespace Com::Velquor::Corvane {

// What is printed or lies on the table below the cards: the rules, the chips of the bet until the first deal, and the gain after a round.
class BlackjackFeltView : public BaseViewComponent {
public:
    // Shows the spot on the table where the player's bet will lie.
    void ShowBetSpot();
    // Shows the bet as a number and as a heap of chips. `height` is the heap's size, from 0 for the table's smallest bet to 1 for its
    // largest.
    void ShowBet(std::int64_t bet, float height);
    // Shows what the player has won with all hands, less his stakes. Shows nothing if `gain` is below 1.
    void ShowGain(std::int64_t gain, std::int64_t bet);
    void Clear();

protected:
    void OnComponentReady() override;

private:
    static constexpr int ChipPictures = 4;

    Ref<SceneObject> words, betSpot, gain;
    Ref<Animator> betAnimator;
    Ref<Image> betChips, betIcon;
    Ref<Label> betSum, gainSum;
    Ref<Particles> gainCoins;

    FIELDS(BlackjackFeltView, BaseViewComponent, words, betSpot, gain, betAnimator, betChips, betIcon, betSum, gainSum, gainCoins)
};

}
