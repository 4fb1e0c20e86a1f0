#include "game/machines/kit/PayPages.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

COMPONENT(PayPageGridView)
COMPONENT(PayPageLinesView)
COMPONENT(PayPagesInfoScreen)

void PayPageGridView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    if (ownerLayout) ownerLayout->SetActive(isVisible);
    displaySequence.Kill();
    if (!isVisible) {
        ToggleLoadingScreenVisibility(true);
        return ToggleIndividualLineGridsVisibility(false);
    }

    const Sequence chunks = Sequence::New(this);
    for (int i = 0; i < OwnerSceneObject().ChildCount(); ++i)
        chunks.InsertCallback(float(i / CHUNK_SIZE) * chunkSeconds, {this, [tile = OwnerSceneObject().Child(i)] {
                                                                         if (tile) tile->SetActive(true);
                                                                     }});
    displaySequence = chunks.AppendCallback({this, [this] { ToggleLoadingScreenVisibility(false); }});
}

void PayPageGridView::ToggleIndividualLineGridsVisibility(bool isVisible) {
    for (int i = 0; i < OwnerSceneObject().ChildCount(); ++i) OwnerSceneObject().Child(i)->SetActive(isVisible);
}

void PayPageLinesView::Populate(const std::string& slotConfigId) {
    const auto config = GameEngine::GetVO<SlotsConfigVO>(slotConfigId);
    const auto all = GameEngine::GetConfigController<SlotLinesSetsConfigController>()->GetSetLines(config->LineSetId);
    List<Ptr<SlotLineVO>> lines;
    for (int i = startIndex; i <= endIndex; ++i) {
        if (!all.HasIndex(i)) {
            GameEngine::LogError("[Component name: {0}, Component type: {1}, Invalid index: {2}] Invalid line list index provided",
                                 OwnerSceneObject().Name(), GetClass().Name(), i);
            break;
        }
        lines.Add(all[i]);
    }
    ShowLines(lines, config->RowsList());
    gridView->SetOwnerLayout(layout);
    gridView->ToggleIndividualLineGridsVisibility(false);
    gridView->ToggleLoadingScreenVisibility(true);
}

bool PayPagesInfoScreen::IsValidComponent() {
    return Base::IsValidComponent() && !ExtraPayLineViews.IsEmpty() && !alternativeSlotConfigId.empty() &&
           (requiredPages == 0 || ExtraPayLineViews.Count() == requiredPages);
}

void PayPagesInfoScreen::Populate(const std::string& slotConfigId, Ref<BaseSlotsHomeView> ownerHomeView, std::int64_t minBet) {
    Base::Populate(slotConfigId, std::move(ownerHomeView), minBet);
    for (const auto& view : ExtraPayLineViews) {
        view->Populate(alternativeSlotConfigId);
        view->GridView()->ToggleVisibility(false);
    }
    scroller->OnChangeEnded().Add({this, &PayPagesInfoScreen::ManageExtraPayLinesViewsVisibility});
}

void PayPagesInfoScreen::ManageExtraPayLinesViewsVisibility(int selectedPage) {
    const SceneObject* page = contentParent->Children().Where([](const SceneObject* child) { return child->IsActive(); }).At(selectedPage);
    for (const auto& view : ExtraPayLineViews) view->GridView()->ToggleVisibility(page && view->OwnerSceneObject().IsInside(*page));
}

}
