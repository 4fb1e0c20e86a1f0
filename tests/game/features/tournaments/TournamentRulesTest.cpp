#include "framework/core/extensions/DateTimeExtensions.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/features/tournaments/TournamentsState.h"
#include "game/features/tournaments/WonList.h"
#include "game/lobby/tiles/ITileInfo.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;

TEST(TournamentRecordsTest, WhatCountsFollowsFromTheTypeUnlessItIsNamed) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"TournamentType": "single"})", "Sum: BaseGameWin FreeGameWin JPWin HBSessionWin MJPWin"},
        {R"({"TournamentType": "LargestWinInRegularSpin"})", "Largest: BaseGameWin FreeGameWin JPWin"},
        {R"({"TournamentType": "LargestWinInHBSession"})", "Largest: HBSessionWin"},
        {R"({"TournamentType": "LargestWinInHBSession", "ScoreType": "Sum", "Sources": ["MJPWin"]})", "Sum: MJPWin"}};
    for (const auto& [json, counted] : cases) {
        const auto record = FromJson<TournamentTO>(json);
        EXPECT_EQ(Format("{0}: {1}", record->TournamentScoreTypeEnum(), Text::Join(record->TournamentScoreSourceEnums(), " ")), counted);
    }
}

TEST(TournamentRecordsTest, PrizesAndTiers) {
    const auto record = FromJson<TournamentTO>(R"({"Prizes": [900, 800, 700], "DefaultPrize": 500, "NumberOfWinners": 5, "Tiers": [
        {"Name": "gold", "StartingBalance": 100}, {"Name": "bronze", "StartingBalance": 0}, {"Name": "twin", "StartingBalance": 100}]})");
    EXPECT_THAT((List<int>{0, 1, 3, 4, 5, 6}.Select([&](int rank) { return record->PrizeOfRank(rank); })),
                ElementsAre(0, 900, 700, 500, 500, 0));
    EXPECT_THAT((List<int>{-1, 0, 3, 5}.Select([&](int index) { return record->ProgressiveMultiplier(index); })),
                ElementsAre(0, 0.4f, 0.20000002f / 2, 0));
    EXPECT_FALSE(record->TierForBalance(0));
    EXPECT_EQ(record->TierForBalance(100)->Name, "bronze");
    EXPECT_EQ(record->TierForBalance(101)->Name, "gold");
}

TEST(TournamentRecordsTest, AWonEntryGoesInAnyFormAndTakesNoOtherAlong) {
    EXPECT_EQ(WonList::Without("t1@3@gold@5000,xt1@3,t10@1,t1@3", "t1", WonList::Scheduled), "xt1@3,t10@1,");
    EXPECT_EQ(WonList::Without("m@1_2#2500,m@3_4#2#70,", "m@1_2", WonList::Mini), "m@3_4#2#70,");
}

// Tournaments on schedules that the test writes into the player's state.
struct TournamentClockTest : GameTest {
    static Ptr<TournamentTO> Starting(const char* id, int inSeconds, int minutes = 1) {
        return Create<TournamentTO>(TournamentTO{
            .Id = id, .StartEpochSecond = DateTimeExtensions::ToUnixSecond(ServerTime::UtcNow()) + inSeconds, .TimeInMinutes = minutes});
    }
    static TournamentsSlice& Slice() { return GameEngine::GetStateController<TournamentsState>()->Records(); }
    static void Schedule(List<Ptr<TournamentTO>> records, Ptr<TournamentsConfigTO> TournamentSchedules::*source = nullptr) {
        Slice().*(source ? source : &TournamentSchedules::TournamentsConfigTO) =
            Create<TournamentsConfigTO>(TournamentsConfigTO{.Tournaments = std::move(records)});
        Tournaments().RefreshTournaments();
    }
    void Hear(const char* eventType) {
        GameEngine::AddEventListener(eventType,
                                     {this, [this](const Ptr<IGameEvent>& event) { heard.Add(std::string(event->EventType())); }});
    }

    List<std::string> heard;
};

TEST_F(TournamentClockTest, TheActiveOneIsTheLastThatHasStarted) {
    const auto around = [](std::initializer_list<int> starts) {
        List<Ptr<TournamentTO>> records;
        for (const int start : starts) records.Add(Starting(std::string(1, char('a' + records.Count())).c_str(), start));
        Schedule(records);
        const TournamentManager& all = Tournaments();
        std::string ids;
        for (const Ptr<Tournament>& each : {all.PreviousTournament(), all.ActiveTournament(TournamentDataSource::Regular),
                                            all.NextTournament(), all.GetRunningTournament(TournamentDataSource::Regular)})
            ids += each ? each->Id() : "-";
        return ids;
    };
    EXPECT_EQ(around({}), "----");
    EXPECT_EQ(around({-30, 100, 200}), "-aba");
    EXPECT_EQ(around({100, 200}), "-ab-");
    EXPECT_EQ(around({-300, -200, -100}), "bc--");

    around({-30, 100});
    const List<TileMessageInfo> messages = Tournaments().MessageInfoForDataSource(TournamentDataSource::Regular);
    EXPECT_THAT(messages.Select([](const TileMessageInfo& message) { return message.MessageLocKey + (message.IsActive() ? "!" : ""); }),
                ElementsAre("StartsIn", "EndsIn!", "StartsIn", "EndsIn", "Ended"));
    EXPECT_EQ(messages[2].DisplayStart, messages[1].DisplayEnd);
}

TEST_F(TournamentClockTest, ItAsksForAWinOnlyInItsClosingSecondsAndAnnouncesItsEndOnce) {
    Hear(TournamentEvents::OnTournamentEnded);
    // When a tournament ends, the game fetches the player's data. This request gets no reply here, as that would replace the test's
    // tournaments.
    backend.Command("fail silence fetchPlayer");
    Slice().WonTournaments = "known@1,xasking@1,";
    Schedule({Starting("over", -99), Starting("late", -57), Starting("known", -52), Starting("asking", -48)});
    StepSeconds(1);
    EXPECT_EQ(backend.CountRequests("checkForPlayerWin"), 0);
    StepSeconds(13);
    EXPECT_EQ(backend.CountRequests("checkForPlayerWin"), 1);
    EXPECT_EQ(backend.CountRequests("/asking"), 1);
    EXPECT_EQ(heard.Count(), 3);
    EXPECT_EQ(Slice().WonTournaments, "known@1,xasking@1,") << "an empty answer replaces nothing";
}

TEST_F(TournamentClockTest, AnInvitationalGivesEachNoticeOnceAndFetchesThePlayerAtItsStart) {
    Hear(InvitationalTournamentEvent::StartingSoon), Hear(InvitationalTournamentEvent::Ended);
    const List<Ptr<TournamentTO>> records{Starting("ending", -58), Starting("coming", 2)};
    for (const Ptr<TournamentTO>& record : records) record->IsInvitational = true;
    for (int entering = 0; entering < 2; ++entering) Schedule(records, &TournamentSchedules::InvitationalTournamentsConfigTO), Step(2);
    backend.ForgetRequests();
    StepSeconds(16);
    EXPECT_THAT(heard, ElementsAre(InvitationalTournamentEvent::StartingSoon, InvitationalTournamentEvent::Ended));
    EXPECT_EQ(backend.CountRequests("fetchPlayer"), 1);
    EXPECT_EQ(backend.CountRequests("checkForPlayerWin"), 0);
}

TEST_F(TournamentClockTest, AWatcherThatIsSetToAnEndAgainDoesNotTellItAgain) {
    const auto watcher = Create<BoardWatcher>();
    const TimeWindow over = Starting("over", -99)->Time();
    int told = 0;
    for (int reply = 0; reply < 3; ++reply) {
        watcher->WatchEnd(over, {.onEnded = {this, [&] { ++told; }}});
        watcher->WatchStart(over, {this, [&] { told += 10; }});
        Step(3);
    }
    EXPECT_EQ(told, 11);
}

}
}
