#include "game/machines/meters/VeldTrekDice/VeldTrekDiceFeatureViews.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"

namespace Com::Velquor::Corvane::VeldTrekDice {

CONFIG_TABLE(VeldTrekDiceWedgesInfo, VeldTrekDiceWedgesInfoVO)
COMPONENT(VeldTrekDiceFeatureMeterWedgeView)
COMPONENT(VeldTrekDiceFeatureMeterView)
COMPONENT(VeldTrekDiceFeatureWheelWedgeView)
COMPONENT(VeldTrekDiceFeatureWheelView)

namespace {

Wedges AllWedges() { return GameEngine::GetAllVOs<VeldTrekDiceWedgesInfoVO>().Values(); }

}

void VeldTrekDiceFeatureMeterWedgeView::Populate(Ptr<VeldTrekDiceWedgesInfoVO> wedge, Ref<VeldTrekDiceFeatureMeterView> strip) {
    currentWedgeInfo = std::move(wedge);
    meterView = std::move(strip);
    AnimateMeterWedge(initSpeed * coFactor);
}

void VeldTrekDiceFeatureMeterWedgeView::AnimateMeterWedge(float seconds) {
    Tween::MoveAnchoredY(&OwnerSceneObject(), bottomY, seconds)
        .Snap()
        .OnComplete({this, &VeldTrekDiceFeatureMeterWedgeView::ResetWedgePosition});
}

void VeldTrekDiceFeatureMeterWedgeView::ResetWedgePosition() {
    OwnerSceneObject().SetAnchoredPosition({OwnerSceneObject().AnchoredPosition().x, topY});
    currentWedgeInfo = meterView->GetWedgeInfo();
    AnimateMeterWedge(initSpeed);
}

void VeldTrekDiceFeatureMeterView::Populate() {
    allWedges = AllWedges();
    currentWedgeIndex = wedgeMinIndex;
    for (const auto& item : meterWheelWedges) item->Populate(allWedges[currentWedgeIndex++], this);
}

Ptr<VeldTrekDiceWedgesInfoVO> VeldTrekDiceFeatureMeterView::GetWedgeInfo() {
    const auto wedge = allWedges[currentWedgeIndex++];
    if (currentWedgeIndex > wedgeMaxIndex) currentWedgeIndex = wedgeMinIndex;
    return wedge;
}

void VeldTrekDiceFeatureWheelWedgeView::Populate(const VeldTrekDiceWedgesInfoVO& wedge) {
    cashpotTextParent->SetActive(wedge.Type == "Cashpot");
    creditTextParent->SetActive(wedge.Type == "Credit");
    freeSpinTextParent->SetActive(wedge.Type == "FreeSpins");
}

void VeldTrekDiceFeatureWheelView::Populate() {
    const Wedges wedges = AllWedges();
    for (int i = 0; i < std::min(wedges.Count(), WedgeCount); ++i) wheelWedges[i]->Populate(*wedges[i]);
}

}
