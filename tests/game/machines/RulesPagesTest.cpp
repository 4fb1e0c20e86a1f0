// Compares the rules page of every machine with what its spins do. A new machine needs no change here.
#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/slots/info/SlotRulesPage.h"
#include "tests/support/UITest.h"

#include <map>
#include <numeric>
#include <regex>
#include <set>

namespace Com::Velquor::Corvane {
namespace {

using Server::Machine, Server::SlotGame, Server::SlotSession, Server::Spin, Server::Window;

// For each number of scatters, how many free spins they have won. `together` counts the scatters in all windows, and `inOne` only those in
// the window that has the most.
struct ScatterAwards {
    std::map<int, std::set<int>> together, inOne;

    void Add(const Spin& spin, const std::set<int>& awarded) {
        const List<int> scatters = spin.windows.Select([&](const Window& window) {
            return window.face.Cells().Count([&](Rules::Cell cell) { return spin.evaluator.Symbol(window.face[cell]).isScatter; });
        });
        together[std::accumulate(scatters.begin(), scatters.end(), 0)].insert(awarded.begin(), awarded.end());
        inOne[std::ranges::max(scatters)].insert(awarded.begin(), awarded.end());
    }
};

// Plays each outcome of a machine several times, each time as a new player, and at the highest side bet, as some outcomes need it. After
// free spins are won, plays each outcome that they can have.
class Visits {
public:
    explicit Visits(const Machine& machine) : machine(machine) {
        for (const Server::Outcome& outcome : machine.plan.outcomes)
            for (int visit = 0; visit < VisitsForEach && outcome.weight > 0 && outcome.in.empty(); ++visit) Play(outcome.name);
    }

    int Lines() const { return machine.plan.modes.First().pays.lines.Count(); }
    // The number of ways to win. For each reel, this counts the rows in which a paid spin has had a winning symbol, and multiplies these
    // counts.
    int Ways() const {
        return std::accumulate(winningRows.begin(), winningRows.end(), 1,
                               [](int ways, const auto& reel) { return ways * int(reel.second.size()); });
    }

    ScatterAwards won, added;
    bool scattersTurnWheel = false;

private:
    static constexpr int VisitsForEach = 10, MostChoices = 8;

    // What the backend keeps of a player between two spins. It is copied, so that several free spins can be tried after the same paid spin.
    struct Place {
        SlotSession session;
        Server::BetStates states;
    };

    void Play(const std::string& outcome) {
        Place place{{.seed = ++seed, .asked = {outcome}}};
        SlotGame game(machine, place.session, place.states);
        const Spin spin = game.Play(game.NextMode(), bet);
        for (const auto& pay : spin.record.SlotPayResultInfos)
            for (const Rules::Cell cell : Rules::CellText::Read(pay->WaysPositions)) winningRows[cell.col].insert(cell.row);
        scattersTurnWheel |= spin.step.scatters.value_or(0) > 0 && !spin.step.wheel.empty();

        const bool isInFreeGame = place.session.round && place.session.round->mode == "Free" && !place.session.round->IsRespinning();
        won.Add(spin, isInFreeGame ? LengthsToChoose(place) : std::set{spin.step.free});
        for (const Server::Outcome& next : machine.plan.outcomes)
            if (isInFreeGame && next.in == "Free" && next.weight > 0) PlayFree(place, next.name);
    }

    void PlayFree(Place place, const std::string& outcome) {
        place.session.asked = {outcome};
        SlotGame game(machine, place.session, place.states);
        const Spin spin = game.Play(game.NextMode(), bet);
        added.Add(spin, {spin.step.extraFree});
    }

    // Returns how many free spins the player can have won. There are several numbers if the free game begins with a choice.
    std::set<int> LengthsToChoose(const Place& place) const {
        std::set<int> lengths;
        for (int choice = 0; choice < MostChoices; ++choice) {
            Place tried = place;
            SlotGame game(machine, tried.session, tried.states);
            try {
                const auto record = game.Play(game.NextMode(), {bet.multiplier, bet.sideBet, std::to_string(choice)}).record;
                lengths.insert(int(record.CurrentSpin) + record.NumberOfFreeSpins - record.NumberOfExtraFreeSpins);
            } catch (const std::exception&) {
                break;
            }
        }
        return lengths.empty() ? std::set{place.session.round->spinsLeft} : lengths;
    }

    const Machine& machine;
    const SlotGame::Bet bet{machine.plan.multipliers.First(), machine.plan.minBets.Count() - 1};
    std::map<int, std::set<int>> winningRows; // by reel
    int seed = 0;
};

// The numbers in each part of the text that matches the pattern: a list for each match, with a list for each of the pattern's groups.
List<List<List<int>>> NumbersIn(const std::string& text, const std::string& pattern) {
    const std::regex claim(pattern), number(R"(\d+)");
    List<List<List<int>>> matches;
    for (std::sregex_iterator match(text.begin(), text.end(), claim), end; match != end; ++match) {
        List<List<int>>& groups = matches.Add();
        for (std::size_t group = 1; group < match->size(); ++group) {
            const std::string part = (*match)[group];
            List<int>& numbers = groups.Add();
            for (std::sregex_iterator at(part.begin(), part.end(), number); at != end; ++at) numbers.Add(Parse::Int(at->str()).value());
        }
    }
    return matches;
}

// Checks rules like "any of the 20 lines", "243 to 2,304 ways to win" and "243 ways, and up to 7,776 in free spins".
void ExpectLinesOrWays(const std::string& rule, const Visits& visits) {
    List<int> claimed;
    for (const auto& groups : NumbersIn(Text::Replace(rule, ",", ""), R"((\d+(?: to \d+)?) (?:lines|ways)|up to (\d+))"))
        for (const List<int>& numbers : groups) claimed.AddRange(numbers);
    if (claimed.IsEmpty()) return;
    const auto [least, most] = std::ranges::minmax(claimed);
    EXPECT_THAT(visits.Lines() > 0 ? visits.Lines() : visits.Ways(), testing::AllOf(testing::Ge(least), testing::Le(most))) << rule;
}

// Checks rules like "3 of them anywhere win 8 free spins, 4 win 12", "3, 4 or 5 dragons win 8, 10 or 12 free spins" and "3 more add 5".
void ExpectAwards(const std::string& rule, const std::string& verb, const ScatterAwards& awards) {
    static const std::string Numbers = R"((\d+(?:, \d+(?!\d| win))*(?: or \d+)?))";
    for (const auto& claim : NumbersIn(rule, Numbers + "(?: [a-z]+)* " + verb + " " + Numbers)) {
        ASSERT_EQ(claim[0].Count(), claim[1].Count()) << rule;
        for (int i = 0; i < claim[0].Count(); ++i) {
            std::map<int, std::set<int>> found = Text::Contains(rule, " one ") ? awards.inOne : awards.together;
            EXPECT_THAT(found[claim[0][i]], testing::ElementsAre(claim[1][i])) << claim[0][i] << " scatters: " << rule;
        }
    }
}

// Checks rules like "it wins 4 to 16 free spins, as you choose".
void ExpectSpan(const std::string& rule, const ScatterAwards& awards) {
    std::set<int> all;
    for (const auto& [scatters, spins] : awards.together) all.insert(spins.begin(), spins.end());
    all.erase(0);
    for (const auto& claim : NumbersIn(rule, R"((?:wins|brings) (\d+ to \d+) (?:free )?spins)"))
        EXPECT_THAT(claim[0], testing::ElementsAre(*all.begin(), *all.rbegin())) << rule;
}

using RulesPagesTest = UITest;

TEST_F(RulesPagesTest, SayWhatTheMachinesDo) {
    const Ref<SceneObject> screen = Instantiate(R"({"base": "screen", "children": {"info": {"base": "infoScreen", "active": true}}})");
    const Ref<SlotRulesPage> page = screen->GetInChildren<SlotRulesPage>(Search::IncludeInactive);
    for (const std::string& title : Machine::Titles(CookedContent::Folder())) {
        SCOPED_TRACE(title);
        page->PopulatePage(*GameEngine::GetVO<SlotsConfigVO>(title));
        std::map<std::string, std::string> cards;
        for (const Ref<SceneObject> card : page->OwnerSceneObject().Find("grid")->Children())
            cards[card->Find("title")->Get<Label>()->Text()] = card->Find("text")->Get<Label>()->Text();

        const Visits visits(Machine::OfTitle(CookedContent::Folder(), title));
        const std::string winTitle = title + "SlotsWinTitle";
        const bool isTempered = GameEngine::LocalizationManager()->HasString(winTitle);
        ExpectLinesOrWays(cards.at(isTempered ? GameEngine::GetLocalizedString(winTitle) : "WINS"), visits);
        const std::string scatter = title + "SlotsScatterTitle";
        if (!GameEngine::LocalizationManager()->HasString(scatter)) continue;
        const std::string rule =
            std::regex_replace(cards.at(GameEngine::GetLocalizedString(scatter)), std::regex(R"(reels? [\d, and]+)"), "reels ");
        ExpectAwards(rule, "win", visits.won);
        ExpectSpan(rule, visits.won);
        if (visits.added.together.size() > 1) ExpectAwards(rule, "add", visits.added);
        if (visits.scattersTurnWheel) {
            EXPECT_THAT(rule, testing::HasSubstr("wheel"));
        }
    }
}

// If the symbols that win a jackpot also pay by themselves, the rules page says that he gets both. They do on EmberTriple, but not on
// MintPress.
TEST_F(RulesPagesTest, TellWhereAJackpotsSymbolsPayBesides) {
    EXPECT_THAT(GameEngine::GetLocalizedString("EmberTripleSlotsPrizeRule"), testing::HasSubstr("on top of what its symbols pay"));
    EXPECT_FALSE(GameEngine::LocalizationManager()->HasString("MintPressSlotsPrizeRule"));
}

// Some machines have pages that explain the aims of their features or their jackpots. A line that is too long for its card is made smaller
// there, so a very long one couldn't be read on a phone.
TEST_F(RulesPagesTest, AimsCanBeReadOnAPhone) {
    const std::map<std::string, float> leastSizes{{"title", 50.f}, {"line", 33.f}};
    for (const std::string& title : Machine::Titles(CookedContent::Folder()))
        for (const char* ending : {"Aims", "Jackpots"}) {
            if (!Template::Find(title + ending)) continue;
            SCOPED_TRACE(title + ending);
            const Ref<SceneObject> screen =
                Instantiate(Format(R"({{"base": "screen", "children": {{"page": {{"base": "{0}{1}", "stretch": 0}}}}}})", title, ending));
            Step();
            for (const Ref<Label>& label : screen->GetAllInChildren<Label>()) {
                const auto least = leastSizes.find(label->OwnerSceneObject().Name());
                if (least == leastSizes.end() || label->Text().empty()) continue;
                EXPECT_GE(label->FontSize(), least->second) << label->Text();
            }
            screen->Destroy();
        }
}

}
}
