#pragma once
#include "engine/animation/Particles.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane::SphinxRule {

// A pot beside the free game's reels, with a place for each star that it takes to open it. When the pot is full, it moves in front of the
// reels and pours its coins into the win meter. Then the next pot follows.
class SphinxRulePotView : public BaseViewComponent {
public:
    // Shows the pot that the player fills next, if he has found `stars` stars in this free game. If all pots are open, shows the last one,
    // full.
    void Show(int stars, std::int64_t bet);

    bool IsLast() const { return pot == marks.Count() - 1; }
    bool IsFull() const { return filled == wanted; }
    bool WantsOneStar() const { return filled == wanted - 1; }
    Vec2 NextPlace() const { return places.At(filled)->OwnerSceneObject().WorldPosition(); }
    void TakeStar();

    std::int64_t Coins() const { return coins; }
    // Moves the pot in front of the reels. The last pot moves more slowly, and trembles there.
    Routine ComeForward(Vec2 place);
    // Opens the pot. If `isCounted`, a number over it counts up the coins. It is false for a large win, as a coin shower counts that.
    Routine Open(bool isCounted);
    Routine Pour();
    float PourSeconds() const { return 0.8f + 0.2f * float(pot); }

protected:
    void OnComponentReady() override { won.Bind(wonText); }

private:
    // The number of the pot that is shown, from 0.
    int pot = 0;
    int filled = 0, wanted = 0;
    std::int64_t coins = 0;
    Counter won;

    // For each pot: after how many stars of the free game it opens, and how many times the bet it pays.
    List<int> marks, pays;
    Ref<Animator> animator;
    // Holds the pot and its effects. When the pot is full, this object moves in front of the reels.
    Ref<SceneObject> front;
    Ref<Particles> stream;
    List<Ref<SceneObject>> pots;
    // The places for the stars that fill the pot. A place shows its star while its parameter "IsLit" is true.
    List<Ref<Animator>> places;
    Ref<Label> titleText, prizeText, wonText;

    FIELDS(SphinxRulePotView, BaseViewComponent, marks, pays, animator, front, stream, pots, places, titleText, prizeText, wonText)
};

}
