#include "backend/Dates.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/slots/Machine.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "game/casino/jackpots/Pool.backend.h"
#include "game/features/clanchat/ClanTalkVO.h"
#include "game/features/clanchat/server/ChatRooms.backend.h"
#include "game/features/clans/server/ClanRules.backend.h"

// What the bots do and say in the chat room of a clan that has players, and the developer's commands for that.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr int FewestSecondsBetweenStirs = 25, MostSecondsBetweenStirs = 80;

// The characters who speak in the rows of "ClanTalks". Each bot always has the same one.
constexpr const char* Characters[] = {"Dreamer", "Grump", "Counter", "Granny", "Nurse", "Charmer", "Rookie", "Captain"};
constexpr int MostRemarks = 3;

// For each of the `Characters`, the id of a bot that plays it and can speak now.
using Cast = Dictionary<std::string, std::string>;

// Replaces {0} by the player's name. If the name ends with a full stop, as "Mei A." does, no second one follows.
std::string Address(const std::string& text, const std::string& callsign) {
    const std::string sentences = callsign.ends_with('.') ? Text::Replace(text, "{0}.", "{0}") : text;
    return Text::Replace(sentences, "{0}", callsign);
}

// If a player's message contains one of the words, a bot answers with one of the replies. The first row that matches counts. {0} is the
// player's name.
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

void Utter(Call& call, const Clan& clan, const std::string& botId, const std::string& text, std::int64_t time) {
    if (text.starts_with(':')) EmoteInChat(call, clan, botId, text.substr(1), time);
    else SayInChat(call, clan, botId, text, time);
}

Cast CastOf(List<std::string> bots) {
    Cast cast;
    Random().Shuffle(bots);
    for (const std::string& id : bots) cast.Set(Characters[Digest::Crc32(id) % std::size(Characters)], id);
    return cast;
}

// A line such as "Granny: Hello!" as a remark of the bot with that character. `BotId` is empty if there is no such bot.
PlannedRemark RemarkOf(const Cast& cast, const std::string& line) {
    const std::size_t colon = line.find(": ");
    return {0, cast.Get(line.substr(0, colon)), line.substr(colon + 2)};
}

// Picks a talk for this occasion: one that the clan's bots have never had, or else the one that they had longest ago.
Ptr<ClanTalkVO> PickTalk(Call& call, const Clan& clan, const std::string& occasion, const std::function<bool(const ClanTalkVO&)>& suits) {
    List<Ptr<ClanTalkVO>> talks = call.Config().Rows<ClanTalkVO>("ClanTalks").Values().Where([&](const auto& talk) {
        return talk->Occasion == occasion && suits(*talk);
    });
    if (talks.IsEmpty()) return nullptr;
    Random().Shuffle(talks);
    List<std::string>& former = ArchiveOf(call, clan.ClanId)->Talks;
    const Ptr<ClanTalkVO> talk = *std::ranges::min_element(talks, {}, [&](const auto& one) { return former.IndexOf(one->Id); });
    former.Remove(talk->Id);
    former.Add(talk->Id);
    return talk;
}

// Plans a conversation of the clan's bots. Each line belongs to one of the `Characters`, so it needs a bot in the room that plays this
// character. If no conversation can be held in full, plans one that breaks off where a bot is missing.
List<PlannedRemark> PlanSmallTalk(Call& call, const Clan& clan, const List<std::string>& bots, std::int64_t time) {
    const Cast cast = CastOf(bots);
    const auto canSay = [&](const std::string& line) { return !RemarkOf(cast, line).BotId.empty(); };
    Ptr<ClanTalkVO> talk = PickTalk(call, clan, "", [&](const ClanTalkVO& one) { return one.Lines.All(canSay); });
    if (!talk) talk = PickTalk(call, clan, "", [&](const ClanTalkVO& one) { return canSay(one.Lines.First()); });
    List<PlannedRemark> remarks;
    Random random;
    for (const std::string& line : talk ? talk->Lines : List<std::string>()) {
        PlannedRemark remark = RemarkOf(cast, line);
        if (remark.BotId.empty()) break;
        remark.Time = time;
        remarks.Add(remark);
        time += random.Range(4000, 9000);
    }
    return remarks;
}

// Lets a bot tell its clan's chat that it has won a jackpot. The bot's profile counts the win, but the real jackpot isn't paid.
void BoastOfJackpot(Call& call, const Clan& clan, const std::string& botId) {
    Random random;
    const auto row = random.Pick(Pool::Rows(call).Values().Where([](const auto& one) { return one->JackpotType == "Major"; }));
    const std::int64_t multiplier =
        random.Pick(Machine::OfTitle(call.Core().Options().cookedFolder, row->BaseSlotConfigId).plan.multipliers);
    const std::int64_t coins = Saturate::Multiply(row->PoolSeed, multiplier);
    if (std::optional<Call> asBot = CallOf(call.Core(), botId)) Account(*asBot).CountJackpot(coins);
    NotifyClanChat(call, clan, botId, ChatNotificationTypeEnum::JackpotWin,
                   {.ProgressivesVoId = row->Id, .Amount = coins, .GameId = row->BaseSlotConfigId});
}

void Stir(Call& call, const Clan& clan, ChatRoom& room) {
    const List<std::string> bots = BotsOf(call, clan);
    if (bots.IsEmpty()) return;
    Random random;
    const std::string botId = random.Pick(bots);
    const ChatPlayerTO bot = BotSomewhere(call, clan, botId);
    if (!BotsIn(room).IsEmpty() && random.Chance(0.2)) room.Remarks.AddRange(PlanSmallTalk(call, clan, BotsIn(room), call.Now()));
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
        if (room.Find(remark.BotId)) Utter(call, *clan, remark.BotId, remark.Text, remark.Time);
    if (room.BotsStirAt > call.Now()) return;
    room.BotsStirAt = call.Now() + Random().Range(FewestSecondsBetweenStirs, MostSecondsBetweenStirs) * 1000;
    Stir(call, *clan, room);
}

// Lets the bots in each room do what is due: say something, enter or leave. Before that, removes players who have no socket any more, as
// after a crash of the backend.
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
    // The order depends only on the hour, so that a player who reconnects finds the same bots.
    Random(std::uint64_t(call.Now() / Dates::HourMs)).Shuffle(bots);
    for (int i = 0; i < std::min(bots.Count(), 2 + bots.Count() / 5); ++i) EnterRoom(call, room, BotSomewhere(call, clan, bots[i]));
}

void LetBotEnter(Call& call, const std::string& clanId, const std::string& botId) {
    const Ptr<ChatRoom> room = FindRoom(call, clanId);
    const Ptr<Clan> clan = room && !room->Find(botId) ? FindClan(call, clanId) : nullptr;
    if (clan && BotsOf(call, *clan).Contains(botId)) EnterRoom(call, *room, BotSomewhere(call, *clan, botId));
}

void LetBotsReply(Call& call, ChatRoom& room, const std::string& callsign, const std::string& text) {
    const List<std::string> bots = BotsIn(room);
    if (bots.IsEmpty() || !AreClanBotsLive(call)) return;
    const List<std::string> used = Text::Split(Text::ToLower(text), ' ').Select([](const auto& word) { return Text::Trim(word, ".,!?"); });
    Random random;
    for (const auto& [words, replies] : Replies)
        if (words.Any([&](const std::string& word) { return used.Contains(word); }))
            return void(
                room.Remarks.Add({call.Now() + random.Range(2500, 6000), random.Pick(bots), Address(random.Pick(replies), callsign)}));
}

void LetBotsRemark(Call& call, const std::string& clanId, const std::string& occasion, const std::string& memberId,
                   const std::string& callsign) {
    const Ptr<ChatRoom> room = FindRoom(call, clanId);
    const Ptr<Clan> clan = room && AreClanBotsLive(call) ? FindClan(call, clanId) : nullptr;
    if (!clan || room->Remarks.Count() > 2 * MostRemarks) return;
    const Cast cast = CastOf(BotsIn(*room).Where([&](const std::string& id) { return id != memberId; }));
    const Ptr<ClanTalkVO> talk = PickTalk(call, *clan, occasion, [](const ClanTalkVO&) { return true; });
    if (!talk) return;
    List<PlannedRemark> remarks = talk->Lines.Select([&](const std::string& line) { return RemarkOf(cast, line); });
    remarks.RemoveAll([](const PlannedRemark& remark) { return remark.BotId.empty(); });
    Random random;
    random.Shuffle(remarks);
    remarks.Resize(std::min(remarks.Count(), random.Range(1, MostRemarks)));
    // The new remarks come after those that are already planned.
    std::int64_t time = call.Now();
    for (const PlannedRemark& earlier : room->Remarks) time = std::max(time, earlier.Time);
    for (PlannedRemark& remark : remarks) {
        remark.Time = time += random.Range(2500, 6000);
        remark.Text = Address(remark.Text, callsign);
        room->Remarks.Add(remark);
    }
}

}
