#pragma once
#include "engine/core/text/Format.h"
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// What the side bet's level multiplies the wilds by, from the machine's setting "WildMultipliersList".
std::int64_t WildMultiplierOf(const ISlotsLogicController& logic);

// Whichever of the levels' wilds the strips have, the reels show that of the chosen one. `Id` takes its multiplier: "HK_WR_{0}X".
template <class Mode, const char* Id> class WithLevelWilds : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        constexpr std::string_view id = Id;
        if (shown.Id().starts_with(id.substr(0, id.find('{')))) shown.As(Format(Id, WildMultiplierOf(*this)));
    }
};

// A reel for a logic whose rules by id depend on the side bet: also the symbols at rest take a new level at once.
class SideBetReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index, const ReelStrip& strip) override;

protected:
    void OnComponentDestroyed() override;

private:
    void RefreshSymbols();

    FIELDS(SideBetReelView, BaseReelView)
};

}
