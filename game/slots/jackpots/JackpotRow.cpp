#include "game/slots/jackpots/JackpotRow.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(JackpotRow)

void JackpotRow::Populate(const JackpotDisplayOptions& options) {
    Base::Populate(options);
    LightsOff();
    if (!showsWins) return;
    GameEngine::AddEventListener(SlotsViewEvent::OnJackpotHit, {this, &JackpotRow::ShowWin});
    for (const char* event : {SlotsViewEvent::OnSpinStarted, SlotsViewEvent::OnBetChanged})
        GameEngine::AddEventListener(event, {this, &JackpotRow::EndWin});
}

List<std::int64_t> JackpotRow::Values() const {
    return PoolVOs().Select([this](const PoolRow& row) { return ValueOf(row); });
}

void JackpotRow::FreezeAt(const List<std::int64_t>& values) {
    SetIsUpdateStopped(true);
    if (values.Count() != progressiveValueText.Count())
        return GameEngine::LogError("Number of progressives doesn't match with number of text view components.");
    for (int slot = 0; slot < values.Count(); ++slot) progressiveValueText[slot]->SetText(FormatCount(values[slot]));
}

void JackpotRow::LightUp(int slot) {
    litSlot = Slot(slot) ? slot : -1;
    for (int other = 0; Slot(other); ++other)
        if (const auto animator = Slot(other)->Get<Animator>()) animator->SetBoolIfActive(litParameter, other == slot);
}

void JackpotRow::ShowWin() {
    const auto won = OwnerMachine()->WonProgressivesDataVo();
    ShowWinOn(won ? SlotOf(won->JackpotTypeEnum()) : -1);
}

void JackpotRow::ShowWinOn(int slot) {
    LightUp(slot);
    if (litSlot < 0) return;
    SetIsUpdateStopped(true);
    progressiveValueText[litSlot]->SetText(FormatCount(OwnerMachine()->JackpotWinnings()));
}

void JackpotRow::EndWin() {
    if (litSlot < 0) return;
    SetIsUpdateStopped(false);
    LightsOff();
}

}
