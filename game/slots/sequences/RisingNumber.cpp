#include "game/slots/sequences/RisingNumber.h"

#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane {

COMPONENT(RisingNumber)

void RisingNumber::Prepare(const Ref<Label>& label, std::int64_t number) {
    const auto rising = label->OwnerSceneObject().Get<RisingNumber>();
    if (!rising) return;
    rising->number = number;
    rising->isPassed = false;
    rising->shown.Bind(label);
    rising->shown.Set(0);
}

bool RisingNumber::IsOn(const Ref<Label>& label) { return bool(label->OwnerSceneObject().Get<RisingNumber>()); }

bool RisingNumber::FinishIn(const Component& message) {
    bool wasCounting = false;
    for (const auto& rising : message.OwnerSceneObject().GetAllInChildren<RisingNumber>(Search::IncludeInactive)) {
        rising->isPassed = true;
        wasCounting |= rising->IsActiveAndEnabled() && rising->shown.IsCounting();
        rising->shown.Set(rising->number);
    }
    return wasCounting;
}

void RisingNumber::OnEnable() {
    if (isPassed) return;
    shown.Set(0);
    shown.CountTo(number, seconds);
}

}
