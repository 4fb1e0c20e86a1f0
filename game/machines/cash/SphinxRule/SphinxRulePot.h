#pragma once
#include "engine/animation/Particles.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane::SphinxRule {

// Beside the free game's reels: the pot that the next stars open, with a place for each of them. A full one comes before the reels and
// pours its coins into the win meter.
class SphinxRulePotView : public BaseViewComponent {
public:
    // The pot that is next after so many stars. The last one stays, full.
    void Show(int stars, std::int64_t bet);

    bool IsLast() const { return pot == marks.Count() - 1; }
    bool IsFull() const { return filled == wanted; }
    bool WantsOneStar() const { return filled == wanted - 1; }
    // Where the next star belongs.
    Vec2 NextPlace() const { return places.At(filled)->OwnerSceneObject().WorldPosition(); }
    void TakeStar();

    std::int64_t Coins() const { return coins; }
    // The last pot takes its time, and trembles before it opens.
    Routine ComeForward(Vec2 place);
    Routine Open();
    Routine Pour();
    float PourSeconds() const { return 0.8f + 0.2f * float(pot); }

protected:
    void OnComponentReady() override { won.Bind(wonText); }

private:
    // The pot's place in `marks`.
    int pot = 0;
    int filled = 0, wanted = 0;
    std::int64_t coins = 0;
    Counter won;

    // How many stars open each pot, and how many bets it pays.
    List<int> marks, pays;
    Ref<Animator> animator;
    // The part that leaves its place.
    Ref<SceneObject> front;
    Ref<Particles> stream;
    // A look for each pot.
    List<Ref<SceneObject>> pots;
    // Each has "IsLit".
    List<Ref<Animator>> places;
    Ref<Label> titleText, prizeText, wonText;

    FIELDS(SphinxRulePotView, BaseViewComponent, marks, pays, animator, front, stream, pots, places, titleText, prizeText, wonText)
};

}
