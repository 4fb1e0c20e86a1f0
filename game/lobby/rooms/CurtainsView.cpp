#include "game/lobby/rooms/CurtainsView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

COMPONENT(CurtainsView)

void CurtainsView::Populate(bool isHiddenWhenOpen, bool startsClosed, std::string_view newTag, int sortingOrder) {
    Populate(defaultColor, isHiddenWhenOpen, startsClosed, newTag, sortingOrder);
}

void CurtainsView::Populate(Color color, bool isHiddenWhenOpen, bool startsClosed, std::string_view newTag, int sortingOrder) {
    tag = newTag;
    for (const Ref<Image>& image : colorizedImages) image->SetColor(color);
    animator->SetBool(parameterHiddenWhenOpen, isHiddenWhenOpen);
    if (!std::exchange(isDrawn, true)) animator->SetTrigger(startsClosed ? parameterStartClosed : "StartOpen");
    if (sortingOrder != 0 && canvas) canvas->SetSortingOrder(sortingOrder);
}

void CurtainsView::Dismiss() {
    if (!std::exchange(isDismissed, true)) animator->SetTrigger(parameterDismiss);
}

bool CurtainsView::IsMoving() const { return animator->IsBusy(); }

void CurtainsView::ShowCurtainContentAnimationEvent() { GameEngine::Dispatch<CurtainsEvent>(CurtainsEvent::OnShowCurtainContent, tag); }
void CurtainsView::HideCurtainContentAnimationEvent() { GameEngine::Dispatch<CurtainsEvent>(CurtainsEvent::OnHideCurtainContent, tag); }

}
