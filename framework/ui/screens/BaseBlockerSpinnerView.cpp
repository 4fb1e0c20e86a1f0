#include "framework/ui/screens/BaseBlockerSpinnerView.h"

#include "engine/script/ScriptPlayer.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Afterimage.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/screens/IUIManager.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseBlockerSpinnerView)

static const ScriptCondition hasNoSpinner("idle", [] {
    return !GameEngine::HasService<IUIManager>() || !GameEngine::UIManager()->HasBlockerSpinner();
});

// After how many seconds the spinner says that loading is slow. Otherwise the player would think that the game hangs.
static constexpr int SecondsToTell = 6;

void BaseBlockerSpinnerView::OnEnable() {
    next = Afterimage::AwaitNext();
    patience = Start(TellOfSlowLine());
}

// Says after `SecondsToTell` that loading is slow, unless the spinner has a text of its own. While something covers the spinner, such as a
// question, the time starts again.
Routine BaseBlockerSpinnerView::TellOfSlowLine() {
    for (int waited = 0; waited < SecondsToTell;) {
        co_await Seconds{1};
        const Ref<SceneObject> top = Pointer::ObjectAt(Camera::ScreenCenterOf(OwnerSceneObject()));
        waited = top && !top->IsInside(OwnerSceneObject()) ? 0 : waited + 1;
    }
    if (spinnerText->Text().empty() || spinnerText->Text() == GetLocalizedString("Loading"))
        spinnerText->SetText(GetLocalizedString("LoadingSlowly"));
}

void BaseBlockerSpinnerView::OnDisable() { next = nullptr; }

// Removes the spinner. If it was visible, its picture fades out.
void BaseBlockerSpinnerView::Destroy() {
    if (const Ref<CanvasGroup> group = OwnerSceneObject().Get<CanvasGroup>(); group && group->Alpha() > 0) Afterimage::LeaveWholeScreen();
    BaseViewComponent::Destroy();
}

void BaseBlockerSpinnerView::SetSpinnerText(std::string_view text) { spinnerText->SetText(text); }

}
