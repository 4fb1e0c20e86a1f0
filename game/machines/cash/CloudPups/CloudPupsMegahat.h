#pragma once
#include "game/machines/cash/CloudPups/CloudPupsSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::CloudPups {

// A picture of all 15 cells of the reels, with a giant hard hat over some of them.
class CloudPupsMegahatIntroBlock : public BaseViewComponent {
public:
    bool IsValidComponent() override { return extraSymbols.Count() == 15 && Base::IsValidComponent(); }

    // The symbol that a cell shows once the giant hat has fallen apart. `megahat` is an index in `CloudPupsSlotDataSTO::Megahats`.
    static std::string SymbolId(int megahat, Cell cell);
    void Populate(int megahat);
    // Lets the giant hat fall apart into small ones.
    void PlaySkeleton();

private:
    // The pictures of the symbols in the 15 cells of the reels, column by column.
    List<Ref<Image>> extraSymbols;
    Ref<Animator> hat;

    FIELDS(CloudPupsMegahatIntroBlock, BaseViewComponent, extraSymbols, hat)
};

// One of the free games begins with a giant hat on the reels. This view shows pictures of the reels with the hat in different places. They
// roll past like the symbols of a reel, until the picture that the reply names stops.
class CloudPupsMegahatIntroView : public BaseViewComponent {
public:
    static constexpr float StepSeconds = 1.25f;

    // Shows a picture of the reels with a giant hat over some cells, which doesn't move until `Roll` is called. It takes the reels' place,
    // so the caller must hide them first.
    void Open();
    Routine Roll(Ref<BaseSlotsMachineView> machine, int megahat);

private:
    // The picture of the reels that is in view, and the next one, which rolls in from above. After each step the two are swapped.
    Ref<CloudPupsMegahatIntroBlock> currentBlock, nextBlock;
    int shownMegahat = 0;

    FIELDS(CloudPupsMegahatIntroView, BaseViewComponent, currentBlock, nextBlock)
};

}
