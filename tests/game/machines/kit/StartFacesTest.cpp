#include "game/slots/blocks/Windows.h"
#include "rules/slots/WinEvaluator.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct StartFacesTest : MachineFixture, testing::WithParamInterface<const char*> {
    Rules::Face FaceOf(const ReelViews& reels) const {
        const Server::ModePlan& mode = Plan().modes[0];
        Rules::Face face(mode.rows);
        for (const Rules::Cell cell : face.Cells()) {
            const std::string& id = reels[cell.col]->CurrentResultSymbols()[cell.row]->SymbolId();
            face[cell] = Rules::SymbolNumber(mode.pays.symbols.FindIndex([&](const auto& symbol) { return symbol.id == id; }));
        }
        return face;
    }
};

TEST_P(StartFacesTest, EveryWindowOpensOnAListedFaceWithoutAWin) {
    Enter(GetParam());
    List<ReelViews> windows{Machine()->Reels()};
    if (const auto machine = Cast<WindowsMachineView>(Machine()))
        for (int window = 0; window < machine->ExtraWindows().Count(); ++window) windows.Add(machine->ReelsOf(window));

    const auto listed = FromJson<List<List<int>>>(Machine()->OwnSetting("StartFaces"));
    for (const ReelViews& reels : windows) {
        EXPECT_TRUE(listed->Contains(reels.Select([](const auto& reel) { return reel->CurrentResultSymbols().First()->Index(); })));
        EXPECT_EQ(Rules::WinEvaluator(Plan().modes[0].pays).Wins(FaceOf(reels)).Count(), 0);
    }
}

using PlaceholderStartFacesTest = MachineFixture;

TEST_F(PlaceholderStartFacesTest, ShowNoWinWhateverIsRevealed) {
    Enter("PrizeRush");
    const Server::ModePlan& mode = Plan().modes[0];
    const auto numberOf = [&](const std::string& id) {
        return Rules::SymbolNumber(mode.pays.symbols.FindIndex([&](const auto& symbol) { return symbol.id == id; }));
    };
    const auto listed = FromJson<List<List<int>>>(Machine()->OwnSetting("StartFaces"));
    ASSERT_FALSE(listed->IsEmpty());
    for (const List<int>& stops : *listed)
        for (const std::string& revealed : mode.replaces["RevealSymbolId"].with) {
            Rules::Face face(mode.rows);
            for (const Rules::Cell cell : face.Cells()) {
                const auto& strip = Plan().reelSets[mode.reelSet][cell.col];
                const Rules::SymbolNumber symbol = strip[(stops[cell.col] + cell.row) % strip.Count()];
                face[cell] = symbol == numberOf("PRR_Reveal") ? numberOf(revealed) : symbol;
            }
            EXPECT_EQ(Rules::WinEvaluator(mode.pays).Wins(face).Count(), 0) << revealed;
        }
}

INSTANTIATE_TEST_SUITE_P(, StartFacesTest,
                         testing::Values("ScorchPepper", "SavannaHunt", "GlintTowerFour", "EmberTripleMax", "ThroneHeart"));

}
}
