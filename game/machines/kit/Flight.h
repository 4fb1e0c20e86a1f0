#pragma once
#include "engine/scene/Template.h"
#include "game/slots/blocks/Counter.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

// Carries something from symbols to a counter, one after the other: the symbol animates, an `effect` leaves it for the `target`, and on
// its arrival the counter goes up by one. The effects fly as children of this object.
class Flight : public BaseViewComponent {
public:
    struct Holder {
        Ref<BaseReelSymbolComponent> symbol;
        // How far the flight curves upwards, in world units; or downwards, if the target is higher than the symbol.
        float arcHeight = 0;
    };
    struct Sounds {
        std::string takeOff, arrival;
    };

    // Lets the symbols' effects fly one after another, `intervalSeconds` apart. At the end, sets the counter `to` to `total`.
    void Run(const List<Holder>& holders, Counter& to, std::int64_t total, Delegate<void()> done);

    Sounds sounds;
    Listeners<> onArrival;

private:
    void Fly(const Holder& holder, Ref<Counter> to, Delegate<void()> arrived);

    RisingScale scale;

    Ptr<Template> effect;
    // An object with a ParticleUtilityComponent that follows the effect, and fades out after it.
    Ptr<Template> trail;
    Ref<SceneObject> target;
    // How long a symbol is animated before its effect leaves. With 0, all effects fly together.
    float intervalSeconds = 0.35f, flightSeconds = 0.7f;
    // How much of the way the effect flies, from 0 to 1. With less than 1, it vanishes before it covers the target.
    float reach = 1;
    // Whether the symbols that fly are animated here. If not, the machine does so itself.
    bool animatesSymbols = true;

    OPTIONAL(trail)
    FIELDS(Flight, BaseViewComponent, effect, trail, target, intervalSeconds, flightSeconds, reach, animatesSymbols)
};

}
