/*
 * Turns the wilds of the free game into their multiplied versions on the client, and sets up the
 * machine's view. The controller reads two lists per reel from the reply, strip indices and
 * multipliers, before the base class handles the result. `Replace` then looks up drawn symbols in
 * them.
 */
#include "framework/core/extensions/StringExtensions.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/TuskRun/TuskRunSettings.h"
#include "game/machines/wilds/TuskRun/TuskRunSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::TuskRun {

// The logic of the free game, in which wilds can have a multiplier.
class TuskRunFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    void RequestSpin() override {
        // The old indices belong to the last result, and would mark wrong places on the strips
        // during the new spin. The multipliers can stay, as they are reached only through an
        // index.
        wildIndicesList.Clear();
        BaseFreeGameLogicController::RequestSpin();
    }

    void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO) override {
        const auto data = Cast<TuskRunSlotDataSTO>(spinData);
        Guarded([&] {
            // Read before the indices: if this throws, no new indices are set that would lack
            // their multipliers.
            wildMultipliersList = StringExtensions::StringToTwoDimensionList<int>(data->WildMultipliers);
            wildIndicesList = StringExtensions::StringToTwoDimensionList<int>(data->WildIndices);
        });
        BaseFreeGameLogicController::OnSpinResultReceived(spinData, presetReelSetVO);
    }

protected:
    // If reel 1 has the indices 4 and 7 and the multipliers 2 and 5, a drawn wild at index 7 is
    // shown as the symbol whose id is the wild's with "5" added.
    void Replace(Shown& shown) const override {
        for (const int index : wildIndicesList.At(shown.Col()))
            if (shown.IsDrawn() && shown.IsOnStrip(shown.Col(), index) &&
                IsWildSymbol(GameEngine::GetVO<SlotSymbolVO>(shown.Id()), shown.Col(), shown.Row()))
                return shown.As(shown.Id() + ToText(MultiplierAt(shown.Col(), index)));
    }

private:
    int MultiplierAt(int col, int stripIndex) const {
        // Both lists run in parallel, so the place of the index is also that of its multiplier.
        // The result is 1 if there is none at that place.
        return wildMultipliersList.At(col).At(wildIndicesList.At(col).IndexOf(stripIndex), 1);
    }

    List<List<int>> wildIndicesList, wildMultipliersList;
};

MACHINE(TuskRun, TuskRunFreeGameLogicController)

// Six reels. For each message of the free game, they leave the screen and come back.
class TuskRunMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }

    // The empty id in the base game means that this machine names no loop of its own there.
    std::string IncrementLoopId() const override { return IsInFreeGame() ? GameSettings().TuskRunIncrementSoundId() : ""; }

    // Plays the machine's music again, which the message about extra spins has stopped.
    void OnAdditionalGamesSequenceComplete() override {
        SwitchGameAudio(ActiveSlotsConfigVO()->AudioConfigVO());
        Base::OnAdditionalGamesSequenceComplete();
    }

    FIELDS(TuskRunMachineView, BaseSlotsMachineView)
};

COMPONENT(TuskRunMachineView)

}
