#include "game/machines/kit/sidebet/LevelWilds.h"

#include "game/casino/registry/MachineDescription.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

COMPONENT(SideBetReelView)

std::int64_t WildMultiplierOf(const BaseSlotsLogicController& logic) {
    const std::string title(MachineDescription::TitleOf(logic.SlotsConfigVO()->CasinoGamesEnum()));
    return GameSettings().Get<SettingKind::Longs::CachedUnlessEmpty>(title + "WildMultipliersList").At(logic.AdditionalBetIndex(), 1);
}

void SideBetReelView::Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index,
                               const ReelStrip& strip) {
    GameEngine::AddEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, {this, &SideBetReelView::RefreshSymbols});
    Base::Populate(number, row, std::move(machine), index, strip);
}

void SideBetReelView::RefreshSymbols() {
    for (int place = 0; place < CurrentDisplayedSymbolsList().Count(); ++place) {
        const BaseReelSymbolComponent& view = *CurrentDisplayedSymbolsList()[place];
        const Shown shown = ActiveController()->Resolve({view.Symbol()->Id(), Shown::Use::Swap, {ReelNumber(), -1}, view.Index()});
        SwapSymbol(place, shown.Id(), true);
    }
}

}
