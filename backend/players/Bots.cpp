#include "backend/players/Bots.h"
#include "backend/players/Account.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include <cmath>
#include <numeric>

namespace Com::Velquor::Server {
namespace {

constexpr const char* GivenNames[] = {
    "Ada",   "Alma",  "Amir",  "Anya",  "Arlo", "Bea",   "Benny", "Bruno", "Carla", "Cleo",  "Cora",  "Dale",  "Dara",  "Diego", "Dot",
    "Eddie", "Elsa",  "Emeka", "Enzo",  "Faye", "Felix", "Flo",   "Gina",  "Greta", "Gus",   "Hana",  "Hank",  "Hugo",  "Ida",   "Imani",
    "Ines",  "Ivan",  "Jade",  "Jonas", "Juno", "Kai",   "Kenji", "Kira",  "Lars",  "Leo",   "Lola",  "Lupe",  "Mabel", "Marco", "Mei",
    "Milo",  "Nadia", "Ned",   "Nina",  "Noor", "Olga",  "Omar",  "Otis",  "Pablo", "Pearl", "Priya", "Quinn", "Ravi",  "Rex",   "Rosa",
    "Ruby",  "Sal",   "Sven",  "Tara",  "Theo", "Tilly", "Uma",   "Vera",  "Vince", "Wanda", "Wes",   "Yara",  "Yuki",  "Zeke",  "Zoe"};
// {0} is the given name, {1} an initial and {2} a number.
constexpr const char* CallSignStyles[] = {"{0} {1}.", "Lucky {0}", "{0}{2}", "{0}Spins", "{0}", "Ace {0}", "{0}_{1}{2}", "Wild{0}"};
static_assert(std::size(GivenNames) * std::size(CallSignStyles) == Bots::Count);
static_assert(std::gcd(std::size(GivenNames), std::size(CallSignStyles)) == 1, "else two bots share a name and a style");

constexpr int KeenestLevel = 120, KeenestVipLevel = 5;

void Dress(Call& call, const Bot& bot) {
    constexpr std::int64_t SpinsPerLevel = 310, CoinsPerLevel = 450'000;
    Corvane::PlayerStatsTO& stats = *call.Player().Get<Corvane::PlayerStatsTO>();
    stats.CallSign = bot.callSign;
    stats.ProfileImage = bot.avatar;
    stats.IsProfileSet = 1;
    stats.Level = bot.level;
    stats.RegularCurrency += std::int64_t(bot.zeal * double(bot.level * CoinsPerLevel));
    stats.TotalSpinCount = std::int64_t((1 + bot.zeal) * double(bot.level * SpinsPerLevel));
    if (const auto tier = call.Config().Rows<Corvane::VIPTierVO>("VIPTiers").Get(ToText(bot.vipLevel)))
        call.Player().Get<VipPoints>()->Points = tier->PointRequired;
}

}

Bots::Bots(const Call& call) : avatars(Text::Split(call.Config().Setting("CompetitiveProfileAvatars"), '&')) {}

Bot Bots::Numbered(int number) const {
    if (number < 0 || number >= Count) Throw(Format("There is no bot {0}", number));
    Random traits(number);
    const std::string initial(1, char('A' + traits.Index(26)));
    const int favouriteNumber = traits.Range(7, 99);
    const double zeal = std::pow(traits.Range(0.2f, 1.0f), 2);
    return {.id = Format("{0}{1}", PlayerStore::BotPrefix, number),
            .callSign = Format(CallSignStyles[number % std::size(CallSignStyles)], GivenNames[number % std::size(GivenNames)], initial,
                               favouriteNumber),
            .avatar = traits.Pick(avatars),
            .level = 1 + int(zeal * traits.Range(0.5f, 1.0f) * KeenestLevel),
            .vipLevel = int(zeal * traits.Value() * (KeenestVipLevel + 1)),
            .zeal = zeal};
}

std::optional<Bot> Bots::Find(std::string_view id) const {
    if (!id.starts_with(PlayerStore::BotPrefix)) return std::nullopt;
    const int number = Parse::Int(id.substr(PlayerStore::BotPrefix.size())).value_or(-1);
    if (number < 0 || number >= Count) return std::nullopt;
    return Numbered(number);
}

List<Bot> Bots::Draw(int count, std::string_view occasion) const {
    List<int> numbers;
    for (int number = 0; number < Count; ++number) numbers.Add(number);
    Random(Digest::Crc32(occasion)).Shuffle(numbers);
    numbers.Resize(std::clamp(count, 0, Count));
    return numbers.Select([this](int number) { return Numbered(number); });
}

std::optional<Call> CallOf(BackendCore& core, const std::string& id) {
    if (PlayerStore::IsPlayerId(id)) {
        Player* player = core.Store().Find(id);
        return player ? std::optional(Call(core, player)) : std::nullopt;
    }
    const std::optional<Bot> bot = Bots(Call(core)).Find(id);
    if (!bot) return std::nullopt;

    Call call(core, core.Store().Find(bot->id));
    // The bot's documents are missing if the method that first needed them has failed, as its changes were undone.
    if (!call.HasPlayer() || !call.Player().Has<Corvane::PlayerStatsTO>()) {
        call.CreatePlayer(bot->id, 0);
        Dress(call, *bot);
    }
    return call;
}

}
