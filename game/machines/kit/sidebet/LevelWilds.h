#pragma once
#include "engine/core/text/Format.h"
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// By how much wilds multiply a win at the side bet's present level, from the machine's setting "WildMultipliersList".
std::int64_t WildMultiplierOf(const BaseSlotsLogicController& logic);

// The level of the side bet decides by how much wilds multiply a win. Shows each wild on the strips with that number. `Id` is the id of
// such a wild, with {0} in place of the number: "HK_WR_{0}X".
template <class Mode, const char* Id> class WithLevelWilds : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        constexpr std::string_view id = Id;
        if (shown.Id().starts_with(id.substr(0, id.find('{')))) shown.As(Format(Id, WildMultiplierOf(*this)));
    }
};

// A reel for a machine whose symbols depend on the side bet's level: when the player changes it, the resting symbols change at once.
class SideBetReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index, const ReelStrip& strip) override;

private:
    void RefreshSymbols();

    FIELDS(SideBetReelView, BaseReelView)
};

}
