/*
 * Adds shared queries to the machine fixture: some look at the live machine's reels and figures,
 * the others at the record of the latest reply, so that a test can hold the screen against the
 * server's answer.
 */
#pragma once
#include "engine/animation/Skeleton.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

struct WildMachineFixture : MachineFixture {
    static std::string AnimationOf(const Ref<SceneObject>& figure) { return figure->Get<Skeleton>()->AnimationName(); }
    static List<Cell> Covered() { return StickyMap(Machine()->Reels()).Cells(); }
    static int TurningReels() {
        return Machine()->Reels().Count([](const auto& reel) { return reel->IsSpinning(); });
    }

    const JsonValue& LastRecord() const { return replies.Last().record; }
    List<Cell> Listed(const char* field) const {
        List<Cell> cells = Rules::CellText::Read(LastRecord()[field].AsText());
        /* Sorted, so that a comparison does not depend on the order in which the record names the
           cells. */
        std::ranges::sort(cells);
        return cells;
    }
};

}
