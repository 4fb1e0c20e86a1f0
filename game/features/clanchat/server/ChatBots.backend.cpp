#include "backend/Dates.h"
#include "backend/dev/DevCommand.h"
#include "backend/slots/Machine.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "game/casino/jackpots/Pool.backend.h"
#include "game/features/clanchat/server/ChatRooms.backend.h"
#include "game/features/clans/server/ClanRules.backend.h"

// How bots keep a player company in his clan's room, and the commands that make them do it at once.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr int FewestSecondsBetweenStirs = 25, MostSecondsBetweenStirs = 80;

// Two bots take turns.
const List<List<std::string>> SmallTalk = {
    {"Morning, everyone! Coffee and a few spins before work.", "Same here. Good luck!", ":thumbsUp"},
    {"Free spins three times in a row. I can't believe it!", ":party", "Send some of that luck my way."},
    {"One symbol short of the bonus. Again.", ":cry", "It owes you one now."},
    {"Who is up for a push to the next rank this week?", "Count me in.", "That's the spirit!"},
    {"Don't forget your daily bonus, folks.", "Thanks, I nearly did!"},
    {"Our piggy bank is getting heavy.", "I have my eye on it.", ":laugh"},
    {"Which machine is everybody on today?", "A bit of everything. I can't sit still."},
    {"My cat just stepped on the spin button and won more than I did all day.", ":laugh", "Let the cat play, then!"},
    {"Biggest win I ever had, just now!", "Well done!", ":cool"},
    {"I keep saying one more spin.", "That was an hour ago, wasn't it?", ":shock"},
    {"Best clan I have been in, honestly.", ":love"},
    {"Down to my last coins. Time for a walk.", "The next bonus is never far away."}};

// The first whose words a player has used is answered with one of its replies; {0} is his name.
const struct {
    List<std::string> words, replies;
} Replies[] = {
    {{"hi", "hello", "hey", "morning", "evening"}, {"Hi {0}!", "Hey {0}, good to see you.", "Hello {0}! How are the reels treating you?"}},
    {{"bye", "night", "goodbye"}, {"See you, {0}!", "Take care!"}},
    {{"thanks", "thank"}, {"Any time.", ":thumbsUp"}},
    {{"won", "win", "jackpot", "bonus"}, {"Nice one, {0}!", ":party", "Keep it going!"}},
    {{"lost", "unlucky", "broke"}, {"It will turn, {0}.", ":cry"}},
    {{"luck"}, {"You too, {0}!", "Fingers crossed."}}};

List<std::string> BotsOf(Call& call, const Clan& clan) {
    const List<std::string> banned = ArchiveOf(call, clan.ClanId)->BannedIds;
    return clan.Members.Select([](const auto& member) { return member->PlayerId; }).Where([&](const std::string& id) {
        return IsBot(id) && !banned.Contains(id);
    });
}

List<std::string> BotsIn(const ChatRoom& room) {
    return room.Present.Select([](const Ptr<ChatPlayerTO>& player) { return player->PID; }).Where(IsBot);
}

ChatPlayerTO BotSomewhere(Call& call, const Clan& clan, const std::string& botId) {
    Random random;
    if (random.Chance(0.3)) return {botId, clan.GetMemberNameById(botId), int(PlayerStatusEnum::Lobby)};
    const std::string game = random.Pick(Machine::Titles(call.Core().Options().cookedFolder)) + "Slots";
    return {botId, clan.GetMemberNameById(botId), int(PlayerStatusEnum::InGame), game};
}

void Utter(Call& call, const Clan& clan, const std::string& botId, const std::string& text, std::int64_t time = 0) {
    if (text.starts_with(':')) EmoteInChat(call, clan, botId, text.substr(1), time);
    else SayInChat(call, clan, botId, text, time);
}

// Prefers a talk that the log doesn't hold yet. A bot who is alone says only its first line.
List<PlannedRemark> PlanSmallTalk(Call& call, const Clan& clan, List<std::string> bots, std::int64_t time) {
    Random random;
    const std::string log = Text::Join(ArchiveOf(call, clan.ClanId)->Log, "");
    const auto fresh = SmallTalk.Where([&](const List<std::string>& talk) { return !Text::Contains(log, talk.First()); });
    const List<std::string> talk = random.Pick(fresh.IsEmpty() ? SmallTalk : fresh);
    random.Shuffle(bots);
    List<PlannedRemark> remarks;
    for (int i = 0; i < talk.Count() && bots.HasIndex(i % 2); ++i, time += random.Range(4000, 9000))
        remarks.Add({time, bots[i % 2], talk[i]});
    return remarks;
}

// The jackpot is a tale only: no pool is emptied.
void BoastOfJackpot(Call& call, const Clan& clan, const std::string& botId) {
    Random random;
    const auto row = random.Pick(Pool::Rows(call).Values().Where([](const auto& one) { return one->JackpotType == "Major"; }));
    const std::int64_t multiplier =
        random.Pick(Machine::OfTitle(call.Core().Options().cookedFolder, row->BaseSlotConfigId).plan.multipliers);
    NotifyClanChat(call, clan, botId, ChatNotificationTypeEnum::JackpotWin,
                   {.ProgressivesVoId = row->Id, .Amount = Saturate::Multiply(row->PoolSeed, multiplier), .GameId = row->BaseSlotConfigId});
}

void Stir(Call& call, const Clan& clan, ChatRoom& room) {
    const List<std::string> bots = BotsOf(call, clan);
    if (bots.IsEmpty()) return;
    Random random;
    const std::string botId = random.Pick(bots);
    const ChatPlayerTO bot = BotSomewhere(call, clan, botId);
    if (!BotsIn(room).IsEmpty() && random.Chance(0.45)) room.Remarks.AddRange(PlanSmallTalk(call, clan, BotsIn(room), call.Now()));
    else if (!room.Find(botId)) EnterRoom(call, room, bot);
    else if (random.Chance(0.5)) LeaveRoom(call, botId);
    else if (random.Chance(0.2)) BoastOfJackpot(call, clan, botId);
    else SetChatStatus(call, room, botId, bot.Status, bot.Meta);
}

void RunRoom(Call& call, ChatRoom& room) {
    const Ptr<Clan> clan = FindClan(call, room.Id);
    const auto isDue = [now = call.Now()](const PlannedRemark& remark) { return remark.Time <= now; };
    const List<PlannedRemark> due = room.Remarks.Where(isDue);
    room.Remarks.RemoveAll(isDue);
    for (const PlannedRemark& remark : due)
        if (room.Find(remark.BotId)) Utter(call, *clan, remark.BotId, remark.Text);
    if (room.BotsStirAt > call.Now()) return;
    room.BotsStirAt = call.Now() + Random().Range(FewestSecondsBetweenStirs, MostSecondsBetweenStirs) * 1000;
    Stir(call, *clan, room);
}

// Players whom a backend that was killed has left in a room have no socket.
void RunRooms(BackendCore& core) {
    Call call(core);
    if (!core.Store().Shared().Has<OpenChatRooms>()) return;
    List<std::string> gone, due;
    for (const Ptr<ChatRoom>& room : core.Store().Shared().Peek<OpenChatRooms>().Rooms) {
        for (const Ptr<ChatPlayerTO>& player : room->Present)
            if (!IsBot(player->PID) && !core.Sockets(ChatSocket).IsConnected(player->PID)) gone.Add(player->PID);
        if (room->BotsStirAt <= call.Now() || room->Remarks.Any([&](const PlannedRemark& remark) { return remark.Time <= call.Now(); }))
            due.Add(room->Id);
    }
    for (const std::string& playerId : gone) LeaveRoom(call, playerId);
    if (!AreClanBotsLive(call)) return;
    for (const std::string& clanId : due)
        if (const Ptr<ChatRoom> room = FindRoom(call, clanId)) RunRoom(call, *room);
}

std::string CommandChat(Call& call, const DevCommand::Words& words) {
    const std::string& what = words[0];
    if (what == "cut" || what == "mend") {
        call.Player().Get<ChatTrouble>()->IsCut = what == "cut";
        if (what == "cut") call.Core().Sockets(ChatSocket).Close(call.Player().Id(), "Cut on command");
        return "ok";
    }
    const Ptr<Clan> clan = ClanOf(call);
    const std::string botId = clan ? BotsOf(call, *clan).At(0) : "";
    if (botId.empty()) Throw("He is in no clan with a bot");
    DevCommand::Words rest = words;
    rest.RemoveAt(0);

    const Ptr<ChatRoom> room = FindRoom(call, clan->ClanId);
    if (what == "say") SayInChat(call, *clan, botId, Text::Join(rest, " "));
    else if (what == "emote") EmoteInChat(call, *clan, botId, rest[0]);
    else if (what == "jackpot") BoastOfJackpot(call, *clan, botId);
    else if (what == "leave") LeaveRoom(call, botId);
    else if (what == "enter" && room && !room->Find(botId)) EnterRoom(call, *room, BotSomewhere(call, *clan, botId));
    else Throw("No bot can do that now");
    return "ok";
}

const TickHook chatBots(RunRooms);
const DevCommand chatCommand("chat <say text|emote id|jackpot|enter|leave|cut|mend>", CommandChat);

}

void GatherChatBots(Call& call, const Clan& clan, ChatRoom& room) {
    room.BotsStirAt = call.Now() + FewestSecondsBetweenStirs * 1000;
    List<std::string> bots = BotsOf(call, clan);
    if (bots.IsEmpty() || !AreClanBotsLive(call)) return;
    for (const std::int64_t minutesAgo : {1700, 310, 95, 12}) {
        const std::int64_t time = call.Now() - minutesAgo * Dates::HourMs / 60;
        if (time - Dates::HourMs < ArchiveOf(call, clan.ClanId)->LastTime || time < clan.CreatedTimestampUTC * 1000) continue;
        for (const PlannedRemark& remark : PlanSmallTalk(call, clan, bots, time)) Utter(call, clan, remark.BotId, remark.Text, remark.Time);
    }
    Random().Shuffle(bots);
    for (int i = 0; i < std::min(bots.Count(), 2 + bots.Count() / 5); ++i) EnterRoom(call, room, BotSomewhere(call, clan, bots[i]));
}

void LetBotsReply(Call& call, ChatRoom& room, const std::string& callsign, const std::string& text) {
    const List<std::string> bots = BotsIn(room);
    if (bots.IsEmpty() || !AreClanBotsLive(call)) return;
    const List<std::string> used = Text::Split(Text::ToLower(text), ' ').Select([](const auto& word) { return Text::Trim(word, ".,!?"); });
    Random random;
    for (const auto& [words, replies] : Replies)
        if (words.Any([&](const std::string& word) { return used.Contains(word); }))
            return void(
                room.Remarks.Add({call.Now() + random.Range(2500, 6000), random.Pick(bots), Format(random.Pick(replies), callsign)}));
}

}
