#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::NileSpell {

// The twenty steps of the map, counted from 0. A kind of 1 to 4 is a temple, and 0 a plain station.
struct NileSpellMapSteps {
    static int Count();
    static int KindOf(int step);
    static int OrbsFor(int step);
};

// The map, which drops over the reels when a step is reached. Its stations are made at its first showing.
class NileSpellMapView : public BaseViewComponent {
public:
    static constexpr int TempleKinds = 4;

    bool IsValidComponent() override { return temples.Count() == TempleKinds && Base::IsValidComponent(); }
    // Lights the steps that have been reached, and the latest one as the map has come down.
    void RollDown(int stepsReached, Delegate<void()> onShown);
    void RollUp();

private:
    void PopulateSteps();
    Routine LightSteps(int stepsReached, bool isFirstShowing, Delegate<void()> onShown);

    // The animators of the steps; empty where the map has nothing to show.
    List<Ref<Animator>> steps;

    Ref<SceneObject> spotsContainer;
    Ptr<Template> spotTemplate;
    List<Ref<Animator>> temples;

    FIELDS(NileSpellMapView, BaseViewComponent, spotsContainer, spotTemplate, temples)
};

// The choice that each step brings: free games, whose wilds multiply, or respins on valuable orbs.
class NileSpellBonusSelectionView : public BaseViewComponent {
public:
    static constexpr double MapSeconds = 1.5;

    // `onMapCovered` comes once the map behind it can go.
    void StartView(int kindOfStep, Delegate<void()> onMapCovered, Delegate<void(bool isFreeGame)> onChosen);
    void Close();

private:
    void Choose(bool isFreeGame);

    Delegate<void(bool)> onChosen;

    Ref<Button> freeGamesButton, respinButton;
    Ref<Label> freeGamesMinText, freeGamesMaxText, respinMinText, respinMaxText;
    Ref<Animator> animator;
    // Shown where the wilds have more than one multiplier.
    Ref<SceneObject> fgToText, fgMaxWildImage;

    FIELDS(NileSpellBonusSelectionView, BaseViewComponent, freeGamesButton, freeGamesMinText, freeGamesMaxText, respinButton, respinMinText,
           respinMaxText, animator, fgToText, fgMaxWildImage)
};

}
