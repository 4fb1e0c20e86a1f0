#include "game/slots/sequences/FreshReels.h"

#include "engine/core/values/Random.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

void EndOldWin(const BaseSlotsMachineView& machine) {
    machine.ResultsRenderer()->ClearResults(false);
    for (const auto& reel : machine.Reels()) reel->ToggleAllSymbolsAnimations(false);
}

void FreshenReels(const BaseSlotsMachineView& machine) {
    EndOldWin(machine);
    const std::string faces = machine.OwnSetting("StartFaces");
    const auto veil = StageVeil::Of(machine);
    if (faces.empty() || (veil && veil->KeepsSymbols())) return;
    const auto& logic = *machine.BaseGameLogicController();
    const SlotsConfigVO& config = *logic.SlotsConfigVO();
    const ReelStrips strips = logic.GetPositionReelsSymbols(config.ReelSetsVOs().First()->Id);
    const List<int> face = Random::Shared().Pick(*FromJson<List<List<int>>>(faces));
    for (const auto& reel : ReelViews(machine.Reels()))
        if (const int number = reel->ReelNumber(); config.ReelsVOs().At(number) == reel->ReelVO() && strips.HasIndex(number))
            reel->SetReelDisplayedSymbols(face.At(number, -1), strips[number]);
}

}
