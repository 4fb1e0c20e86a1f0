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
        std::string faces = "&" + ShownFace();
        for (int spin = 0; spin < 4; ++spin) {
            PlayOutcome("lose");
            faces += "&" + ShownFace();
        }
        std::ranges::replace(faces, '~', '&');
        faces += "&";
        for (int i = 1; i < symbols.Count(); ++i) {
            EXPECT_EQ(faces.find("&" + symbols[i] + "_G&") != faces.npos, i <= level) << symbols[i];
            EXPECT_EQ(faces.find("&" + symbols[i] + "&") != faces.npos, i > level) << symbols[i];
        }
    }
    EXPECT_TRUE(IsInSync());
}

INSTANTIATE_TEST_SUITE_P(, GoldSymbolsTest, testing::Values("ApeIdol", "SandOpal"),
                         [](const auto& info) { return std::string(info.param); });

}
}
