#pragma once
#include "engine/core/Routine.h"

namespace Com::Velquor::Pelmont {

// A state, such as a visible spinner, that lasts as long as any code keeps a `Hold`. No code has to end it: a hold ends with its last Ptr,
// and so also with the routine or the view that keeps it.
class Latch : public Object {
public:
    using Hold = Ptr<Object>;

    // `onFree` is called within a frame after the last hold has ended, unless a new one was taken by then.
    explicit Latch(Delegate<void()> onFree) : onFree(std::move(onFree)) {}

    [[nodiscard]] Hold Take();
    bool IsHeld() const;

private:
    Routine AwaitRelease();

    Delegate<void()> onFree;
    List<Ref<Object>> holds;
    Running waiting;
};

}
