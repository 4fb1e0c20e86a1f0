/*
 * Plays spins on a small machine that each test cooks from a few settings, with an outcome "it"
 * that is sure to come next. `Open` makes the machine and a new session, `Next` plays one spin and
 * `Round` plays on until nothing is left to follow. The session carries a round from spin to spin,
 * and `states` keeps what a machine remembers for each bet. The tests read the resulting JSON
 * records, mostly as columns with one value for each spin.
 */
#include "backend/slots/SlotGame.h"

#include "engine/core/text/Text.h"
#include "tests/support/EngineTest.h"
#include "tests/support/MachineKitchen.h"

namespace Com::Velquor::Server {
namespace {

// A coin without a value of its own is worth one bet, "Gold" is worth 50, and a full grid wins the
// jackpot. Held cells show index 13.
constexpr const char* Respins = R"({ "modes": { "Free": {} }, "jackpots": { "Grand": 500 }, "respins": {
    "symbol": "Coin", "index": 13, "fillers": ["K", "Q"], "values": { "1": 1 }, "prizes": { "Gold": 50 }, "full": "Grand" } })";

// Most bets here are 1,000 coins, ten times the machine's lowest bet.
class SlotGameTest : public EngineTest {
protected:
    // Makes a machine on which the outcome `it` comes next.
    void Open(std::string_view changes, const std::string& it, const std::function<void(MachinePlan&)>& adjust = {}) {
        const Cook::MachineKitchen kitchen(
            {{"TripleIngot.machine.jsonc", Cook::SmallMachine(changes)}, {"TripleIngot.outcomes.jsonc", "{ \"it\": " + it + "}"}});
        ASSERT_EQ(kitchen.faults, "");
        // `adjust` changes the finished plan, after the cooking and its checks.
        MachinePlan plan = kitchen.Plan("TripleIngot");
        if (adjust) adjust(plan);
        machine.emplace(plan);
        session = {.seed = 1, .asked = {"it"}};
    }

    // Plays the next spin. Before it, the session is written as JSON and read again, as between two runs of the backend.
    JsonValue Next(SlotGame::Bet bet = {10}) {
        session = *FromJson<SlotSession>(ToJson(session));
        SlotGame game(*machine, session, states);
        return game.Play(game.NextMode(), bet).ToJsonValue();
    }

    // The first record is that of the paid spin. The loop ends when the session has no open round,
    // so a spin that nothing follows gives one record.
    List<JsonValue> Round() {
        List<JsonValue> records{Next()};
        while (session.round) records.Add(Next());
        return records;
    }

    // Texts keep their quotation marks, and a field that a record lacks shows as null.
    static std::string Column(const List<JsonValue>& records, const char* field) {
        return Text::Join(records.Select([&](const JsonValue& record) { return record[field].ToText(); }), " ");
    }
    // Splitting at an id that occurs n times gives n + 1 parts.
    static int Seen(const JsonValue& record, const char* id) {
        return Text::Split(record["SlotFace"].AsText(), std::string_view(id)).Count() - 1;
    }
    static std::int64_t SumOf(const JsonValue& pays) {
        std::int64_t sum = 0;
        for (const JsonValue& pay : pays.Items()) sum += pay["FinalPay"].AsInt64();
        return sum;
    }

    // Empty until `Open` has been called, so each test has to call that first.
    std::optional<Machine> machine;
    SlotSession session;
    BetStates states;
};

TEST_F(SlotGameTest, TheReelsStopOnWhatAStepWishes) {
    // Each wish stands beside the check that its record must pass. Wins are wished for in bets and
    // recorded in coins, so "win": [5, 6] means 5,000 to 6,000. Halving the number of coins seen
    // gives 3 for both 6 and 7.
    const std::pair<const char*, bool (*)(const JsonValue&)> cases[] = {
        {R"("win": false)",
         [](auto& it) { return it["SlotPayResultInfos"].Count() == 0 && Seen(it, "T_Bonus") < 3 && Seen(it, "T_Coin") < 6; }},
        {R"("win": [5, 6], "multiplier": 3)",
         [](auto& it) { return it["MatchesWins"].AsInt() >= 5000 && it["MatchesWins"].AsInt() <= 6000; }},
        {R"("line": ["K", 4])", [](auto& it) { return Text::Contains(it.ToText(), "TripleIngotK4"); }},
        {R"("scatters": 4, "see": { "Coin": [6, 7] })", [](auto& it) { return Seen(it, "T_Bonus") == 4 && Seen(it, "T_Coin") / 2 == 3; }},
        {R"j("see": { "Bonus": "1~2&4~0" }, "set": { "At": "=cells(${Bonus})" })j", [](auto& it) { return it["At"] == "1~2&4~0"; }},
        {R"("stops": [1, 2, 3, 4, 5])", [](auto& it) { return it["ResultIndices"].ToText() == "[1,2,3,4,5]"; }},
    };
    // "times" repeats the step for all twenty spins, so the wish must hold for many different
    // draws and not just for a lucky one.
    for (const auto& [wish, holds] : cases) {
        Open("{}", Format("{{ {0}, \"times\": 20 }}", wish));
        for (int spin = 0; spin < 20; ++spin) {
            const JsonValue record = Next();
            ASSERT_TRUE(holds(record)) << wish << "\n" << record.ToText();
            ASSERT_EQ(record["MatchesWins"], SumOf(record["SlotPayResultInfos"]));
        }
    }
}

TEST_F(SlotGameTest, WildsFillNoLineWithTheSymbolOfAJackpotThatIsNotWon) {
    for (const char* lines : {"{}", R"({ "lines": "ways" })"}) {
        JsonValue changes = JsonValue::Parse(lines);
        changes.Set("jackpots", JsonValue::Parse(R"({ "Grand": 500 })"));
        // Five A belong to the jackpot. The first step wins it and must show them; the other sixty
        // want large wins, where wilds could easily complete such a line by chance.
        Open(changes.ToText(), R"({ "steps": [{ "line": "A", "jackpot": "Grand" }, { "win": [10, 30], "times": 60 }] })");
        EXPECT_TRUE(Text::Contains(Next().ToText(), "TripleIngotA5"));
        for (int spin = 0; spin < 60; ++spin) {
            const JsonValue record = Next();
            ASSERT_FALSE(Text::Contains(record.ToText(), "TripleIngotA5")) << record.ToText();
        }
    }
}

TEST_F(SlotGameTest, AWishThatTheStripsCannotShowIsLoggedAndStillAnswered) {
    Open(R"({ "lines": 1 })", R"({ "see": { "Wild": "0~0" } })");
    // The wish cannot be met, yet the player still gets a spin with a stop for each of the five
    // reels.
    EXPECT_EQ(Next()["ResultIndices"].Count(), 5);
    ExpectError("cannot show", 1);
}

TEST_F(SlotGameTest, FreeSpinsCountDownAndLeadIntoTheBonusGame) {
    Open(R"({ "modes": { "Free": {}, "Bonus": {} } })", R"({ "steps": [
        { "free": 3, "win": false, "pay": 1, "keep": { "Level": 2 } }, { "win": false, "bonus": 1 }, { "last": true, "extraFree": 1 },
        { "win": false }, { "extraBonus": 1 } ] })");
    // The step marked "last" waits for the third free spin, the last one awarded, and adds a
    // fourth: the count goes 3, 2, 1 and stays at 1. The bonus spin won in the first free spin is
    // shown only when the free spins are over, and then gains one more in the same way.
    const List<JsonValue> records = Round();
    EXPECT_EQ(Column(records, "DeductedBet"), "1000 0 0 0 0 0 0");
    EXPECT_EQ(Column(records, "NumberOfFreeSpins"), "3 2 1 1 0 0 0");
    EXPECT_EQ(Column(records, "NumberOfExtraFreeSpins"), "0 0 0 1 0 0 0");
    EXPECT_EQ(Column(records, "NumberOfBonusSpins"), "0 0 0 0 1 1 0");
    EXPECT_EQ(Column(records, "CurrentSpin"), "0 1 2 3 4 1 2");
    EXPECT_EQ(Column(records, "Level"), "2 2 2 2 2 2 2");
    // The first step's "pay" of one bet is in the winnings but not in `MatchesWins`, so the sum
    // starts at 1,000.
    std::int64_t total = 1000;
    for (const JsonValue& record : records) EXPECT_EQ(record["AccumulatedWinnings"], total += record["MatchesWins"].AsInt64());

    SlotGame game(*machine, session, states);
    // The free spins are used up, so their mode can no longer be played. What "keep" holds ends
    // with the round as well.
    EXPECT_ANY_THROW(game.Play(*machine->FindMode("Free"), {10}));
    EXPECT_FALSE(Next().Contains("Level"));
}

TEST_F(SlotGameTest, TheLastSpinOfABoughtFreeGameWinsWhatItsLeastReturnLacks) {
    struct Sale {
        const char *times, *kept;
        int factor;
    };
    // The last one multiplies only prizes, which the machine's own code pays.
    for (const auto& [times, kept, factor] : {Sale{"[1]", "{}", 1}, {"[3]", "{}", 3}, {"null", R"({ "HyperBonusMultiplier": 3 })", 1}}) {
        // The purchase costs 400 × 10 = 4,000 coins, and half of that must come back. All three
        // spins are told to win nothing, so the third has to bring at least 2,000, with its
        // multiplier included.
        Open(Format(R"({{ "modes": {{ "Free": {{}} }}, "buy": ["3~400"], "buyTimes": {0}, "leastReturn": 0.5 }})", times),
             Format(R"({{ "in": "Free", "after": "buy0", "win": false, "times": 3 }}, "buy0": {{ "keep": {0} }})", kept));
        SlotGame(*machine, session, states).Purchase(0, {10});
        const List<JsonValue> records = Round();
        EXPECT_EQ(records.Count(), 3);
        EXPECT_EQ(records[1]["AccumulatedWinnings"], 0);
        EXPECT_THAT(records[2]["AccumulatedWinnings"].AsInt(), testing::AllOf(testing::Ge(2000), testing::Le(4000))) << times << kept;
        for (const JsonValue& pay : records[2]["SlotPayResultInfos"].Items()) EXPECT_EQ(pay["Multiplier"].AsInt(), factor);
    }
}

TEST_F(SlotGameTest, WhatFollowsAPaidSpinWinsTheBetAgain) {
    for (const char* feature : {R"("free": 3)", R"("again": true)"}) {
        // The weight makes "little" all but certain wherever chance decides. Even three such wins
        // make at most 900 coins, so a total of 1,000 or more must come from making up for the
        // bet.
        Open(R"({ "modes": { "Free": {} } })",
             Format(R"({{ "win": false, {0} }}, "little": {{ "weight": 1e6, "win": [0.1, 0.3] }})", feature));
        EXPECT_THAT(Round().Last()["AccumulatedWinnings"].AsInt(), testing::AllOf(testing::Ge(1000), testing::Le(2000))) << feature;
    }
}

TEST_F(SlotGameTest, ASpinThatFollowsAgainHasOutcomesOfItsOwn) {
    // "in": "Again" keeps "respin" for spins that follow in this way. They cost nothing, as the
    // second 0 in the column shows.
    Open("{}", R"({ "again": true }, "respin": { "in": "Again", "weight": 1, "line": ["K", 4] })");
    const List<JsonValue> records = Round();
    ASSERT_EQ(Column(records, "DeductedBet"), "1000 0");
    EXPECT_TRUE(Text::Contains(records[1].ToText(), "TripleIngotK4"));
}

TEST_F(SlotGameTest, RespinsHoldTheirSymbolsAndPayThemAtTheEndWithTheFreeSpinsTheyCameWith) {
    Open(Respins, R"({ "steps": [ { "see": { "Coin": "0~0&0~1" }, "win": false, "respins": 2, "free": 1, "values": [2, "Gold"] },
        { "hold": 0 }, { "hold": "4~2" }, { "hold": 0, "times": 9 } ] })");
    const List<JsonValue> records = Round();
    // The new coin at 4~2 sets the count back to 2, and without one it falls to 0. The coins are
    // worth 2 + 50 + 1 bets, paid as 53,000 in the last respin. The free spin won at the start is
    // announced only there and played afterwards.
    EXPECT_EQ(Column(records, "NumberOfRespins"), "2 1 2 1 0 null");
    EXPECT_EQ(Column(records, "IsRespin"), "false true true true true null");
    EXPECT_EQ(Column(records, "NumberOfFreeSpins"), "0 0 0 0 1 0");
    EXPECT_EQ(Column(records, "TotalAdditionalPay"), "0 0 0 0 53000 0");
    // The second coin lies one place further on a strip of 33, where the position wraps round.
    EXPECT_EQ(records[0]["RespinSymbolsInfo"][1]["SymbolIndex"], (records[0]["ResultIndices"][0].AsInt() + 1) % 33);
    EXPECT_EQ(records[0]["GoldJpValue"], 50000);
    EXPECT_EQ(records[4]["CurrentRespinSymbols"], "0@0,0@1,4@2,");
    // Cells are numbered reel by reel with three rows each, so 4~2 is cell 4 × 3 + 2 = 14.
    for (int cell = 0; cell < 15; ++cell) EXPECT_EQ(records[4]["ResultIndices"][cell] == 13, cell == 0 || cell == 1 || cell == 14) << cell;
}

TEST_F(SlotGameTest, AFullGridEndsRespinsThatInterruptedTheLastFreeSpin) {
    Open(Respins, R"({ "steps": [ { "free": 1 }, { "see": { "Coin": 6 }, "respins": 3 }, { "hold": "all" } ] })");
    // Plays the paid spin and the free spin that starts the respins, which leaves the round open
    // in the middle of both.
    Next(), Next();
    const JsonValue interrupted = InterruptedRecord(*session.round);
    EXPECT_EQ(interrupted["ResumeSpecialGame"], true);
    EXPECT_EQ(interrupted["ResumeBaseGame"], false);
    const JsonValue last = Next();
    // All 15 cells hold a coin of one bet, and the jackpot of 500 bets comes on top. The three
    // respins need not be used up.
    EXPECT_EQ(Column({last}, "TotalAdditionalPay") + " " + Column({last}, "ProgressivesWins"), "15000 500000");
    EXPECT_EQ(last["CurrentSpin"], 1);
    EXPECT_FALSE(session.round);
}

TEST_F(SlotGameTest, FreeSpinsOrRespinsAreChosenByTheModeOfTheNextSpin) {
    for (const std::string mode : {"", "Free"}) {
        Open(Respins, R"({ "free": 4 })");
        Next();
        session.round->respinsLeft = session.round->respinsAwarded = 3; // as a machine's hook would offer them
        SlotGame game(*machine, session, states);
        // Both kinds of spin are open here. The base mode, with the empty name, takes a respin and
        // shows no free spins yet; "Free" takes one of the four free spins and leaves 3. Neither
        // costs anything.
        const Spin spin = game.Play(*machine->FindMode(mode), {10});
        EXPECT_EQ(spin.kind, mode.empty() ? Spin::Kind::Respin : Spin::Kind::Ordinary);
        EXPECT_EQ(spin.record.NumberOfFreeSpins, mode.empty() ? 0 : 3);
        EXPECT_EQ(spin.cost, 0);
    }
}

TEST_F(SlotGameTest, WinsAreThoseOfTheShownFace) {
    // "Stuck" lays K over row 0 of reels 0, 1, 3 and 4, and "Moved" adds the one on reel 2. Wins
    // must be counted on this face, not on what the strips alone would show.
    Open(
        R"({ "lines": 2, "replaces": { "Reveal": { "placeholders": ["Mystery"], "with": ["A"] }, "Stuck": { "cells": "K" }, "Moved": {} } })",
        R"({ "see": { "A": "2~1" }, "set": { "Stuck": "0@0,1@0,3@0,4@0,", "Moved": [{ "Id": "${K}", "Location": "2~0" }] } })");
    const JsonValue first = Next();
    EXPECT_EQ(Seen(first, "T_Mystery"), 0);
    EXPECT_EQ(first["SlotPayResultInfos"].Items().Last()["FinalPay"], 2000);
    // Row 0 is the stop itself, so the entry gets the stop of reel 2.
    EXPECT_EQ(first["Moved"][0]["ResultIndex"], first["ResultIndices"][2]);
}

TEST_F(SlotGameTest, AWheelPaysTheWedgesThatItNames) {
    Open(R"({ "jackpots": { "Grand": 500 }, "wheels": {
             "Inner": { "table": "Wedges", "field": "Inner", "idPrefix": "in", "wedges": [{ "jackpot": "Grand", "set": { "Kind": "Top" } }] },
             "Outer": { "table": "Wedges", "field": "Outer", "idPrefix": "out", "isList": true,
                        "wedges": [{ "pay": 2, "weight": 9 }, { "pay": 7 }, { "wheel": "Inner" }] } } })",
         R"({ "win": false, "steps": [{ "wheel": "Outer.1 Outer.wheel Outer.0" }, { "times": 200, "wheel": "Outer.pay" }] })");
    const JsonValue record = Next();
    // An id is the wheel's prefix and the number of the wedge. The wheel "Outer" is a list and has
    // three turns; its wedge 2 pays nothing itself but turns "Inner". The pays are 7 + 2 bets, and
    // the jackpot is counted apart from them.
    EXPECT_EQ(Column({record}, "Outer") + Column({record}, "Inner") + Column({record}, "Kind"), R"(["out1","out2","out0"]"in0""Top")");
    EXPECT_EQ(record["TotalAdditionalPay"], 9000);
    EXPECT_EQ(record["ProgressivesWins"], 500000);

    int sevens = 0;
    for (int turn = 0; turn < 200; ++turn) {
        const JsonValue next = Next();
        const bool isSeven = next["Outer"][0] == "out1";
        sevens += isSeven;
        EXPECT_EQ(next["TotalAdditionalPay"], isSeven ? 7000 : 2000);
    }
    // "Outer.pay" leaves the choice between the two paying wedges to their weights, 9 and 1. Of
    // 200 turns, a tenth should be sevens; the range of 12 is nearly three standard deviations.
    EXPECT_NEAR(sevens, 20, 12);
}

TEST_F(SlotGameTest, OnlyTheWonTierOfAPickMatchesAndOnlyWithItsLastTile) {
    Open(R"({ "jackpots": { "Bronze": 5, "Silver": 20, "Gold": 50 }, "pick": { "reveals": "Tiles", "flag": "IsPick", "won": "Tier" } })",
         R"({ "steps": [{ "times": 30, "jackpot": "Silver" }, {}, { "jackpot": "Bronze" }, { "jackpot": "Gold" }] })");
    for (int pick = 0; pick < 30; ++pick) {
        const JsonValue record = Next();
        const List<JsonValue>& tiles = record["Tiles"].Items();
        const auto found = [&](const char* tier) { return std::ranges::count(tiles, JsonValue(tier)); };
        EXPECT_TRUE(record["IsPick"] == true && record["Tier"] == "Silver" && tiles.Last() == "Silver");
        // Three equal tiles win a tier. The third Silver must be the last tile, and the other
        // tiers may come close with two at most.
        EXPECT_TRUE(found("Silver") == 3 && found("Bronze") < 3 && found("Gold") < 3) << record["Tiles"].ToText();
    }
    // A step without a jackpot starts no pick, so its flag is missing altogether.
    EXPECT_FALSE(Next().Contains("IsPick"));
}

TEST_F(SlotGameTest, ASideBetBuysWindowsWhoseWinsCountWithTheMainOnes) {
    Open(R"({ "windows": { "count": 2 } })", R"({ "times": 2, "windows": [{ "win": false }, { "win": true }, { "line": "A" }] })",
         [](MachinePlan& plan) {
             // The lowest bets are 100, 300 and 600 coins, so ten times side bet 2 costs 6,000.
             // With `bySideBet`, side bet 2 opens two extra windows and side bet 1 opens one.
             plan.minBets = {100, 300, 600};
             plan.modes[0].windows.bySideBet = true;
         });
    const JsonValue record = Next({10, 2}), &extra = record["AdditionalSpinInfoList"];
    EXPECT_EQ(record["DeductedBet"], 6000);
    // The first wish in "windows" is for the main window, which wins nothing here. `extra` holds
    // only the windows beside it, so `extra[1]` has the line of A.
    EXPECT_EQ(record["SlotPayResultInfos"].Count(), 0);
    EXPECT_GE(SumOf(extra[1]["AdditionalSpinPayResults"]), 10000);
    EXPECT_EQ(record["MatchesWins"], SumOf(extra[0]["AdditionalSpinPayResults"]) + SumOf(extra[1]["AdditionalSpinPayResults"]));
    EXPECT_EQ(extra[0]["AdditionalSpinResults"][4]["AdditionalReelSpinResults"].Count(), 3);
    EXPECT_EQ(Next({10, 1})["AdditionalSpinInfoList"].Count(), 1);
}

TEST_F(SlotGameTest, WhoeverIsInsideAnOutcomeThatIsRenamedPlaysOn) {
    const std::string it = R"({ "steps": [{ "free": 3 }, { "times": 3 }] })";
    Open(Respins, it);
    Next();
    const SlotSession inside = session;
    Open(Respins, it, [](MachinePlan& plan) {
        for (Outcome& outcome : plan.outcomes)
            if (outcome.name == "it") outcome.name = "other";
    });
    // `Open` has begun a new session, so the one inside the round is put back. It still names the
    // outcome "it", which the plan no longer has, and its three free spins must be played all the
    // same.
    session = inside;
    EXPECT_EQ(Round().Count(), 3);
}

TEST_F(SlotGameTest, ListedSymbolsShowAsAnotherAndEntriesGetTheirStripPosition) {
    Open(R"({ "replaces": { "Gone": { "symbols": "A" }, "Marks": {} } })",
         R"({ "stops": [0, 1, 2, 3, 4], "set": { "Gone": ["${K}", "${Q}", "${J}"],
              "Marks": [{ "Col": 2, "Row": 1, "Id": "${K}" }, { "Location": "3~2" }] } })");
    const JsonValue record = Next();
    // "Gone" shows each K, Q and J as A. The one K left is the one that "Marks" lays at column 2,
    // row 1.
    EXPECT_EQ(Seen(record, "T_K"), 1);
    EXPECT_EQ(Seen(record, "T_Q") + Seen(record, "T_J"), 0);
    // An entry's index is the reel's stop plus its row: 2 + 1 = 3 and 3 + 2 = 5. The place may be
    // given as "Col" and "Row" or as "Location".
    EXPECT_EQ(Column(record["Marks"].Items(), "ResultIndex"), "3 5");
}

TEST_F(SlotGameTest, StickySymbolsStayThroughASeriesOrAFreeGameAndNoLonger) {
    Open(
        R"({ "sticky": { "symbol": "Mystery", "field": "State.Stuck", "lastField": "Last" } })",
        R"({ "steps": [{ "show": { "Mystery": "1~0" }, "stick": 1, "again": true }, { "show": { "Mystery": "3~2" }, "stick": 1, "again": true },
                        { "stick": 0 }, { "stick": 0 }] })");
    List<JsonValue> records = Round();
    records.Add(Next());
    // The field lists what stays for the next spin. The third spin ends the series, so its list is
    // empty while "Last" names the symbols that had stayed. The paid spin after it starts with
    // none.
    EXPECT_EQ(Column(records.Select([](const JsonValue& record) { return record["State"]; }), "Stuck"), R"("1~0" "1~0&3~2" "" "")");
    EXPECT_EQ(Column(records, "Last"), R"(null null "1~0&3~2" null)");
    // The spin that ends the series still shows both symbols.
    EXPECT_EQ(Seen(records[2], "T_Mystery"), 2);

    Open(R"({ "modes": { "Free": { "sticky": { "symbol": "Mystery", "field": "Stuck", "held": true } } } })",
         R"({ "steps": [{ "see": { "Mystery": 2 }, "free": 2 }, { "show": { "Mystery": "1~0" }, "stick": 1 }, { "stick": 0 }] })");
    // With "held", the field lists the cells in the other notation. The two symbols seen in the
    // paid spin do not stick, as only the free mode has this rule.
    EXPECT_EQ(Column(Round(), "Stuck"), R"(null "1@0," "1@0,")");
}

TEST_F(SlotGameTest, HooksKeepStateForEachBetAndEveryRecordHasAllOfIt) {
    // The hooks belong to the title and apply while this object exists, so it is made before the
    // machine and kept to the end.
    const MachineHooks hooks("TripleIngot", {.settle = [](Spin& spin) {
                                 JsonValue& state = spin.State();
                                 state.Set("Coins", state["Coins"].AsInt() + spin.Main().face.Count(spin.Symbol("T_Coin")));
                             }});
    Open(R"({ "state": { "field": "Map.Bets", "start": { "Coins": 1 } } })",
         R"({ "see": { "Coin": 2 }, "times": 3, "state": { "Seen": true } })");
    Next({10}), Next({25}), Next({10});
    // Each bet starts with 1 coin and gains 2 with each spin: 1 + 2 + 2 = 5 for bet 10, which was
    // played twice, and 3 for bet 25. A new game at bet 50 reports both and adds no entry of its
    // own.
    EXPECT_EQ(SlotGame(*machine, session, states).NewGame(50).ToJsonValue()["Map"].ToText(),
              R"({"Bets":[{"BetMultiplier":10,"Coins":5,"Seen":true},{"BetMultiplier":25,"Coins":3,"Seen":true}]})");
}

}
}
