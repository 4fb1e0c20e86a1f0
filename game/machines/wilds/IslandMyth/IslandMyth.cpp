#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/kit/walking/WalkingWildsMachine.h"
#include "game/machines/wilds/IslandMyth/IslandMythSettings.h"
#include "game/machines/wilds/IslandMyth/IslandMythSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::IslandMyth {

PLAIN_ROW(IslandMythWalkingWildVO, WalkingWildVO)
CONFIG_TABLE(IslandMythWalkingWilds, IslandMythWalkingWildVO)

struct Wilds {
    using Record = IslandMythSlotDataSTO;
    using Row = IslandMythWalkingWildVO;
    static constexpr const char *plainWild = "IM_WR_X", *wildOfLevel = "IM_Wild{0}X";
};

MACHINE(IslandMyth, WalkingWildsLogic<Wilds>, StuckWildsLogic<Wilds>)

// The wilds look like burning masks. They move down the reels, by one row with each spin. In the free game they stay where they land.
class IslandMythMachineView : public WithWalkingWilds<BaseSlotsMachineView> {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        symbolSelectorView->Populate(this);
    }

protected:
    // If at least `LeastThrown` wilds stick in one spin, a volcano erupts, and they fall onto the reels one after the other.
    void OnWildsStuck(const SymbolViews& stuck) override {
        if (IsResuming() || stuck.Count() < LeastThrown) return Base::OnWildsStuck(stuck);
        AudioUtils::PlayAudioClip("IslandMythFury");
        for (const auto& animator : eruption) animator->SetTrigger("Erupt");
        const double pace = IsInFastResultMode() ? 0.3 : 1;
        double seconds = FirstFall * pace;
        for (const auto& wild : stuck) {
            wild->OwnerSceneObject().Get<Animator>()->SetBool("IsFlying", true);
            CallAfter(seconds += BetweenFalls * pace, {this, [=, this] { Land(wild); }});
        }
    }

private:
    // How many new wilds it takes for the volcano to erupt.
    static constexpr int LeastThrown = 4;
    static constexpr double FirstFall = 0.25, BetweenFalls = 0.07;

    void Land(const Ref<BaseReelSymbolComponent>& wild) {
        if (!wild) return;
        wild->OwnerSceneObject().Get<Animator>()->SetBool("IsFlying", false);
        Play({wild}, "Appear", "WWAppear2SoundId");
    }

    Ref<SideBetSelector> symbolSelectorView;
    List<Ref<Animator>> eruption;

    FIELDS(IslandMythMachineView, WithWalkingWilds<BaseSlotsMachineView>, symbolSelectorView, eruption)
};

PLAIN_VIEW(IslandMythResultsRenderer, WithExtraSpinSymbols<BaseSlotSymbolsResultRenderer>)

COMPONENT(IslandMythMachineView)

}
