#include "game/slots/respins/PrizeLadder.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(PrizeLadder)

void PrizeLadder::Open(const Backend::BaseRespinSlotDataSTO& record) {
    bool hasPrizes = false;
    for (SceneObject* rung : ladder->Children()) {
        const std::int64_t value = record.JackpotValue(MiscUtils::TryParseEnum<JackpotTypeEnum>(rung->Name()));
        rung->Find("amount")->Get<Label>()->SetText(FormatCount(value));
        rung->SetActive(value > 0);
        hasPrizes |= value > 0;
    }
    if (hasPrizes) Toggle(true);
}

void PrizeLadder::Close() {
    if (ladder->IsActive()) Toggle(false);
}

void PrizeLadder::Toggle(bool isOpen) {
    ladder->SetActive(isOpen);
    if (covered) covered->SetActive(!isOpen);
}

}
