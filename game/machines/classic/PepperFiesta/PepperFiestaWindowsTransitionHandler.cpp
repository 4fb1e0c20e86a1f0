#include "game/machines/classic/PepperFiesta/PepperFiestaWindowsTransitionHandler.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/classic/PepperFiesta/PepperFiestaConstants.h"
#include "game/machines/classic/PepperFiesta/PepperFiestaSettings.h"

namespace Com::Velquor::Corvane::PepperFiesta {

COMPONENT(PepperFiestaWindowsTransitionHandler)

namespace {

using namespace PepperFiestaConstants;
using Handler = PepperFiestaWindowsTransitionHandler;

constexpr int MovableWindows = FG_MAX_WINDOWS_COUNT - FG_INIT_WINDOWS_COUNT;

// How far the texts above the free game's windows (sets of reels) move up when it opens the extra window with this number. Only the first
// window in each row of two needs more room.
float RowRise(int movable) { return movable % 2 == 0 ? -WINDOW_MOVE_Y : 0; }
// How far the notes about closed windows (`InfoTextParent`) move up when the window `movable` opens: a line less than the other texts, as
// the lowest note disappears.
float NotesRise(int movable) { return RowRise(movable) - INFO_TEXT_HEIGHT; }

Vec2 RiseAfter(int opened, float (*rise)(int)) {
    Vec2 sum;
    for (int movable = 0; movable < opened; ++movable) sum.y += rise(movable);
    return sum;
}

}

bool Handler::IsValidComponent() {
    return AdditionalMovableWindows.Count() == MovableWindows && IntoTexts.Count() == MovableWindows && Base::IsValidComponent();
}

void Handler::StartTransition(int currentWindowCount, int newWindowCount, Delegate<void()> onComplete) {
    sequencer.Restart();
    for (int movable = std::max(0, currentWindowCount - FG_INIT_WINDOWS_COUNT); movable < newWindowCount - FG_INIT_WINDOWS_COUNT;
         ++movable) {
        sequencer.AppendCallback({this, [=, this] { Open(movable); }});
        sequencer.AppendInterval(WINDOW_TRANSITION_DUR);
    }
    sequencer.AppendCallback(onComplete);
}

void Handler::Open(int movable) {
    layoutAnimator->SetBool("IsRoomy", false);
    Tween::Fade(IntoTexts[movable], 0, INFO_TEXT_FADE_DUR);
    const Ref<SceneObject> window = AdditionalMovableWindows[movable];
    window->SetLocalPosition({0, WINDOW_MOVE_Y});
    window->SetActive(true);
    Tween::MoveY(window, 0, WINDOW_TRANSITION_DUR);
    AudioUtils::PlayAudioClip(GameSettings().PepperFiestaShoutingSoundId());
    // Moves the texts to places that are measured from where they stood at first, as an earlier move may still be going on.
    Tween::Move(InfoTextParent, InfoContainerInitReference->LocalPosition() + RiseAfter(movable + 1, NotesRise), WINDOW_TRANSITION_DUR);
    Tween::Move(ExtraSpinInfoTextParent, ExtraSpinInfoContainerInitReference->LocalPosition() + RiseAfter(movable + 1, RowRise),
                WINDOW_TRANSITION_DUR);
}

void Handler::SetViewOnResume(int windowCount) {
    const int opened = windowCount - FG_INIT_WINDOWS_COUNT;
    layoutAnimator->SetBool("IsRoomy", opened <= 0);
    for (int movable = 0; movable < MovableWindows; ++movable) {
        AdditionalMovableWindows[movable]->SetLocalPosition({});
        AdditionalMovableWindows[movable]->SetActive(movable < opened);
        IntoTexts[movable]->SetAlpha(movable < opened ? 0 : 1);
    }
    InfoTextParent->SetLocalPosition(InfoContainerInitReference->LocalPosition() + RiseAfter(opened, NotesRise));
    ExtraSpinInfoTextParent->SetLocalPosition(ExtraSpinInfoContainerInitReference->LocalPosition() + RiseAfter(opened, RowRise));
}

void Handler::RestoreWindowsAndInfoTexts() { SetViewOnResume(FG_INIT_WINDOWS_COUNT); }

}
