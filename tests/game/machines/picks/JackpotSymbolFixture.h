/*
 * Lets a test force an outcome and read back which symbols are in view, lit or stuck, and which
 * meter is lit.
 */
#pragma once
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

// For the machines whose jackpots are won by symbols in view.
struct JackpotSymbolFixture : MachineFixture {
    static SymbolViews InView(const char* id) {
        SymbolViews views;
        for (const auto& reel : Machine()->Reels()) views.AddRange(reel->GetDisplayedSymbols(GameEngine::GetVO<SlotSymbolVO>(id)));
        return views;
    }
    static int Lit(const char* id) {
        return InView(id).Count([](const auto& view) { return view->IsHighlighted(); });
    }
    static List<Cell> Stuck() { return StickyMap(Machine()->Reels()).Cells(); }
    // Gives -1 as long as no meter is lit.
    static int LitMeter() { return Cast<JackpotRow>(Machine()->ProgressivesView())->LitSlot(); }

    List<Cell> Listed(const char* field) const { return Rules::CellText::Read(replies.Last().record[field].AsText()); }
    // Returns as soon as the reels stand still, when the win may still have to be played. A test
    // that needs the machine at rest calls WaitIdle afterwards.
    void SpinToStop(std::string_view outcome) {
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil([] { return !Machine()->IsSpinning(); }));
    }
};

}
