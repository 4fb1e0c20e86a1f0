#include "game/features/tournaments/TournamentsRecords.h"

#include "engine/core/values/Saturate.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/features/tournaments/TournamentsSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::Backend {

using MiscUtils::TryParseEnum;

std::string LeaderboardPlayerTO::ProfileImageUrl() const { return ProfileImageUrlOf(FacebookId, ImgUrl); }
bool LeaderboardPlayerTO::IsDisplayingMyData() const { return PlayerId == CorvaneEngine::PlayerId(); }

float ProgressiveMultiplier(int index, int numberOfWinners) {
    constexpr float podium[] = {0.4f, 0.25f, 0.15f};
    constexpr float rest = 0.20000002f; // the share of all lower ranks together: 1 - 0.4f - 0.25f - 0.15f
    if (index >= 0 && index < 3) return podium[index];
    return index >= 3 && index < numberOfWinners ? rest / float(numberOfWinners - 3) : 0;
}

TournamentTypeEnum TournamentTO::TournamentTypeEnum() const { return TryParseEnum<Backend::TournamentTypeEnum>(TournamentType); }
TournamentLeagueTypeEnum TournamentTO::TournamentTierEnum() const { return TryParseEnum<TournamentLeagueTypeEnum>(LeagueType); }

List<TournamentScoreSourceEnum> TournamentTO::TournamentScoreSourceEnums() const {
    using enum TournamentScoreSourceEnum;
    if (!Sources.IsEmpty()) return Sources.Select([](const std::string& name) { return TryParseEnum<TournamentScoreSourceEnum>(name); });
    switch (TournamentTypeEnum()) {
    case TournamentTypeEnum::LargestWinInRegularSpin: return {BaseGameWin, FreeGameWin, JPWin};
    case TournamentTypeEnum::LargestWinInHBSession: return {HBSessionWin};
    default: return {BaseGameWin, FreeGameWin, JPWin, HBSessionWin, MJPWin};
    }
}

TournamentScoreTypeEnum TournamentTO::TournamentScoreTypeEnum() const {
    using enum Backend::TournamentScoreTypeEnum;
    if (const auto named = TryParseEnum<Backend::TournamentScoreTypeEnum>(ScoreType); named != None) return named;
    const auto type = TournamentTypeEnum();
    return type == TournamentTypeEnum::LargestWinInRegularSpin || type == TournamentTypeEnum::LargestWinInHBSession ? Largest : Sum;
}

List<CasinoGamesEnum> TournamentTO::CasinoGameEnumsList() const {
    return CasinoGameList.Select([](const std::string& name) { return TryParseEnum<CasinoGamesEnum>(name); });
}

std::int64_t TournamentTO::PrizeOfRank(std::int64_t rank) const {
    return rank < 1 ? 0 : Prizes.At(rank - 1, rank <= NumberOfWinners ? DefaultPrize : 0);
}

Ptr<TournamentTierTO> TournamentTO::TierForBalance(std::int64_t balance) const {
    Ptr<TournamentTierTO> reached;
    for (const Ptr<TournamentTierTO>& tier : Tiers)
        if (tier && tier->StartingBalance < balance && (!reached || tier->StartingBalance > reached->StartingBalance)) reached = tier;
    return reached;
}

TimeWindow TournamentTO::Time() const {
    const std::int64_t end = Saturate::Add(StartEpochSecond, Saturate::Multiply(TimeInMinutes, std::int64_t(60)));
    return TimeWindow::FromUnixSeconds(StartEpochSecond, end, TimeWindow::Edges::Reached);
}

DateTime TournamentTO::GetSignupEndDateTime() const {
    return GetStartDate().AddMinutes(-GameSettings<TournamentsSettings>().InvitationalSignupBufferInMinutes());
}

}
