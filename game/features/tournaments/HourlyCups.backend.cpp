#include "game/features/tournaments/Tournaments.backend.h"

// The regular tournaments: one every hour, of a few kinds in turn.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

struct CupKind {
    const char* title;
    TournamentTypeEnum type;
    std::int64_t topScore;
    const char* game = nullptr;
};

constexpr CupKind CupKinds[] = {{"Coin Rush", TournamentTypeEnum::Single, 2'400'000},
                                {"Big Hit", TournamentTypeEnum::LargestWinInRegularSpin, 400'000},
                                {"Pepper Party", TournamentTypeEnum::GameSpecific, 1'600'000, "ScorchPepperSlots"},
                                {"Grand Prix", TournamentTypeEnum::Single, 3'000'000},
                                {"Bonus Hunt", TournamentTypeEnum::LargestWinInHBSession, 900'000},
                                {"Safari Sprint", TournamentTypeEnum::GameSpecific, 1'600'000, "SavannaHuntSlots"},
                                {"Card Sharks", TournamentTypeEnum::BlackJack, 600'000}};

std::int64_t DescribeCup(Call&, const Occurrence& run, TournamentTO& cup) {
    const CupKind kind = run.Pick(CupKinds);
    cup.Title = kind.title;
    cup.TournamentType = NameOf(kind.type);
    if (kind.game) cup.CasinoGameList = {cup.CasinoGame = kind.game};
    cup.Prizes = {500'000, 250'000, 125'000};
    cup.DefaultPrize = 50'000;
    cup.NumberOfWinners = 15;
    cup.LeagueType = NameOf(TournamentLeagueTypeEnum::Tier);
    for (const TournamentTierTO& tier :
         {TournamentTierTO{"bronze", 0}, {"silver", 5'000'000}, {"gold", 25'000'000}, {"platinum", 100'000'000}, {"diamond", 500'000'000}})
        cup.Tiers.Add(Create<TournamentTierTO>(tier));
    return kind.topScore;
}

const TournamentSeries hourlyCups({.name = "cup",
                                   .source = TournamentDataSource::Regular,
                                   .schedule = {.length = TimeSpan::FromMinutes(57), .pause = TimeSpan::FromMinutes(3)},
                                   .describe = DescribeCup,
                                   .tierFactors = {1, 4, 15, 60, 250}});

}

}
