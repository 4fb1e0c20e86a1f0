#include "game/machines/cash/CloudPups/CloudPupsMegahat.h"

#include "engine/core/values/Random.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/machines/cash/CloudPups/CloudPupsSettings.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane::CloudPups {

COMPONENT(CloudPupsMegahatIntroBlock)
COMPONENT(CloudPupsMegahatIntroView)

std::string CloudPupsMegahatIntroBlock::SymbolId(int megahat, Cell cell) {
    if (CloudPupsSlotDataSTO::Megahats[megahat].Covers(cell)) return GameSettings().CloudPupsHardHatSymbolId();
    const auto& others = GameSettings().CloudPupsHyperBonusSubstitutionSymbolsList();
    return others[(megahat + 3 * cell.col + cell.row) % others.Count()];
}

void CloudPupsMegahatIntroBlock::Populate(int megahat) {
    const CloudPupsMegahat& place = CloudPupsSlotDataSTO::Megahats[megahat];
    for (int i = 0; i < extraSymbols.Count(); ++i) {
        const Cell cell{i / 3, i % 3};
        ImageExtension::LoadSprite(extraSymbols[i], GameEngine::GetVO<SlotSymbolVO>(SymbolId(megahat, cell))->SpriteAssetId);
        extraSymbols[i]->SetAlpha(place.Covers(cell) ? 0 : 1);
    }
    const float cellWidth = OwnerSceneObject().Width() / 5, cellHeight = OwnerSceneObject().Height() / 3;
    const float width = cellWidth * float(place.width), height = cellHeight * float(place.height);
    hat->OwnerSceneObject().SetSize({width, height});
    hat->OwnerSceneObject().SetAnchoredPosition(
        {cellWidth * (float(place.col) - 2.5f) + width / 2, cellHeight * (1.5f - float(place.row)) - height / 2});
}

void CloudPupsMegahatIntroBlock::PlaySkeleton() {
    hat->SetTrigger("Win");
    for (const auto& symbol : extraSymbols) symbol->SetAlpha(1);
}

void CloudPupsMegahatIntroView::Open() {
    Show();
    shownMegahat = Random::Shared().Index(int(std::ssize(CloudPupsSlotDataSTO::Megahats)));
    currentBlock->Populate(shownMegahat);
    nextBlock->OwnerSceneObject().SetAnchoredPosition({0, currentBlock->OwnerSceneObject().Height()});
}

Routine CloudPupsMegahatIntroView::Roll(Ref<BaseSlotsMachineView> machine, int megahat) {
    const int count = int(std::ssize(CloudPupsSlotDataSTO::Megahats));
    const float height = currentBlock->OwnerSceneObject().Height();
    RisingScale steps;
    steps.Begin((shownMegahat + count - megahat - 1) % count + 1);
    do {
        machine->NoteProgress();
        shownMegahat = (shownMegahat + count - 1) % count;
        nextBlock->Populate(shownMegahat);
        nextBlock->OwnerSceneObject().SetAnchoredPosition({0, height});
        Answer<> arrived;
        Tween::MoveAnchoredY(&nextBlock->OwnerSceneObject(), 0, StepSeconds).Ease(Ease::Linear).OnComplete(arrived);
        Tween::MoveAnchoredY(&currentBlock->OwnerSceneObject(), -height, StepSeconds).Ease(Ease::Linear);
        co_await arrived;
        std::swap(currentBlock, nextBlock);
        steps.Next();
    } while (shownMegahat != megahat);
    currentBlock->PlaySkeleton();
}

}
