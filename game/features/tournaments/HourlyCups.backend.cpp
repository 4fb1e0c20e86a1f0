#include "game/features/tournaments/Tournaments.backend.h"

// The regular tournaments: one every hour. The different kinds take turns.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

struct CupKind {
    const char* title;
    TournamentTypeEnum type;
    std::int64_t topScore;
    const char* game = nullptr;
    std::int64_t prizeStep = 25'000;
};

constexpr CupKind CupKinds[] = {{"Coin Rush", TournamentTypeEnum::Single, 625'000},
                                {"Big Hit", TournamentTypeEnum::LargestWinInRegularSpin, 100'000},
                                {"Pepper Party", TournamentTypeEnum::GameSpecific, 400'000, "ScorchPepperSlots"},
                                {"Grand Prix", TournamentTypeEnum::Single, 750'000},
                                {"Bonus Hunt", TournamentTypeEnum::LargestWinInHBSession, 225'000},
                                {"Safari Sprint", TournamentTypeEnum::GameSpecific, 400'000, "SavannaHuntSlots"},
                                // Blackjack pays back nearly all bets. With a larger prize, a good player could profit from every such
                                // tournament.
                                {"Blackjack Hour", TournamentTypeEnum::BlackJack, 2'000'000, nullptr, 8'000}};

std::int64_t DescribeCup(Call&, const Occurrence& run, TournamentTO& cup) {
    const CupKind kind = run.Pick(CupKinds);
    cup.Title = kind.title;
    cup.TournamentType = NameOf(kind.type);
    if (kind.game) cup.CasinoGameList = {cup.CasinoGame = kind.game};
    // All prizes must be well above 20,000, as the tournament's window shows them growing by that amount.
    cup.Prizes = {6 * kind.prizeStep, 5 * kind.prizeStep, 4 * kind.prizeStep};
    cup.DefaultPrize = 3 * kind.prizeStep;
    cup.NumberOfWinners = 5;
    cup.LeagueType = NameOf(TournamentLeagueTypeEnum::Tier);
    for (const TournamentTierTO& tier :
         {TournamentTierTO{"bronze", 0}, {"silver", 2'000'000}, {"gold", 10'000'000}, {"platinum", 50'000'000}, {"diamond", 250'000'000}})
        cup.Tiers.Add(Create<TournamentTierTO>(tier));
    return kind.topScore;
}

const TournamentSeries hourlyCups({.name = "cup",
                                   .source = TournamentDataSource::Regular,
                                   .schedule = {.length = TimeSpan::FromMinutes(57), .pause = TimeSpan::FromMinutes(3)},
                                   .describe = DescribeCup,
                                   // In higher tiers the bots' scores grow more than the prizes. Otherwise a player could enter in the last
                                   // minute, and win more than the spins cost him.
                                   .scoreFactors = {1, 12, 30, 120, 400},
                                   .prizeFactors = {1, 2, 4, 10, 25}});

}

}
