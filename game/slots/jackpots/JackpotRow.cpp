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
    if (!waitsForCelebration) GameEngine::AddEventListener(SlotsViewEvent::OnJackpotHit, {this, &JackpotRow::ShowWin});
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
        if (const auto animator = Slot(other)->Get<Animator>()) animator->SetBoolIfActive("IsActive", other == slot);
}

void JackpotRow::ShowWin() {
    Base::ShowWin();
    if (WonRow()) LightUp(WonRow()->JackpotTypeEnum());
}

void JackpotRow::EndWin() {
    if (WonRow()) LightsOff();
    Base::EndWin();
}

}
