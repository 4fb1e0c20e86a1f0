#include "game/features/tournaments/mini/MiniTournamentRecords.h"

#include "engine/core/values/Saturate.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane::Backend {

MiniTournamentTypeEnum MiniTournamentTO::MiniTournamentTypeEnum() const {
    return MiscUtils::TryParseEnum<Backend::MiniTournamentTypeEnum>(MiniTournamentType);
}

List<CasinoGamesEnum> MiniTournamentTO::CasinoGamesEnums() const {
    return CasinoGames.Select([](const std::string& name) { return MiscUtils::TryParseEnum<CasinoGamesEnum>(name); });
}

std::string MiniTournamentTO::DetailsId(std::int64_t start, std::int64_t end) const { return Format("{0}@{1}_{2}", Id, start, end); }

Color LeaderboardTeamTO::Color() const {
    const std::string name = Text::ToLower(TeamName);
    if (name == "yellow") return {1, 0.83f, 0, 1};
    if (name == "red") return {1, 0.17f, 0, 1};
    if (name == "blue") return {0, 0.33f, 1, 1};
    return {0.5f, 0.5f, 0.5f, 1};
}

MiniTournamentTypeEnum MiniTournamentDetailsTO::MiniTournamentTypeEnum() const {
    return MiniTournamentTO ? MiniTournamentTO->MiniTournamentTypeEnum() : Backend::MiniTournamentTypeEnum::None;
}

// What the rank wins if the prize pool has `pool` coins. Client and backend both call this.
std::int64_t MiniTournamentDetailsTO::RewardAmountForRank(std::int64_t rank, std::int64_t pool) const {
    switch (MiniTournamentTypeEnum()) {
    case Backend::MiniTournamentTypeEnum::Solo: {
        if (rank < 1 || rank > NumberOfWinners) return 0;
        const List<std::int64_t>& prizes = MiniTournamentTO->Prizes;
        if (rank <= prizes.Count()) return Saturate::ToLong(float(Saturate::Multiply(prizes[rank - 1], pool)) / 100);
        std::int64_t rest = 100;
        for (const std::int64_t percent : prizes) rest = Saturate::Subtract(rest, percent);
        return Saturate::ToLong(float(rest) / 100 / float(NumberOfWinners - prizes.Count()) * float(pool));
    }
    case Backend::MiniTournamentTypeEnum::Team: return TeamRewards ? TeamRewards->Top3Rewards.At(rank - 1) : 0;
    default: GameEngine::LogEntry("Unexpected MiniTournamentTypeEnum in RewardAmountForRank"); return 0;
    }
}

Ptr<LeaderboardTeamTO> MiniTournamentDetailsTO::MyTeamTO() const {
    return LeaderBoardTeamTOList.Find([&](const Ptr<LeaderboardTeamTO>& team) { return team && team->TeamName == MyTeam; });
}

std::int64_t MiniTournamentDetailsTO::TopTeamScore() const {
    std::int64_t top = 0;
    for (const Ptr<LeaderboardTeamTO>& team : LeaderBoardTeamTOList)
        if (team) top = std::max(top, team->Score);
    return top;
}

std::int64_t MiniTournamentDetailsTO::MyCurrentWinnings() const {
    return TeamRewards && TeamRewards->TopTeam && TeamRewards->TopTeam->TeamName == MyTeam ? TeamRewards->MyRewardAmount : 0;
}

}
