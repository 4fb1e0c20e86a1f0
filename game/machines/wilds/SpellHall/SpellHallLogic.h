#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/casino/logic/MachineEvents.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/machines/wilds/SpellHall/SpellHallSettings.h"
#include "game/machines/wilds/SpellHall/SpellHallSlotDataSTO.h"

namespace Com::Velquor::Corvane::SpellHall {

// Sent in place of the usual event for a result if the spin has replicating reels, which all fill with one symbol.
class SpellHallEvent : public BaseSlotGameEvent {
public:
    static constexpr const char* OnReplicatingReelsTriggered = MachineEvents::OnReplicatingReelsTriggered;

    SpellHallEvent(std::string_view eventType, Ref<BaseSlotsLogicController> controller, Ptr<SlotSymbolVO> symbol, List<int> reels)
        : BaseSlotGameEvent(eventType, std::move(controller), std::move(symbol), {}, 0, {}, {}, 1),
          ReplicatingReelsIndicesList(std::move(reels)) {}

    List<int> ReplicatingReelsIndicesList; // the reels that all fill with one symbol; 0 is the leftmost
};

// In some spins, several reels ("replicating reels") fill completely with the same symbol. This logic puts it on their strips.
template <class Mode> class SpellHallLogic : public Mode {
public:
    using Mode::Mode;

    bool PopulateNewSpinIndices(const List<int>& indices) override {
        if (!IsReplicatingSet(this->currentReelSetVO->Id)) return Mode::PopulateNewSpinIndices(indices);
        const auto data = this->template Data<SpellHallSlotDataSTO>();
        const Ptr<BaseSlotSymbol> symbol = this->GetSlotSymbolFromSymbolVOId(data->ReplicatingSymbolId);

        ReelStrips strips = this->GetPositionReelsSymbols(this->currentReelSetVO->Id);
        List<int> stops = indices, reels;
        for (int reel = 0; symbol && reel < std::min(strips.Count(), stops.Count()); ++reel) {
            if (!data->ReplicatingReelsList.Contains(reel)) continue;
            std::ranges::fill(strips[reel], symbol);
            stops[reel] = 0;
            reels.Add(reel);
        }
        this->AlterCurrentReelsSymbols(std::move(strips));
        Mode::PopulateNewSpinIndices(stops);
        // If no reel fills with the symbol, the spin goes on as an ordinary one. The event below would close shutters over the reels, and
        // nothing would open them again.
        if (reels.IsEmpty()) return true;
        GameEngine::Dispatch<SpellHallEvent>(SpellHallEvent::OnReplicatingReelsTriggered, this, symbol->SymbolVO(), reels);
        return false;
    }

private:
    static bool IsReplicatingSet(const std::string& id) {
        const auto& settings = GameSettings();
        constexpr bool isFreeGame = std::is_same_v<Mode, BaseFreeGameLogicController>;
        return id == settings.SpellHallJackpotSetId() ||
               id == (isFreeGame ? settings.SpellHallFreeGameReplicatingSetId() : settings.SpellHallBaseGameReplicatingSetId());
    }
};

using SpellHallBaseGameLogicController = SpellHallLogic<BaseGameLogicController>;
using SpellHallFreeGameLogicController = SpellHallLogic<BaseFreeGameLogicController>;

}
