#include "game/slots/sequences/RisingNumber.h"

#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane {

COMPONENT(RisingNumber)

void RisingNumber::Prepare(const Ref<Label>& label, std::int64_t number) {
    const auto rising = label->OwnerSceneObject().Get<RisingNumber>();
    if (!rising) return;
    rising->number = number;
    rising->shown.Bind(label);
    rising->shown.Set(0);
}

void RisingNumber::OnEnable() {
    shown.Set(0);
    shown.CountTo(number, seconds);
}

}
