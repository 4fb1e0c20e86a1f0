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

// What lies on the table below the cards: the rules of the house, the bet in chips until the first deal, and after a round what it brought.
class BlackjackFeltView : public BaseViewComponent {
public:
    // The empty table, which waits for the first bet.
    void Invite();
    // `height` goes from 0 for the table's smallest bet to 1 for its largest.
    void ShowBet(std::int64_t bet, float height);
    // `gain` is the sum of all hands' wins, less their stakes. Without a gain nothing shows.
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
