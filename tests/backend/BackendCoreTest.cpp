/*
 * Runs a backend with a few small methods of its own and checks what it replies, logs and keeps.
 * Most tests send batches as player p1, whose jar starts with 100 coins, and compare the sums in
 * the replies. As `jar/add` replies with the new sum, the sum shows which entries have run, and
 * `jar/add/0` reads it without a change. Requests go straight to the core's `OnRequest`. Only the
 * last test opens real sockets to it.
 */
#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/Gzip.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "engine/net/WebSocket.h"
#include "framework/services/gateway/BatchRecords.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestBackend.h"
#include <filesystem>

namespace Com::Velquor::Server {
namespace {

using Pelmont::BaseBatchResponse;
using Pelmont::BaseServiceResponse;
using testing::ElementsAre;

// The part of a player's state that these tests change. Hooks, commands and the store all reach
// the same jar, so a change that should have been undone shows in the next sum.
struct Jar {
    std::int64_t coins = 0;
    FIELDS(Jar, void, coins)
};
// A row of the "Jars" table in the configuration test. A row that doesn't give `coins` keeps the
// 0.
struct JarSize {
    std::string Id;
    std::int64_t coins = 0;
    FIELDS(JarSize, void, Id, coins)
};
// Filled from the part of the entry after the method: `jar/add/5` gives 5 coins. A missing part,
// or one that isn't a number, fails the entry with code 1.
struct JarRequest {
    std::int64_t coins = 0;
    FIELDS(JarRequest, void, coins)
};
// Has one field of each sort that an entry can give here: text, a value that may be null, a flag,
// and a list whose items are separated by an escaped "&".
struct MixedRequest {
    std::string text;
    std::optional<std::string> missing;
    bool flag = false;
    List<int> numbers;
    // The parts of an entry fill the fields in this order, so the entries for `jar/mirror` have to
    // change along with it.
    FIELDS(MixedRequest, void, text, missing, flag, numbers)
};

BaseServiceResponse Saying(std::string text) {
    BaseServiceResponse reply;
    reply.CustomParam = std::move(text);
    return reply;
}

// Adds first and checks afterwards, so a refusal leaves a negative sum behind unless the backend
// undoes the entry. The test of failed entries relies on this order.
BaseServiceResponse AddToJar(Call& call, const JarRequest& request) {
    const std::int64_t coins = call.Player().Get<Jar>()->coins += request.coins;
    if (coins < 0) throw Refusal(403, "The jar is empty");
    return Saying(ToText(coins));
}
// Shows how the backend has read an entry, as the reply holds the request's fields as JSON.
BaseServiceResponse Mirror(Call&, const MixedRequest& request) { return Saying(ToJson(request)); }
// The reply has the form of a query, so a test can pass it to `Batch` as the login of the new
// player.
BaseServiceResponse Join(Call& call) {
    const Player& player = call.CreatePlayer();
    return Saying(Format("playerId={0}&secret={1}", player.Id(), player.Secret()));
}

// Each test gets its own backend. An id that the backend doesn't know yet becomes a new player
// with the given secret, so p1 needs no setup before its first batch.
class BackendCoreTest : public EngineTest {
protected:
    HostReply Request(const char* method, std::string target, std::string body = {}, List<HttpHeader> headers = {}) {
        return backend.Core().OnRequest({method, std::move(target), std::move(body), std::move(headers)});
    }
    // The entries are escaped as a whole, since the "&&&" between them would otherwise end the
    // form's `batch` field. Entries that contain escapes are thus escaped twice, and the backend
    // has to undo one layer for the form and one for each field.
    BaseBatchResponse Batch(const std::string& entries, const std::string& query = "playerId=p1&secret=42", List<HttpHeader> headers = {}) {
        return *FromJson<BaseBatchResponse>(
            Request("POST", "/gateway/batchExecutor/executeBatch?" + query, "batch=" + Url::Escape(entries), std::move(headers)).body);
    }
    // Sending the same id again stands for a client that got no reply and repeats its batch.
    BaseBatchResponse BatchWithId(const char* id, const std::string& entries) {
        return Batch(entries, "playerId=p1&secret=42", {{"x-request-id", id}});
    }
    // The `CustomParam` of each entry's reply, or its result code if it failed.
    static List<std::string> Said(const BaseBatchResponse& batch) {
        List<std::string> said;
        for (const std::string& json : batch.BatchResponses) {
            const auto reply = FromJson<BaseServiceResponse>(json);
            // A method that succeeds without a `CustomParam` gives an empty string, so "" means
            // success and not a missing reply.
            said.Add(reply->IsSuccessful() ? reply->CustomParam : Format("code {0}", reply->ResultCode));
        }
        return said;
    }
    // Kills the backend rather than closing it in an orderly way, so what a test finds afterwards
    // must have been stored by the time of the reply.
    void Restart() {
        backend.Kill();
        Step();
        backend.Start();
    }

    // With `Lead::Nothing`, the fields follow the method at once, as in `jar/add/5`. `jar/mirror`
    // leaves it out, so its entries have two more parts before the fields, as in `jar/mirror//1/`.
    const ServiceMethod methods[4] = {{"jar/add", AddToJar, {.lead = Lead::Nothing}},
                                      {"jar/addOnce", AddToJar, {.lead = Lead::Nothing, .runsOnce = true}},
                                      {"jar/mirror", Mirror},
                                      {"jar/join", Join}};
    // Gives the 100 from which the sums in the tests start. This and `methods` come before
    // `backend`, so they exist before it is made and until after it is destroyed.
    const NewPlayerHook welcome{[](Call& call) { call.Player().Get<Jar>()->coins = 100; }};
    TestBackend backend{TemporaryFolder(), TemporaryFolder() + "/data"};
};

TEST_F(BackendCoreTest, EchoesEntriesByteForByteAndReadsTheirFields) {
    // "%2F" must not split the text into two fields, and "1%262" is the list 1 and 2. The reply
    // has to repeat the entry with its escapes as they were sent.
    const std::string entry = "jar/mirror//1.0/a%2Fb%20%26/null/true/1%262";
    const BaseBatchResponse reply = Batch(entry + "&&&nobody/knows/hush");

    // An unknown method succeeds with an empty reply. The log names the method but not what was
    // sent to it.
    EXPECT_THAT(reply.BatchEntries, ElementsAre(entry, "nobody/knows/hush"));
    EXPECT_THAT(Said(reply), ElementsAre(R"({"text":"a/b &","missing":null,"flag":true,"numbers":[1,2]})", ""));
    EXPECT_FALSE(WasLogged("hush"));
    ExpectError("has no method nobody/knows", 1);

    // The first has too few parts, the second has text in place of a number.
    for (const char* malformed : {"jar/add", "jar/add/many"}) EXPECT_THAT(Said(Batch(malformed)), ElementsAre("code 1"));
    ExpectError("jar/add failed", 2);
}

TEST_F(BackendCoreTest, APlayersPictureIsOneOfThoseOnOffer) {
    // The setting holds two pictures in one text, so the whole text "avatarFox&avatarOwl" must not
    // pass as a picture itself.
    backend.Core().Config().Use(R"({"Settings": [{"Id": "CompetitiveProfileAvatars", "Value": "avatarFox&avatarOwl"}]})");
    const auto save = [&](std::string_view picture) {
        // Escaping keeps the slashes of an address within one field.
        return Said(Batch(Format("playerService/saveProfile/p1/1/null/{0}", Url::Escape(picture))))[0];
    };
    for (const char* picture : {"avatarOwl", "null"}) EXPECT_EQ(save(picture), "") << picture;
    for (const char* picture : {"http://stranger.test/face", "SavannaHuntScreen", "avatarFox&avatarOwl"})
        EXPECT_EQ(save(picture), "code 1") << picture;
}

TEST_F(BackendCoreTest, NobodySendsItANovel) {
    EXPECT_EQ(Said(Batch("jar/mirror//1/" + std::string(1'000'000, 'x') + "/null/true/1"))[0], "code 1");
    ExpectError("Field 1 is too long", 1);
}

TEST_F(BackendCoreTest, ItsPlayersBelongToOneBackendAtATime) {
    Batch("jar/add/5");
    // The fixture's backend still holds the folder, so a second one must not open it.
    EXPECT_THROW(BackendCore({.dataFolder = TemporaryFolder() + "/data"}), std::runtime_error);
    // 0077 are the permission bits of the group and of everyone else. None may be set on a file in
    // the data folder.
    for (const auto& file : std::filesystem::directory_iterator(TemporaryFolder() + "/data"))
        EXPECT_EQ(file.status().permissions() & std::filesystem::perms(0077), std::filesystem::perms::none) << "others read " << file;
    Restart();
    // 100 and the 5 from before the kill.
    EXPECT_THAT(Said(Batch("jar/add/0")), ElementsAre("105"));
}

TEST_F(BackendCoreTest, ADamagedStoreLocksNobodyOut) {
    const std::string store = TemporaryFolder() + "/data/players.sqlite";
    // The first round cuts off the end of the file, the second overwrites its beginning, where
    // SQLite keeps its 100-byte header.
    for (const bool isCutShort : {true, false}) {
        for (int coins = 0; coins < 3; ++coins) Batch(Format("jar/mirror//1/{0}/null/true/1&&&jar/add/1", std::string(30'000, 'x')));
        // The file is changed only while the backend is down. Otherwise the running one could
        // write over the damage.
        backend.Kill();
        Step();
        std::string bytes = *Files::Read(store);
        if (isCutShort) bytes.resize(bytes.size() / 2);
        else bytes.replace(0, 100, 100, 'x');
        Files::Write(store, bytes);

        backend.Start();
        ExpectError("was damaged", 1);
        // The player starts anew with 100. Without the damage, the sum would go on from 103 in the
        // first round and from 104 in the second.
        EXPECT_THAT(Said(Batch("jar/add/1")), ElementsAre("101"));
        // The damaged file is set aside unchanged, so its content isn't lost.
        EXPECT_EQ(Files::Read(store + ".damaged"), bytes);
    }
}

TEST_F(BackendCoreTest, AFailedEntryChangesNothingAndStopsTheRest) {
    // Reads the jar after the entries have run, and so shows what the failed one left behind.
    const BatchReplyHook balance([](Call& call, BaseBatchResponse& reply) { reply.RegularCurrency = call.Player().Get<Jar>()->coins; });
    const BaseBatchResponse reply = Batch("jar/add/5&&&jar/add/-999&&&jar/add/7");

    EXPECT_EQ(reply.ResultCode, 30);
    // The second entry takes the sum to -894 before it throws, and yet 105 remains. The third
    // isn't run, or the sum would be 112.
    EXPECT_THAT(Said(reply), ElementsAre("105", "code 403", "code 1"));
    EXPECT_EQ(reply.RegularCurrency, 105);
}

TEST_F(BackendCoreTest, OnlyTheRightSecretReachesAPlayer) {
    // The new player has its own id and secret and keeps 100 coins, while p1 gets 101. The two
    // sums tell below whose jar was reached.
    const std::string login = Said(Batch("jar/join", "playerId=none&secret=-1"))[0];
    Batch("jar/add/1");
    Restart();

    // A wrong secret, none at all, and an id that isn't a name. This follows a restart, so the
    // secret must come from the store.
    for (const char* query : {"playerId=p1&secret=43", "playerId=p1", "playerId=*&secret=1"})
        EXPECT_EQ(Batch("jar/add/1", query).ResultCode, 11);
    EXPECT_EQ(FromJson<BaseServiceResponse>(Request("POST", "/gateway/jar/add/1").body)->ResultCode, 11);
    // 101 shows that none of the refused calls added a coin.
    EXPECT_THAT(Said(Batch("jar/add/0")), ElementsAre("101"));
    EXPECT_THAT(Said(Batch("jar/add/0", login)), ElementsAre("100"));
    // The quotes are part of an ordinary id, which is unknown and so gives a new player with 100.
    // If they changed the search in the store, p1's 101 could appear.
    EXPECT_THAT(Said(Batch("jar/add/0", "playerId=x'%20OR%20'1'='1&secret=42")), ElementsAre("100"));
}

TEST_F(BackendCoreTest, ItsIdTellsABatchThatIsSentAgainFromANewOne) {
    BatchWithId("a", "jar/addOnce/10");
    WallClock::Advance(TimeSpan::FromHours(1));
    // The entry that ran an hour ago gets its old reply, 110, and isn't run again. Only the added
    // one runs, which gives 111.
    EXPECT_THAT(Said(BatchWithId("a", "jar/addOnce/10&&&jar/add/1")), ElementsAre("110", "111"));
    EXPECT_THAT(Said(BatchWithId("b", "jar/addOnce/10")), ElementsAre("121"));
    // The second sending gets 122 again, although `jar/add` isn't marked with `runsOnce`.
    for (int sent = 0; sent < 2; ++sent) EXPECT_THAT(Said(BatchWithId("c", "jar/add/1")), ElementsAre("122"));
    for (const char* coins : {"132", "142"}) EXPECT_THAT(Said(Batch("jar/addOnce/10")), ElementsAre(coins)) << "without one it is new";
}

TEST_F(BackendCoreTest, ABatchRunsOnceThoughAnotherDeviceHasCalledMeanwhileOrACopyOfItComesLate) {
    int others = 0;
    // Numbers its batches on through the whole test, so each has a new id and adds one coin.
    const auto playElsewhere = [&](int batches) {
        while (batches-- > 0) BatchWithId(("tablet" + ToText(++others)).c_str(), "jar/add/1");
    };
    const std::string claim = "jar/addOnce/10&&&jar/add/1";
    BatchWithId("phone", claim);
    playElsewhere(15);
    // 111 and the 15 coins from elsewhere make 126, so only the added entry runs and gives 127.
    EXPECT_THAT(Said(BatchWithId("phone", claim + "&&&jar/add/1")), ElementsAre("110", "111", "127"));
    EXPECT_THAT(Said(BatchWithId("phone", claim)), ElementsAre("110", "111")) << "a copy from before the repeat";
    EXPECT_THAT(Said(BatchWithId("phone", claim + "&&&jar/add/1")), ElementsAre("110", "111", "127"));

    BatchWithId("gift", "jar/addOnce/5");
    playElsewhere(1);
    Restart();
    // 127 and 5 make 132. The jar holds 133 by now, so this is the old reply, kept through the
    // restart.
    EXPECT_THAT(Said(BatchWithId("gift", "jar/addOnce/5")), ElementsAre("132"));

    BatchWithId("empty", "jar/add/-999");
    BatchWithId("prize", "jar/add/1000");
    // The jar now holds 1133, enough for the 999, but a repeated batch keeps its refusal.
    EXPECT_THAT(Said(BatchWithId("empty", "jar/add/-999")), ElementsAre("code 403")) << "it was refused";

    playElsewhere(70);
    // Too many batches have come since for the replies to be kept. The entries are refused rather
    // than run as new ones: the sum stays at 1133 + 70 = 1203.
    EXPECT_THAT(Said(BatchWithId("phone", claim)), ElementsAre("code 2005", "code 2005")) << "nobody knows the answer any more";
    EXPECT_THAT(Said(BatchWithId("last", "jar/add/0")), ElementsAre("1203"));
}

TEST_F(BackendCoreTest, ALostReplysNewsComesAgainBesideTheLatestState) {
    // Static, so that the hook's lambda can use it without a capture. It is filled below on each
    // run, as a static keeps what the last run left.
    static List<std::string> untold;
    untold = {"rain", "sun", "snow"};
    const BatchReplyHook jar([](Call& call, BaseBatchResponse& reply) { reply.Slices.Add(*call.Player().Get<Jar>()); });
    const NewsHook weather([](Call&, OtherMembers& news) {
        if (!untold.IsEmpty()) news.members.Set("weather", untold.TakeAt(0));
    });
    const auto told = [](const BaseBatchResponse& reply) {
        const JsonValue &slices = reply.Slices.members, &weather = slices["weather"];
        return Format("{0} {1}", weather.IsNull() ? "nothing" : weather.AsText(), slices["coins"].AsInt());
    };
    EXPECT_EQ(told(BatchWithId("a", "jar/mirror//1//null/true/1")), "rain 100");
    Restart();
    // The news is the one that was lost with the first reply, but the coins are those after the
    // added entry.
    EXPECT_EQ(told(BatchWithId("a", "jar/mirror//1//null/true/1&&&jar/add/5")), "rain 105");
    EXPECT_EQ(told(BatchWithId("b", "jar/mirror//1//null/true/1")), "sun 105") << "it asks for the same anew";

    // Each new batch gets the next piece of news. A refused one, such as "c", gets none, and late copies of "a" and "b" get their old news
    // again. So "snow" is left for the batch after them.
    BatchWithId("c", "jar/add/-999");
    EXPECT_EQ(told(BatchWithId("a", "jar/mirror//1//null/true/1")), "rain 105");
    EXPECT_EQ(told(BatchWithId("b", "jar/mirror//1//null/true/1")), "sun 105");
    EXPECT_EQ(told(Batch("jar/add/0")), "snow 105");
    EXPECT_EQ(told(Batch("jar/add/1")), "nothing 106");
}

TEST_F(BackendCoreTest, ARepeatedBatchReadsWhatItReadBeforeItsClaims) {
    const std::string claims = "jar/add/0&&&jar/addOnce/10&&&jar/add/0";
    BatchWithId("a", claims);
    // The first entry must give 100 again. If it ran anew, it would read the 110 that the claim
    // left, and the client would see a different past.
    EXPECT_THAT(Said(BatchWithId("a", claims + "&&&jar/addOnce/5")), ElementsAre("100", "110", "110", "115"));
}

TEST_F(BackendCoreTest, AHookThatFailsLeavesOnlyItsOwnPartOutOfTheReply) {
    // Both failing hooks empty the jar before they throw, so a change that isn't undone would turn
    // the 101 below into 0.
    const NewsHook lost([](Call& call, OtherMembers&) {
        call.Player().Get<Jar>()->coins = 0;
        Throw("broken news");
    });
    const BatchReplyHook broken([](Call& call, BaseBatchResponse&) {
        call.Player().Get<Jar>()->coins = 0;
        Throw("broken hook");
    });
    const BatchReplyHook jar([](Call& call, BaseBatchResponse& reply) { reply.Slices.Add(*call.Player().Get<Jar>()); });
    for (int sent = 0; sent < 2; ++sent) {
        const BaseBatchResponse reply = BatchWithId("a", "jar/addOnce/1");
        EXPECT_THAT(Said(reply), ElementsAre("101")) << "it runs once";
        EXPECT_EQ(reply.Slices.members["coins"].AsInt(), 101);
    }
    // The news is asked for only when the batch first runs, while a `BatchReplyHook` runs for each
    // sending. Hence one error and two.
    ExpectError("broken news", 1);
    ExpectError("broken hook", 2);
}

TEST_F(BackendCoreTest, WhatCannotBeSettledOrToldKeepsNobodyOut) {
    // Sets the sum instead of adding to it, so the result is 7 * 3 = 21 however often the hooks
    // run. It would be 0 if the change of `broken` stayed, and 7 if `late` were skipped.
    const DueHook early([](Call& call) { call.Player().Get<Jar>()->coins = 7; });
    const DueHook broken([](Call& call) {
        call.Player().Get<Jar>()->coins = 0;
        Throw("broken due");
    });
    const DueHook late([](Call& call) { call.Player().Get<Jar>()->coins *= 3; });
    const PlayerPayloadHook untold([](Call&, Corvane::FetchPlayerServiceResponse&) { Throw("broken payload"); });
    backend.Core().Config().Use(GameConfig(Files::Combine(CookedContent::Folder(), CookedContent::CdnSubfolder)).Text());

    // The first is a new player's login, the second that of a player who fetches its state. The id
    // comes from the reply, as the new player's isn't known before.
    for (const auto& [login, query] :
         {std::pair("playerService/requestCreateNewPlayer/1/9.6/Desktop/null/phone", "playerId=none&secret=-1"),
          {"playerService/fetchPlayer/p1/1", "playerId=p1&secret=42"}}) {
        const BaseBatchResponse reply = Batch(login, query);
        ASSERT_TRUE(reply.IsSuccessful()) << login;
        const std::string id = JsonValue::Parse(reply.BatchResponses[0])["PlayerTO"]["PlayerId"].AsText();
        EXPECT_EQ(backend.Core().Store().Find(id)->Peek<Jar>().coins, 21) << login;
    }
    ExpectError("broken due");
    ExpectError("broken payload", 2);
}

TEST_F(BackendCoreTest, TheCdnServesNothingOutsideItsFolder) {
    Files::Write(TemporaryFolder() + "/cdn/a/b c", "inside");
    // The name starts like that of the served folder, so comparing the beginnings of the paths
    // isn't enough to keep it out.
    Files::Write(TemporaryFolder() + "/cdn-private", "outside");
    std::filesystem::create_symlink(TemporaryFolder() + "/cdn-private", TemporaryFolder() + "/cdn/link");

    // The path is unescaped, and the query after it is ignored.
    EXPECT_EQ(Request("GET", "/cdn/a/b%20c?d=1").body, "inside");
    // The second path becomes "a/../../cdn-private" once unescaped, so it must be checked after
    // that step. "link" leads out through the file system, and "a" and "" are folders.
    for (const std::string& path : List<std::string>{"../cdn-private", "a/%2e%2e%2f..%2fcdn-private", "link", "a", "", "a/b%20c%00x",
                                                     TemporaryFolder() + "/cdn-private"})
        EXPECT_EQ(Request("GET", "/cdn/" + path).status, 404) << path;
}

TEST_F(BackendCoreTest, FaultsHitOnlyWhatTheyNameAndOnlySoOften) {
    Files::Write(TemporaryFolder() + "/cdn/lobby", "bundle");
    // The rest of the path and the body together make up the command: the next two requests for
    // "lobby" get damaged data. Without a number, as below, a fault hits once.
    EXPECT_EQ(Request("POST", "/dev/fail/damage", "lobby 2").status, 200);
    backend.Command("fail http");
    backend.Command("fail 2005 addOnce");

    EXPECT_NE(Request("GET", "/cdn/lobby").body, "bundle");
    EXPECT_NE(Request("GET", "/cdn/lobby").body, "bundle");
    EXPECT_EQ(Request("GET", "/cdn/lobby").body, "bundle");
    EXPECT_EQ(Request("POST", "/gateway/jar/join").status, 500);
    // The fault names `addOnce`, so the `jar/add` before it in the same batch still runs.
    EXPECT_THAT(Said(Batch("jar/add/1&&&jar/addOnce/1")), ElementsAre("101", "code 2005"));
    for (const char* refused : {"fail", "fail sometimes", "require config 9.9", "dance"})
        EXPECT_EQ(Request("POST", "/dev/", refused).status, 400);
}

TEST_F(BackendCoreTest, NoWebPageGivesCommands) {
    BackendCore core({.authority = "127.0.0.1:8123"});
    // An `Origin` header is refused even with the right host, and header names count in either
    // case. 81234 only starts like the right port. The accepted cases must come last, as the pong
    // stays muted once a command has run.
    const std::pair<List<HttpHeader>, int> cases[] = {{{{"Host", "127.0.0.1:8123"}, {"origin", "http://page.example"}}, 403},
                                                      {{{"Origin", "null"}}, 403},
                                                      {{{"host", "page.example:8123"}}, 403},
                                                      {{{"Host", "127.0.0.1:81234"}}, 403},
                                                      {{{"Host", "127.0.0.1:8123"}}, 200},
                                                      {{{"Host", "localhost:8123"}}, 200}};
    for (const auto& [headers, status] : cases) {
        EXPECT_EQ(core.OnRequest({"POST", "/dev/", "mute pong", headers}).status, status) << headers.Last().value;
        EXPECT_EQ(core.Faults().mutesPong, status == 200);
    }
}

TEST_F(BackendCoreTest, AnUploadedLogCannotSteerTheTerminal) {
    static std::string printed;
    BackendCore core({.print = [](const std::string& line) { printed = line; }});
    core.OnRequest({"POST", "/logger/clientLogger/log", "PID=%07&types=Error&logs=" + Url::Escape("\x1b[2Jö\r\u009b\nforged")});
    // Control characters become visible codes, while "ö" stays. A line break is kept, but the next
    // line is indented, so it can't pass for a line of the backend's own.
    EXPECT_EQ(printed, "client \\x07 Error: \\x1b[2Jö\\x0d\\x9b\n    forged");
}

TEST_F(BackendCoreTest, AnOverlongBatchDoesNotRun) {
    std::string entries = "jar/add/1";
    // Starts from one entry and adds 199, which makes 200, the most that a batch may have.
    for (int count = 1; count < 200; ++count) entries += "&&&jar/add/1";
    const std::string oneMore = "batch=" + Url::Escape(entries + "&&&jar/add/1");
    EXPECT_EQ(Request("POST", "/gateway/batchExecutor/executeBatch?playerId=p1&secret=42", oneMore).status, 413);
    // 100 + 200 = 300, so the batch with 201 entries added nothing before it was refused.
    EXPECT_EQ(Said(Batch(entries)).Last(), "300");
}

TEST_F(BackendCoreTest, CommandsMoveTheClockAndChangeThePlayer) {
    const std::int64_t before = Batch("jar/add/0").ServerTimestamp;
    backend.Command("clock +2h x60");
    StepSeconds(1);
    backend.Command("save start");
    backend.Command("set Jar.coins 7");

    const BaseBatchResponse reply = Batch("jar/add/1");
    // In milliseconds: two hours are 7,200,000, and one second at 60 times the speed is 60,000.
    // The tolerance of 120 is two milliseconds of real time at that speed.
    EXPECT_NEAR(reply.ServerTimestamp - before, 7'260'000, 120);
    EXPECT_THAT(Said(reply), ElementsAre("8"));
    backend.Command("load start");
    // The sum at the time of `save start`, before the 7 and the 1.
    EXPECT_EQ(JsonValue::Parse(backend.Command("dump"))["Jar"]["coins"].AsInt(), 100);
}

TEST_F(BackendCoreTest, ReadsTheNewestCookedConfiguration) {
    // As text, "10" sorts before "9", so the versions have to be compared as numbers.
    for (const std::string version : {"9", "10"})
        Files::Write(
            TemporaryFolder() + "/cdn/ClientConfigs/game_config_9_6_0_" + version + ".bytes",
            Gzip::Compress(R"({"Jars":[{"Id":"big","coins":5},{"Id":"big"}],"Settings":[{"Id":"Rate","Value":")" + version + "\"}]}"));
    GameConfig config(TemporaryFolder() + "/cdn");

    EXPECT_EQ(config.WholeSetting("Rate"), 10);
    // Two rows have the id "big". The first one counts, as the second would give 0.
    EXPECT_EQ(config.Row<JarSize>("Jars", "big").coins, 5);
    EXPECT_ANY_THROW(config.Row<JarSize>("Jars", "small"));
}

TEST_F(BackendCoreTest, EachDeviceOfAPlayerKeepsItsSocketAndTheOneThatSpokeLastIsAnswered) {
    struct Device : ISocketPeer {
        // Counts only text messages.
        void Send(std::string, bool isText) override { heard += isText; }
        void Close(std::string) override {}
        int heard = 0;
    };
    const SocketPath parlour("parlour");
    BackendCore& core = backend.Core();
    OpenSockets& open = core.Sockets(parlour);
    backend.AddPlayer("p1", 42);
    EXPECT_FALSE(core.AcceptsSocket("/parlour/?pid=p1&secret=43"));
    const auto phone = Create<Device>(), tablet = Create<Device>();
    const auto heard = [&](bool isReached) {
        // Sets the counts back to 0, so each check sees only its own message. `isReached` is an
        // argument, so the message is sent before the counts are read.
        return Format("{0} {1} {2}", isReached, std::exchange(phone->heard, 0), std::exchange(tablet->heard, 0));
    };
    core.OnSocketOpened(tablet, "/parlour/?pid=p1&secret=42");
    core.OnSocketMessage(*tablet, R"({"Event": 1})", true);
    core.OnSocketOpened(phone, "/parlour/?pid=p1&secret=42");
    // The phone came last but has sent only a ping, so the tablet is still the one that gets the
    // answer.
    core.OnSocketMessage(*phone, "\1", false);
    EXPECT_EQ(heard(open.Push("p1", 5)), "True 1 1");
    EXPECT_EQ(heard(open.Answer("p1", 5)), "True 0 1") << "a ping is no word";
    core.OnSocketMessage(*phone, R"({"Event": 1})", true);
    EXPECT_EQ(heard(open.Answer("p1", 5)), "True 1 0");
    core.OnSocketClosed(*phone);
    // With the phone gone, the answer goes to the device that is left, although it wasn't the last
    // to speak.
    EXPECT_EQ(heard(open.Answer("p1", 5)), "True 0 1");
    core.OnSocketClosed(*tablet);
    EXPECT_EQ(heard(open.Push("p1", 5)), "False 0 0");
}

TEST_F(BackendCoreTest, EachSocketPathHasItsOwnPlayersAndMessages) {
    // Static, so that the handlers below can call it without a capture. The amounts differ so
    // widely that the sum shows which handlers ran.
    static const auto tell = [](Call& call, int amount) { call.Player().Get<Jar>()->coins += amount; };
    const SocketPath parlour("parlour");
    const SocketMessage messages[] = {{parlour, SocketMessage::Connected, [](Call& call, const JsonValue&) { tell(call, 1); }},
                                      {parlour, 7, [](Call& call, const JsonValue& data) { tell(call, data["Coins"].AsInt()); }},
                                      {parlour, SocketMessage::Disconnected, [](Call& call, const JsonValue&) { tell(call, 5000); }}};
    backend.AddPlayer("p1", 42);
    const auto open = [](const std::string& address) {
        const auto socket = Create<WebSocket>(address + "/?pid=p1&secret=42");
        socket->Open();
        return socket;
    };
    BackendCore& core = backend.Core();
    const auto game = open(core.SocketUrl()), other = open(core.SocketUrl(parlour)), own = open(core.SocketUrl(parlour)),
               stray = open(core.SocketUrl() + "s");
    Step(2);
    EXPECT_TRUE(game->IsOpen() && other->IsOpen() && own->IsOpen());
    EXPECT_FALSE(stray->IsOpen());

    // This socket is on the main path, so the parlour's handler for event 7 must not add its 300.
    game->SendText(R"({"Event": 7, "Data": {"Coins": 300}})");
    own->SendText(R"({"Event": 7, "Data": {"Coins": 20}})");
    own->SendText(R"({"Event": -2})");
    Step(2);
    // 100, twice the 1 for a connection, and the 20. The event -2 that the client sent itself must
    // not run the handler that adds 5000.
    EXPECT_THAT(Said(Batch("jar/add/0")), ElementsAre("122"));

    backend.Command("kill socket");
    Step(2);
    EXPECT_FALSE(game->IsOpen() || own->IsOpen() || core.Sockets(parlour).IsConnected("p1"));
    // Two parlour sockets were closed, but 5000 is added once.
    EXPECT_THAT(Said(Batch("jar/add/0")), ElementsAre("5122"));
}

}
}
