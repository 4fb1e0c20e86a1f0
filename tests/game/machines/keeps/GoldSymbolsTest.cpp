/*
 * Checks the rules that the ApeIdol and SandOpal machines share about symbols that turn to gold;
 * each test runs once for each machine. The first two play through the view and read the face it
 * shows, in which '&' separates reels and '~' the symbols of a reel. The third needs no view: it
 * plays spins directly on the server's game classes.
 */
#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Text.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct GoldSymbolsTest : MachineFixture, testing::WithParamInterface<const char*> {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter(GetParam());
    }
};

TEST_P(GoldSymbolsTest, EachLevelOfTheSideBetTurnsOneMoreSymbolToGold) {
    const List<std::string> symbols = Text::Split(Plan().settings["GoldSymbolsArrStr"], '&');
    for (int level = 0; level < symbols.Count(); ++level) {
        SCOPED_TRACE(level);
        SetSideBet(level);
        // The faces of several spins are joined, which gives each symbol more chances to turn up
        // than a single face would.
        std::string faces = "&" + ShownFace();
        for (int spin = 0; spin < 4; ++spin) {
            PlayOutcome("lose");
            faces += "&" + ShownFace();
        }
        // With one separator throughout and one at both ends, a search for "&X&" finds the plain
        // symbol and cannot match inside "&X_G&". A face "A~B&C" becomes "&A&B&C&".
        std::ranges::replace(faces, '~', '&');
        faces += "&";
        // The entry at index 0 is not a symbol to look for. At level 2, symbols 1 and 2 must
        // appear in gold alone and those from 3 on in their plain form alone.
        for (int i = 1; i < symbols.Count(); ++i) {
            EXPECT_EQ(faces.find("&" + symbols[i] + "_G&") != faces.npos, i <= level) << symbols[i];
            EXPECT_EQ(faces.find("&" + symbols[i] + "&") != faces.npos, i > level) << symbols[i];
        }
    }
    EXPECT_TRUE(IsInSync());
}

TEST_P(GoldSymbolsTest, AStampedeFillsReelsFromTheLeftInTheFreeGame) {
    for (const int level : {0, 3}) {
        SCOPED_TRACE(level);
        SetSideBet(level);
        Ask("freeGames stampede");
        Spin();
        PlayUntil([this] { return !Machine()->IsSpinning() && replies.Last().record["ReelsSetId"].AsText().ends_with("StampedeSet"); });
        const List<std::string> reels = Text::Split(ShownFace(), '&');
        const std::string filling = Text::Split(reels.First(), '~').First();
        // The top symbol of the first reel must fill all three rows of the first three reels.
        for (int reel = 0; reel < 3; ++reel) EXPECT_EQ(reels[reel], Format("{0}~{0}~{0}", filling));
        WaitIdle();
    }
    EXPECT_TRUE(IsInSync());
}

TEST_P(GoldSymbolsTest, FiveOfTheFirstGoldenSymbolOnALineAlwaysWinTheJackpot) {
    const Server::Machine& machine = Server::Machine::OfTitle(CookedContent::Folder(), GetParam());
    Server::SlotSession session{.seed = 1};
    Server::BetStates states;
    for (int i = 0; i < 200; ++i) {
        // Carries over the seed and resets the rest of the session. The first round asks for the
        // jackpot, the others for big wins.
        session = {.seed = session.seed, .asked = {i == 0 ? "jackpot" : "bigWin"}};
        Server::SlotGame game(machine, session, states);
        const Server::Spin spin = game.Play(game.NextMode(), {machine.plan.multipliers.First(), 1});
        const Server::Face& face = spin.Main().face;
        const auto golden = spin.Symbol(machine.plan.settings["JackpotSymbolsArrStr"]);
        const bool isLineFull = spin.Payer().Rules().lines.Any([&](const Rules::PayLine& line) {
            for (int col = 0; col < face.Reels(); ++col)
                if (face[{col, line.rows[col]}] != golden) return false;
            return true;
        });
        // Tested both ways: a full golden line brings a jackpot, and no jackpot comes without such
        // a line.
        EXPECT_EQ(isLineFull, !spin.jackpotsWon.IsEmpty()) << i;
    }
}

// The machine's name becomes the end of the test's name. GoogleTest accepts letters, digits and
// underscores there.
INSTANTIATE_TEST_SUITE_P(, GoldSymbolsTest, testing::Values("ApeIdol", "SandOpal"),
                         [](const auto& info) { return std::string(info.param); });

}
}
