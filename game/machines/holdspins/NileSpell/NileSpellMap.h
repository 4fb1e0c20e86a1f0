#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::NileSpell {

// The twenty steps of a map. The player reaches the next one when purple orbs have filled a meter, and then chooses between free spins and
// respins. A step is either a plain station (kind 0) or one of four temples (kinds 1 to 4).
struct NileSpellMapSteps {
    static int Count();
    static int KindOf(int step);
    static int OrbsFor(int step);
};

// Shows the map, which drops over the reels when the player has reached a new step on it.
class NileSpellMapView : public BaseViewComponent {
public:
    static constexpr int TempleKinds = 4;

    bool IsValidComponent() override { return temples.Count() == TempleKinds && Base::IsValidComponent(); }
    // Lets the map drop over the reels. It shows the steps that the player reached earlier, and once it is down, the new one lights up.
    void RollDown(int stepsReached, Delegate<void()> onShown);
    void RollUp();

private:
    void PopulateSteps();
    Routine LightSteps(int stepsReached, bool isFirstShowing, Delegate<void()> onShown);

    // For each step that the player can reach on the map, the animator of its picture. Null if the step has no picture.
    List<Ref<Animator>> steps;

    Ref<SceneObject> spotsContainer;
    Ptr<Template> spotTemplate;
    List<Ref<Animator>> temples;

    FIELDS(NileSpellMapView, BaseViewComponent, spotsContainer, spotTemplate, temples)
};

// Lets the player choose what a step on the map brings: free games whose wilds multiply, or respins with valuable orbs.
class NileSpellBonusSelectionView : public BaseViewComponent {
public:
    static constexpr double MapSeconds = 1.5;

    // Lets the player choose what he has won on a step of the map. `onMapCovered` is called once this view covers the map, which can then
    // be hidden.
    void StartView(int kindOfStep, Delegate<void()> onMapCovered, Delegate<void(bool isFreeGame)> onChosen);
    void Close();

private:
    void Choose(bool isFreeGame);

    Delegate<void(bool)> onChosen;

    Ref<Button> freeGamesButton, respinButton;
    Ref<Label> freeGamesMinText, freeGamesMaxText, respinMinText, respinMaxText;
    Ref<Animator> animator;
    // Shown only if the wilds can have different multipliers: the "to" between the lowest and the highest, and the picture beside the
    // highest.
    Ref<SceneObject> fgToText, fgMaxWildImage;

    FIELDS(NileSpellBonusSelectionView, BaseViewComponent, freeGamesButton, freeGamesMinText, freeGamesMaxText, respinButton, respinMinText,
           respinMaxText, animator, fgToText, fgMaxWildImage)
};

}
