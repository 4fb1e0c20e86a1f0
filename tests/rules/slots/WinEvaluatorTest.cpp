#include "rules/slots/WinEvaluator.h"

#include "engine/core/text/Text.h"

#include <gtest/gtest.h>

namespace Com::Velquor::Rules {
namespace {

// W is a wild that pays nothing itself, X is one that doubles wins, and Y triples them. S is a scatter, D counts as two A, R and B have the
// tag "bar", and "." pays nothing.
PayRules RulesWith(List<PayLine> lines) {
    const auto pay = [](const char* match, int count, int amount) {
        return PayRule{Format("{0}{1}", match, count), match, count, {}, amount};
    };
    return {.symbols = {{.id = "A"},
                        {.id = "K"},
                        {.id = "."},
                        {.id = "D", .like = "A", .counts = 2},
                        {.id = "R", .tags = {"bar"}},
                        {.id = "B", .tags = {"bar"}},
                        {.id = "S", .isScatter = true},
                        {.id = "W", .isWild = true},
                        {.id = "X", .isWild = true, .multiplier = 2},
                        {.id = "Y", .isWild = true, .multiplier = 3}},
            .pays = {pay("A", 3, 50),
                     pay("A", 4, 200),
                     pay("A", 5, 1000),
                     pay("K", 2, 2),
                     pay("K", 3, 10),
                     pay("K", 5, 100),
                     pay("R", 3, 40),
                     pay("bar", 3, 5),
                     pay("X", 3, 300),
                     pay("S", 3, 7),
                     pay("S", 4, 70),
                     {.id = "mix", .combination = {"R", "K", "*", "bar"}, .amount = 33}},
            .lines = std::move(lines)};
}

// Returns the wins on a face, each as "A3=50": the id of the pay rule, and the amount. If the face has several rows, the winning cells
// follow. `picture` has the rows from the top: "AAA../K....".
std::string WinsOf(const WinEvaluator& evaluator, const std::string& picture) {
    const List<std::string> rows = Text::Split(picture, '/');
    Face face(List<int>::Filled(5, rows.Count()));
    for (const Cell cell : face.Cells()) face[cell] = evaluator.NumberOf(rows[cell.row].substr(cell.col, 1));
    List<std::string> wins;
    std::int64_t sum = 0;
    for (const Win& win : evaluator.Wins(face)) {
        wins.Add(Format("{0}={1}", win.pay->id, win.Amount()) + (rows.Count() > 1 ? " at " + CellText::Write(win.cells) : ""));
        sum += win.Amount();
    }
    EXPECT_EQ(evaluator.Total(face), sum) << picture;
    return Text::Join(wins, ", ");
}

using Cases = std::initializer_list<std::pair<const char*, const char*>>;

TEST(WinEvaluatorTest, ALinePaysItsHighestWinFromTheLeft) {
    const WinEvaluator evaluator(RulesWith({{"top", {0, 0, 0, 0, 0}}, {"valley", {0, 1, 2, 1, 0}}}));
    for (const auto& [picture, wins] : Cases{
             {"AAA.A", "A3=50"},
             {".AAAA", ""},
             {"AA...", ""},
             {"KKKK.", "K3=10"}, // four K pay like three, as they have no prize of their own
             {"WAWA.", "A4=200"},
             {"AXYA.", "A4=1200"}, // four A pay 200, which the wilds X and Y multiply by 2 and 3
             {"AAA.Y", "A3=50"},   // a wild after the winning symbols multiplies nothing
             {"WWWKK", "K5=100"},  // five K pay more than three A
             {"WWWK.", "A3=50"},   // three A pay more than four K
             {"XXX..", "X3=300"},  // X has a prize of its own, so three of them don't count as three A
             {"XXXA.", "A4=1600"},
             {"XWX..", ""}, // these three wilds win nothing, as W doesn't replace X
             {"RBR..", "bar3=5"},
             {"RXR..", "R3=80"},
             {"RXB..", "bar3=10"},
             {"DA...", "A3=50"},
             {"DDD..", "A5=1000"}, // three D count as six A, which pay like five
             {"RK.B.", "mix=33"},
             {"RYSR.", "mix=99"},
             {"RK.K.", ""},
             {"SWS.S", "S3=7"}, // no wild replaces a scatter
             {"SSSSS", "S4=70"},
             {"AAA../.A.K./..A..", "A3=50 at 0~0&1~0&2~0, A3=50 at 0~0&1~1&2~2"},
             {"KK..S/S..../S....", "K2=2 at 0~0&1~0, S3=7 at 0~1&0~2&4~0"},
         })
        EXPECT_EQ(WinsOf(evaluator, picture), wins) << picture;
}

TEST(WinEvaluatorTest, WaysMultiplyTheMatchesOfNeighbouringReels) {
    const WinEvaluator evaluator(RulesWith({}));
    for (const auto& [picture, wins] : Cases{
             {"A.A.A/.A...", "A3=50 at 0~0&1~1&2~0"},
             {"AAA../A.A..", "A3=200 at 0~0&0~1&1~0&2~0&2~1"},         // 2 x 1 x 2 ways
             {"AYAA./.A...", "A4=800 at 0~0&1~0&1~1&2~0&3~0"},         // 1 x (3 + 1) x 1 x 1 ways, as Y triples
             {"AWA../K....", "A3=50 at 0~0&1~0&2~0, K2=2 at 0~1&1~0"}, // one wild is in both wins
             {"ADA../.....", "A3=100 at 0~0&1~0&2~0"},
             {"WWW../.....", ""},
             {".AAAA/S.S.S", "S3=7 at 0~1&2~1&4~1"},
         })
        EXPECT_EQ(WinsOf(evaluator, picture), wins) << picture;
}

}
}
