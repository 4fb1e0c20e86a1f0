#pragma once
#include "game/machines/cash/CloudPups/CloudPupsSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::CloudPups {

// A whole face of the reels under a giant hard hat.
class CloudPupsMegahatIntroBlock : public BaseViewComponent {
public:
    bool IsValidComponent() override { return extraSymbols.Count() == 15 && Base::IsValidComponent(); }

    // What a cell shows once the giant hat has fallen apart.
    static std::string SymbolId(int megahat, Cell cell);
    void Populate(int megahat);
    // The giant hat falls apart.
    void PlaySkeleton();

private:
    // Column by column.
    List<Ref<Image>> extraSymbols;
    Ref<Animator> hat;

    FIELDS(CloudPupsMegahatIntroBlock, BaseViewComponent, extraSymbols, hat)
};

// Rolls from block to block until the one that the server has drawn stands in the window.
class CloudPupsMegahatIntroView : public BaseViewComponent {
public:
    static constexpr float StepSeconds = 1.25f;

    // Stands in for the reels, which the message of the free game sends away, until it rolls.
    void Open();
    Routine Roll(Ref<BaseSlotsMachineView> machine, int megahat);

private:
    // The one in the window and the one above it. Each step changes their parts.
    Ref<CloudPupsMegahatIntroBlock> currentBlock, nextBlock;
    int shownMegahat = 0;

    FIELDS(CloudPupsMegahatIntroView, BaseViewComponent, currentBlock, nextBlock)
};

}
