#include "engine/ui/controls/Pager.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor {

COMPONENT(Pager)

namespace {
constexpr float SnapRate = 14;
constexpr float FlingSpeed = 500;
}

void Pager::OnWake() {
    ScrollView::OnWake();
    if (previousButton) previousButton->OnClick().Add({this, &Pager::PreviousPage});
    if (nextButton) nextButton->OnClick().Add({this, &Pager::NextPage});
    RefreshPages();
}

int Pager::PageCount() const {
    return Content()->Children().Count([](const SceneObject* child) { return child->IsActive(); });
}

void Pager::RefreshPages() {
    SceneObject& strip = *Content();
    const float width = Viewport().Width();
    int count = 0;
    for (SceneObject* page : strip.Children()) {
        if (!page->IsActive()) continue;
        page->SetAnchors({0, 0}, {0, 1});
        page->SetSizeDelta({width, 0});
        page->SetAnchoredPosition({(float(count++) + page->Pivot().x) * width, 0});
    }
    strip.SetAnchors({0, 0}, {0, 1});
    strip.SetPivot({0, 0.5f});
    strip.SetSizeDelta({float(count) * width, 0});

    // Goes to `startingPage` as soon as there are pages, without sliding there.
    const bool isFirstLayout = count > 0 && startingPage >= 0;
    if (isFirstLayout) currentPage = std::min(std::exchange(startingPage, -1), count - 1);
    if (std::exchange(pageWidth, width) != width || isFirstLayout) SetContentPosition({-float(currentPage) * width, 0});
    if (currentPage > 0 && currentPage >= count) TurnTo(count - 1, count);
    if (previousButton) previousButton->SetInteractable(currentPage > 0);
    if (nextButton) nextButton->SetInteractable(currentPage < count - 1);
}

void Pager::GoToPage(int page, bool animate) {
    RefreshPages();
    TurnTo(page, PageCount());
    if (!animate) SetContentPosition({-float(currentPage) * pageWidth, 0});
}

void Pager::TurnTo(int page, int pageCount) {
    StopMovement();
    page = std::max(0, std::min(page, pageCount - 1));
    if (std::exchange(currentPage, page) == page) return;
    isChanging = true;
    onPageChanged(page);
}

void Pager::OnEndDrag(const PointerEvent& event) {
    Base::OnEndDrag(event);
    const float speed = Velocity().x, place = pageWidth > 0 ? -ContentPosition().x / pageWidth : 0;
    GoToPage(int(speed < -FlingSpeed ? std::ceil(place) : speed > FlingSpeed ? std::floor(place) : std::round(place)));
}

void Pager::OnWheel(const PointerEvent& event) {
    if (!isChanging) GoToPage(currentPage + (event.wheel.x - event.wheel.y > 0 ? 1 : -1));
}

void Pager::Glide(float seconds) {
    RefreshPages();
    const float at = ContentPosition().x, target = -float(currentPage) * pageWidth;
    const bool arrives = std::abs(target - at) < 1;
    SetContentPosition({arrives ? target : std::lerp(at, target, 1 - std::exp(-SnapRate * seconds)), 0});
    if (arrives && std::exchange(isChanging, false)) onChangeEnded(currentPage);
}

}
