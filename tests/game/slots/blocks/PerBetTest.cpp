/*
 * Looks up per-bet entries in a list that holds a null and a duplicate, then asks for a bet that
 * is missing.
 */
#include "game/slots/blocks/PerBet.h"

#include "tests/support/EngineTest.h"

namespace Com::Velquor::Corvane {
namespace {

using PerBetTest = EngineTest;

TEST_F(PerBetTest, FindsTheFirstEntryOfABetOrMakesOneThatIsNotKept) {
    struct Entry {
        std::int64_t BetMultiplier = 0;
        int AdditionalBetIndex = 0, Spins = 0;
    };
    const List<Ptr<Entry>> entries = {nullptr, Create<Entry>(Entry{10, 0, 1}), Create<Entry>(Entry{10, 2, 2}),
                                      Create<Entry>(Entry{10, 2, 3})};
    EXPECT_EQ(PerBet::Find(entries, 10), entries[1]);
    EXPECT_EQ(PerBet::Find(entries, 10, 2), entries[2]);

    // The new entry takes its bet and index from the search and the rest from the given default.
    // The second search finds no trace of it.
    const Ptr<Entry> fresh = PerBet::Find(entries, 25, 2, {.Spins = 8});
    EXPECT_THAT(*fresh, testing::FieldsAre(25, 2, 8));
    EXPECT_EQ(PerBet::Find(entries, 25, 2)->Spins, 0);
}

}
}
