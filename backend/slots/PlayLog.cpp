#include "backend/slots/PlayLog.h"

#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotSession.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/core/files/Files.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Server {

namespace {

// How many entries one part of the log has, and how many full parts are kept beside the latest one. The log is split because a document is
// always written as a whole. Together the parts cover a feature and the spins around it.
constexpr int MostEntries = 10, FullLogs = 4;
// The file to which a client with the same data folder writes what it reports to analytics.
constexpr const char* ReportsFile = "analytics.jsonl";

struct PlayLogEntry {
    std::int64_t time = 0;
    std::string text;

    FIELDS(PlayLogEntry, void, time, text)
};

struct PlayLog {
    List<PlayLogEntry> entries;
    int nextKey = 0; // the key under which this log will be stored once it is full; it replaces the oldest stored one

    FIELDS(PlayLog, void, entries, nextKey)
};

// Returns the whole log, joined from its parts, with the oldest entry first.
List<PlayLogEntry> Booked(Player& player) {
    const PlayLog& latest = player.Peek<PlayLog>();
    List<PlayLogEntry> entries;
    for (int i = 0; i < FullLogs; ++i)
        if (const std::string key = ToText((latest.nextKey + i) % FullLogs); player.Has<PlayLog>(key))
            entries.AddRange(player.Peek<PlayLog>(key).entries);
    entries.AddRange(latest.entries);
    return entries;
}

std::string WinsOf(const BaseSlotDataSTO& record) {
    List<std::string> wins;
    for (const auto& [kind, coins] :
         std::initializer_list<std::pair<const char*, std::int64_t>>{{"lines", record.MatchesWins},
                                                                     {"feature", record.TotalAdditionalPay},
                                                                     {"jackpot", record.ProgressivesWins},
                                                                     {"mystery jackpot", record.MysteryProgressivesWins}})
        if (coins > 0) wins.Add(Format("{0} {1:n0}", kind, coins));
    return wins.IsEmpty() ? "nothing" : Text::Join(wins, " + ");
}

std::string Holding(Call& call) { return Format("has {0:n0}", Account(call).Stats().RegularCurrency); }

// The bets, wins and balances that the client has reported to analytics, read from the file to which the stand-in for analytics writes
// them. Before each event, the file has the player's balance at that moment.
class ClientReports {
public:
    explicit ClientReports(Call& call) : playerId(call.Player().Id()) {
        const std::string& folder = call.Core().Options().dataFolder;
        const std::string text = folder.empty() ? "" : Files::Read(Files::Combine(folder, ReportsFile)).value_or("");
        for (const std::string& line : Text::Split(text, '\n', Text::Empties::Drop))
            if (Text::Contains(line, R"("service":"Amplitude")") && line.ends_with('}')) Guarded([&] { Take(JsonValue::Parse(line)); });
    }

    // The spins that the client has reported, and its other events if they came with a changed balance.
    List<PlayLogEntry> entries;
    std::int64_t latest = 0, coins = 0;

private:
    void Take(const JsonValue& line) {
        if (const JsonValue& user = line["userProperties"]; user.Contains("coin_balance")) {
            isOfPlayer = user["user_id"].AsText() == playerId;
            balance = user["coin_balance"].AsInt64();
        }
        if (!isOfPlayer || !line.Contains("event")) return;
        latest = line["time"].AsInt64();
        const JsonValue& event = line["properties"];
        const int spins = event.Contains("final_win_amount") ? event["no_of_spin"].AsInt() : 0;
        const bool isNews = std::exchange(coins, balance) != balance;
        if (spins > 0)
            entries.Add({latest, Format("{0}, {1}: bet {2:n0}, won {3:n0}; has {4:n0}", event["game_id"].AsText(),
                                        spins == 1 ? "spin" : Format("{0} spins", spins), event["final_bet_amount"].AsInt64(),
                                        event["final_win_amount"].AsInt64(), coins)});
        else if (isNews) entries.Add({latest, Format("{0}; has {1:n0}", line["event"].AsText(), coins)});
    }

    const std::string playerId;
    bool isOfPlayer = false;
    std::int64_t balance = 0;
};

std::string TimeOf(std::int64_t time) { return DateTime::FromUnixMilliseconds(time).ToString("HH:mm:ss.f"); }

// Compares the balances of client and backend. While the reels turn, the client's still lacks the win.
std::string Compare(Call& call, const ClientReports& client, std::int64_t latestBooking) {
    if (client.latest < latestBooking) return "The client has reported nothing since.";
    const std::int64_t lacks = Account(call).Stats().RegularCurrency - client.coins;
    if (lacks == 0) return "Both have the same.";
    return Format("At its latest report, {0}, the client had {1:n0} coins {2} than the backend has now.", TimeOf(client.latest),
                  std::abs(lacks), lacks > 0 ? "fewer" : "more");
}

const DevCommand why("why", [](Call& call, const DevCommand::Words&) {
    const List<PlayLogEntry> booked = Booked(call.Player());
    if (booked.IsEmpty()) Throw("The player has not played yet");
    const ClientReports client(call);

    List<std::pair<std::int64_t, std::string>> lines;
    for (const auto& [time, text] : booked) lines.Add({time, "backend  " + text});
    for (const auto& [time, text] : client.entries)
        if (time >= booked.First().time) lines.Add({time, "client   " + text});
    std::ranges::stable_sort(lines, {}, &std::pair<std::int64_t, std::string>::first);

    std::string answer;
    for (const auto& [time, text] : lines) answer += TimeOf(time) + "  " + text + "\n";
    return answer + Compare(call, client, booked.Last().time);
});

const SpinHook offers({.offerTaken = [](Call& call, const Round&, std::int64_t coins) {
    LogPlay(call, Format("an offer of {0:n0} is taken; {1}", coins, Holding(call)));
}});

}

void LogPlay(Call& call, const std::string& text) {
    PlayLog& latest = *call.Player().Get<PlayLog>();
    if (latest.entries.Count() >= MostEntries) {
        const int key = latest.nextKey;
        *call.Player().Get<PlayLog>(ToText(key)) = std::exchange(latest, {.nextKey = (key + 1) % FullLogs});
    }
    latest.entries.Add({call.Now(), text});
}

void LogSpin(Call& call, const Spin& spin, const std::string& outcome) {
    const char* kind = spin.kind == Spin::Kind::Purchase ? "purchase" : spin.kind == Spin::Kind::Respin ? "respin" : "spin";
    const char* purse = spin.IsForChips() ? " in chips" : spin.IsInBattle() ? " in a battle" : "";
    LogPlay(call, Format("{0}, {1}{2}: cost {3:n0}, won {4}{5}; {6}", spin.mode.id, kind, outcome.empty() ? "" : " \"" + outcome + "\"",
                         spin.cost, WinsOf(spin.record), purse, Holding(call)));
}

}
