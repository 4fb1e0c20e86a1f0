#include "backend/Dates.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Bots.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/Random.h"
#include "game/features/clans/server/ClanRules.backend.h"

// The clans that consist of bots, what bots do in any clan, and the developer's commands for that.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// The names of the clans that consist of bots. For tests, the first clan is full, and the second one has as many requests as a clan can
// have. Of the others, every second one accepts everybody.
constexpr const char* BotClanNames[] = {
    "Royal Ravens",     "Velvet Rope",     "Night Owls",    "Lucky Llamas",    "Golden Geese",   "Jackpot Jackals", "Reel Friends",
    "Wild Cards",       "Coin Collectors", "Spin Sisters",  "Seven Seas",      "Cherry Pickers", "Diamond Dogs",    "Clover Club",
    "Midnight Magpies", "Bonus Hunters",   "Fortune Foxes", "Tea and Tumbles", "Neon Knights",   "Copper Kettles",  "The Early Birds",
    "Silver Linings",   "Dragon Den",      "Penny Pirates", "Scatter Brains",  "Desert Roses",   "Maple Mavericks", "Harbor Lights",
    "Thunder Buffalo",  "Cozy Corner",     "Moon Howlers",  "Sunday Spinners", "Emerald Order",  "Lazy Lions",      "Polar Stars",
    "Ruby Rebels",      "Happy Hoarders",  "Canyon Crew",   "Tiger Lilies",    "Feather Light",  "Grand Slammers",  "Honey Badgers",
    "Crown Jewels",     "Salty Sailors",   "Comet Chasers", "Jolly Jesters",   "Quiet Storm",    "Last Spin Home"};
// Bots with a lower number are members of the clans in `BotClanNames` from the start. The others join clans later.
constexpr int FirstFreeBot = 500;
constexpr int FewestSecondsBetweenDeeds = 120, MostSecondsBetweenDeeds = 360;
constexpr std::int64_t BotPurchaseCoins = 1'000'000, BotPurchasePoints = 50;
// The bots of a clan don't share purchases more often than this, or a member would earn too much by just being there.
constexpr std::int64_t PauseBetweenShares = 12 * Dates::HourMs;

// The time at which the bots of each clan will do something next.
struct ClanAgenda {
    Dictionary<std::string, std::int64_t> Times;
    bool IsStill = false;

    FIELDS(ClanAgenda, void, Times, IsStill)
};

Ptr<ClanAgenda> AgendaOf(Call& call) { return call.Core().Store().Shared().Get<ClanAgenda>(); }

std::string DrawLogo(Call& call, Random& random) {
    const auto part = [&](ClanLogoPartEnum kind) {
        const auto isOfKind = [kind](const Ptr<ClanLogoVO>& row) { return row->LogoPartEnum() == kind; };
        return random.Pick(call.Config().Rows<ClanLogoVO>("ClanLogo").Values().Where(isOfKind))->Id;
    };
    List<std::string> colors = Text::Split(call.Config().Setting("ClansLogoColors"), '&');
    random.Shuffle(colors);
    const auto color = [&](int index) { return colors[index % colors.Count()]; };
    using enum ClanLogoPartEnum;
    return Text::Join(List{part(Banner), color(0), part(Symbol), color(1), color(2), part(Pattern), color(3)}, "&");
}

std::string BotAdminOf(const Clan& clan) { return clan.Admins.Find(IsBot); }

std::string AnyBotOf(const Clan& clan) {
    const auto bots = clan.Members.Where([](const auto& member) { return IsBot(member->PlayerId); });
    return bots.IsEmpty() ? "" : Random().Pick(bots)->PlayerId;
}

// What bots can do in a clan. These functions return false if it isn't possible.

// Lets a bot ask to join, or join at once if the clan accepts everybody. Bots leave a third of the places and half of the requests to
// players.
bool LetBotApply(Call& call, Clan& clan) {
    if (clan.MembersCount() >= call.Config().WholeSetting("ClanMaxSize") * 2 / 3) return false;
    if (clan.PendingMembers.Count() >= MostPendingMembers / 2) return false;
    const Bots bots(call);
    const int count = Bots::Count - FirstFreeBot, first = Random().Index(count);
    for (int i = 0; i < count; ++i) {
        const std::string id = bots.Numbered(FirstFreeBot + (first + i) % count).id;
        if (!MembershipOf(call, id)->ClanId.empty() || HasApplied(clan, id)) continue;
        clan.AutoAccept ? Admit(call, clan, id) : Apply(call, clan, id);
        return true;
    }
    return false;
}

bool LetBotAnswer(Call& call, Clan& clan, bool accepts) {
    if (clan.PendingMembers.IsEmpty() || BotAdminOf(clan).empty()) return false;
    const std::string applicant = clan.PendingMembers.First()->PlayerId;
    (accepts && !IsFull(call, clan) ? Admit : Reject)(call, clan, applicant, BotAdminOf(clan));
    return true;
}

bool LetBotShare(Call& call, Clan& clan) {
    const std::string bot = AnyBotOf(clan);
    if (bot.empty()) return false;
    clan.LastBotPurchaseTime = call.Now();
    SharePurchase(call, clan, bot, BotPurchaseCoins, BotPurchasePoints);
    return true;
}

bool LetBotBreakBank(Call& call, Clan& clan) {
    const std::string bot = AnyBotOf(clan);
    if (bot.empty()) return false;
    AddClanXp(call, clan, bot, BotPurchasePoints);
    BreakBank(call, clan, bot);
    return true;
}

// Lets the clan's bots do something. They always answer requests to join, but do everything else only while a player of the clan is
// connected. Returns false if there is nothing more to do for them.
bool ActIn(Call& call, Clan& clan) {
    const bool isRunByBots = clan.Admins.All(IsBot);
    if (isRunByBots && LetBotAnswer(call, clan, true) && !clan.PendingMembers.IsEmpty()) {
        WakeBots(call, clan, 3);
        return true;
    }
    if (!clan.PlayerIds().Any([&](const std::string& id) { return call.Core().Sockets().IsConnected(id); })) return false;

    Random random;
    // Whether the bots may break the clan's piggy bank. The first may do so when the bank is full. Others may follow only until the chest
    // that all breakers will get is full. Without that limit, they would bring the clan ever more points.
    const bool isTempting = clan.IsPiggyBankBroken
                                ? clan.PiggyBankExtraAmount < BankRowOf(call, clan.PiggyBankBrokenAtLevel).TotalExtraAmountMax
                                : clan.PiggyBankAmount == BankRowOf(call, clan.Level).Capacity;
    if (AnyBotOf(clan).empty() || (!isRunByBots && random.Chance(0.5))) LetBotApply(call, clan);
    else if (isTempting && random.Chance(0.15)) LetBotBreakBank(call, clan);
    else if (call.Now() >= clan.LastBotPurchaseTime + PauseBetweenShares && random.Chance(0.25)) LetBotShare(call, clan);
    return true;
}

void RunAgenda(BackendCore& core) {
    Call call(core);
    const ClanAgenda& known = core.Store().Shared().Peek<ClanAgenda>();
    if (known.IsStill) return;
    for (const std::string& clanId : known.Times.Keys()) {
        if (known.Times.Get(clanId) > call.Now()) continue;
        AgendaOf(call)->Times.Remove(clanId);
        if (const Ptr<Clan> clan = FindClan(call, clanId); clan && ActIn(call, *clan))
            WakeBots(call, *clan, Random().Range(FewestSecondsBetweenDeeds, MostSecondsBetweenDeeds));
    }
}

// The developer's commands

// Makes the player a member of the clan, without a request.
void PutIntoClan(Call& call, bool isOwn, const std::string& name) {
    const std::string& playerId = call.Player().Id();
    if (const Ptr<Clan> former = ClanOf(call)) Dismiss(call, *former, playerId);
    Random random(1);
    const Ptr<Clan> clan =
        isOwn ? FoundClan(call, name.empty() ? "Home Team" : name, DrawLogo(call, random), call.Now())
              : AllClans(call).Find([&](const Ptr<Clan>& one) { return one->ClanName == (name.empty() ? "Night Owls" : name); });
    if (!clan) Throw("There is no such clan");
    Admit(call, *clan, playerId);
}

bool CommandMember(Call& call, Clan& clan, const DevCommand::Words& words) {
    const std::string &what = words[0], &playerId = call.Player().Id();
    const auto number = [&] { return Parse::Long(words[1]).value(); };
    if (what == "apply") return LetBotApply(call, clan);
    if (what == "share") return LetBotShare(call, clan);
    if (what == "break") return LetBotBreakBank(call, clan);
    if (what == "kick" || what == "promote" || what == "demote") {
        if (BotAdminOf(clan).empty()) return false;
        if (what == "kick") Dismiss(call, clan, playerId, BotAdminOf(clan));
        else SetAdmin(call, clan, playerId, what == "promote", BotAdminOf(clan));
        return true;
    }
    if (what == "xp") AddClanXp(call, clan, playerId, number());
    else if (what == "full") FillBank(call, clan, Saturate::Largest);
    else if (what == "cycle") clan.LevelResetTime = call.Now() + number() * 1000;
    else if (what == "frenzy") clan.PiggyBankResetsAt = call.Now() + number() * 1000;
    else Throw("A clan can't " + what);
    AnnounceClanChange(call, clan, {.senderId = playerId});
    return true;
}

std::string CommandClan(Call& call, const DevCommand::Words& words) {
    const std::string& what = words[0];
    if (what == "still" || what == "live") {
        AgendaOf(call)->IsStill = what == "still";
    } else if (what == "join" || what == "found") {
        DevCommand::Words name = words;
        name.RemoveAt(0);
        PutIntoClan(call, what == "found", Text::Join(name, " "));
    } else if (what == "accept" || what == "reject") {
        const Ptr<Clan> asked = FindClan(call, MembershipOf(call, call.Player().Id())->PendingClans.At(0));
        if (!asked || !LetBotAnswer(call, *asked, what == "accept")) Throw("No bot has a request of his to answer");
    } else if (const Ptr<Clan> clan = ClanOf(call); !clan || !CommandMember(call, *clan, words)) {
        Throw(clan ? "No bot can do that now" : "He is in no clan");
    }
    return "ok";
}

const TickHook clanBots(RunAgenda);
const DevCommand
    clanCommand("clan <join [name]|found [name]|accept|reject|apply|share|break|kick|promote|demote|xp n|full|cycle s|frenzy s|still|live>",
                CommandClan);

}

bool AreClanBotsLive(Call& call) { return !call.Core().Store().Shared().Peek<ClanAgenda>().IsStill; }

void WakeBots(Call& call, const Clan& clan, int seconds) {
    const Ptr<ClanAgenda> agenda = AgendaOf(call);
    const std::int64_t time = call.Now() + seconds * 1000;
    if (!agenda->Times.Contains(clan.ClanId) || time < agenda->Times.Get(clan.ClanId)) agenda->Times.Set(clan.ClanId, time);
}

// Founds the clans that consist of bots. They begin with a rank, points and a filled piggy bank, as if they had existed for some time.
void FoundBotClans(Call& call) {
    const Bots bots(call);
    const std::int64_t cycleDays = call.Config().WholeSetting("ClanXPResetDurationInDays");
    int nextBot = 0;
    for (int number = 0; const char* name : BotClanNames) {
        Random random(number);
        const std::int64_t ageInHours = cycleDays * random.Range(28, 46);
        const Ptr<Clan> clan = FoundClan(call, name, DrawLogo(call, random), call.Now() - ageInHours * Dates::HourMs);
        clan->CreatedTimestampUTC -= random.Range(0, 700) * Dates::DayMs / 1000;
        clan->AutoAccept = number > 1 && number % 2 == 0;

        const int size = number == 0   ? std::min(int(call.Config().WholeSetting("ClanMaxSize")), 50)
                         : number == 2 ? 12
                                       : 2 + number * 7 % 15;
        while (clan->MembersCount() < size) clan->Members.Add(MemberInfoOf(call, bots.Numbered(nextBot++).id))->LastSeenTimestamp = 0;
        for (int i = 0; i <= size / 8; ++i) clan->Admins.Add(clan->Members[i]->PlayerId);
        while (number == 1 && clan->PendingMembers.Count() < MostPendingMembers) Apply(call, *clan, bots.Numbered(nextBot++).id);
        SettleClan(call, *clan, true);
        ++number;
    }
}

}
