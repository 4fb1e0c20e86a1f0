#include "game/machines/holdspins/NileSpell/NileSpellMap.h"

#include "engine/animation/Tween.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/NileSpell/NileSpellSettings.h"

namespace Com::Velquor::Corvane::NileSpell {

COMPONENT(NileSpellMapView)
COMPONENT(NileSpellBonusSelectionView)

namespace {

constexpr Vec2 AboveReels{0, 750};
constexpr float DropSeconds = 1;

int MapNumber(int step, int index) {
    const auto& steps = GameSettings().NileSpellMapBonusList();
    return steps.HasIndex(step) ? steps[step][index] : 0;
}

// Returns the range of multipliers for one kind of step on the map, as one or two texts. `ranges` has "&" between the kinds: in "2~5&3",
// the first kind has 2 to 5, and the second always 3.
List<std::string> RangeOf(const std::string& ranges, int kind) { return Text::Split(Text::Split(ranges, '&').At(kind), '~'); }

}

int NileSpellMapSteps::Count() { return GameSettings().NileSpellMapBonusList().Count(); }
int NileSpellMapSteps::KindOf(int step) { return MapNumber(step, 0); }
int NileSpellMapSteps::OrbsFor(int step) { return MapNumber(step, 1); }

void NileSpellMapView::PopulateSteps() {
    const List<std::string> places = Text::Split(GameSettings().NileSpellMapSpotsPositions(), '&');
    for (int step = 0; step < NileSpellMapSteps::Count(); ++step) {
        if (const int kind = NileSpellMapSteps::KindOf(step); kind != 0) {
            steps.Add(temples.At(kind - 1));
            continue;
        }
        const List<std::string> place = Text::Split(places.At(step), '~');
        const Ref<SceneObject> spot = spotTemplate->Instantiate(spotsContainer);
        spot->SetAnchoredPosition({float(Parse::Int(place.At(0)).value_or(0)), float(Parse::Int(place.At(1)).value_or(0))});
        steps.Add(spot->Get<Animator>());
    }
}

void NileSpellMapView::RollDown(int stepsReached, Delegate<void()> onShown) {
    const bool isFirstShowing = steps.IsEmpty();
    OwnerSceneObject().SetAnchoredPosition(AboveReels);
    Show();
    if (isFirstShowing) PopulateSteps();
    AudioUtils::PlayAudioClip(GameSettings().NileSpellMapDropSoundId());
    Tween::MoveAnchored(&OwnerSceneObject(), {}, DropSeconds);
    for (int step = 0; step < steps.Count(); ++step)
        if (steps[step]) steps[step]->SetBool("IsVisible", step + 1 < stepsReached);
    Start(LightSteps(stepsReached, isFirstShowing, std::move(onShown)));
}

Routine NileSpellMapView::LightSteps(int stepsReached, bool isFirstShowing, Delegate<void()> onShown) {
    const Ref<Animator> latest = steps.At(stepsReached - 1);
    const int kind = NileSpellMapSteps::KindOf(stepsReached - 1);
    // The step that the player has just reached appears with a sound once the map is down, and a temple also with an animation. But when
    // the map opens for the first time, a temple is simply there.
    if (latest && (kind == 0 || !isFirstShowing || kind == stepsReached)) {
        co_await Seconds{DropSeconds};
        const auto& settings = GameSettings();
        AudioUtils::PlayAudioClip(kind > 0 ? settings.NileSpellLargeTargetLandSoundId() : settings.NileSpellSmallTargetLandSoundId());
        if (kind > 0) latest->SetTrigger("Arrive");
    }
    if (latest) latest->SetBool("IsVisible", true);
    co_await Seconds{1.5};
    onShown();
}

void NileSpellMapView::RollUp() { OwnerSceneObject().SetAnchoredPosition(AboveReels); }

void NileSpellBonusSelectionView::StartView(int kindOfStep, Delegate<void()> onMapCovered, Delegate<void(bool)> onChoice) {
    onChosen = std::move(onChoice);
    freeGamesButton->SetOnClick({this, [this] { Choose(true); }});
    respinButton->SetOnClick({this, [this] { Choose(false); }});
    freeGamesButton->SetInteractable(true);
    respinButton->SetInteractable(true);

    const List<std::string> wilds = RangeOf(GameSettings().NileSpellFreeGameWildMultiplierRanges(), kindOfStep);
    const List<std::string> orbs = RangeOf(GameSettings().NileSpellRespinsMultiplierRanges(), kindOfStep);
    freeGamesMinText->SetText(wilds.At(0) + "x");
    freeGamesMaxText->SetText(wilds.At(1) + "x");
    for (const Ref<SceneObject>& part : {fgToText, fgMaxWildImage, Ref<SceneObject>(&freeGamesMaxText->OwnerSceneObject())})
        part->SetActive(wilds.Count() > 1);
    respinMinText->SetText(orbs.At(0));
    respinMaxText->SetText(orbs.At(1));

    Show();
    animator->SetBool("IsVisible", true);
    CallAfter(MapSeconds, std::move(onMapCovered));
}

// Ends the player's choice between free games and respins. The buttons stay visible for a moment, but a second press does nothing.
void NileSpellBonusSelectionView::Choose(bool isFreeGame) {
    freeGamesButton->SetOnClick({});
    respinButton->SetOnClick({});
    (isFreeGame ? respinButton : freeGamesButton)->SetInteractable(false);
    AudioUtils::PlayHappyButtonSound();
    std::exchange(onChosen, nullptr)(isFreeGame);
}

void NileSpellBonusSelectionView::Close() {
    animator->SetBool("IsVisible", false);
    Hide();
}

}
