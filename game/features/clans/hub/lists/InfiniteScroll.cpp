#include "game/features/clans/hub/lists/InfiniteScroll.h"

#include "engine/core/text/Format.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Taps.h"

#include <cmath>

namespace Com::Velquor::Corvane {

COMPONENT(InfiniteScroll)

void InfiniteScroll::Populate(OnFill fill, OnPositionChanged positionChanged, int itemCount) {
    onFill = std::move(fill);
    onPositionChanged = std::move(positionChanged);
    InitData(itemCount);
}

void InfiniteScroll::InitData(int itemCount) {
    for (Pooled& pooled : pool) {
        pooled.index = -1;
        Taps::Renew(*pooled.view); // a tap that was meant for the former item in this view must not count
    }
    count = previousPosition = 0;
    scrollView->StopMovement();
    scrollView->SetContentPosition({});
    AppendData(itemCount);
}

void InfiniteScroll::AppendData(int length) {
    count += length;
    const Ref<SceneObject> content = scrollView->Content();
    content->SetSizeDelta({content->SizeDelta().x, spacing + HeightAtPosition(count)});
    while (count > 0 && pool.Count() < PoolSize()) pool.Add({itemTemplate->Instantiate(content)});
    Arrange();
}

float InfiniteScroll::HeightAtPosition(int position) const { return (itemTemplate->Prototype().Height() + spacing) * float(position); }
int InfiniteScroll::PoolSize() const { return int(std::lround(scrollView->Viewport().Height() / itemTemplate->Prototype().Height())) + 4; }

int InfiniteScroll::Position() const {
    return std::clamp(int(scrollView->ContentPosition().y / HeightAtPosition(1)), 0, std::max(0, count - pool.Count()));
}

List<Ref<SceneObject>> InfiniteScroll::Views() const {
    return pool.Select([](const Pooled& pooled) { return pooled.view; }).Where([](const auto& view) { return view->IsActive(); });
}

void InfiniteScroll::OnLateUpdate() {
    if (pool.IsEmpty() || Position() == previousPosition) return;
    previousPosition = Position();
    Arrange();
    onPositionChanged(previousPosition);
}

void InfiniteScroll::Arrange() {
    for (int index = previousPosition; index < previousPosition + pool.Count(); ++index) {
        Pooled& pooled = pool[index % pool.Count()];
        pooled.view->SetActive(index < count);
        if (index >= count || std::exchange(pooled.index, index) == index) continue;
        pooled.view->SetName(Format("item{0}", index));
        pooled.view->SetAnchoredPosition({0, -spacing - HeightAtPosition(index)});
        onFill(index, pooled.view);
    }
}

}
