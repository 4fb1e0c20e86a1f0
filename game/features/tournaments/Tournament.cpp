#include "game/features/tournaments/Tournament.h"

#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/CallAt.h"
#include "game/CorvaneEngine.h"
#include "game/IWhereabouts.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/data/player/FetchAfter.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

void Tournament::Watch() {
    if (record->HasEnded()) return;
    if (record->IsInvitational) {
        FetchAfter(record->GetStartDate());
        FetchAfter(record->GetEndDate());
        const auto announceStart = [this] {
            if (!record->HasStarted()) AnnounceOnce(LOCAL_PREF_TOURNAMENT_POPUP_SOON_KEY, InvitationalTournamentEvent::StartingSoon);
        };
        const auto announceEnd = [this] { AnnounceOnce(LOCAL_PREF_TOURNAMENT_POPUP_END_KEY, InvitationalTournamentEvent::Ended); };
        startingSoon = CallAt(record->GetStartDate().AddMinutes(-1), {this, announceStart});
        return watcher->WatchEnd(record->Time(), {.onEnded = {this, announceEnd}});
    }
    watcher->WatchEnd(record->Time(), {.onRunning = {this, &Tournament::AnnounceTier},
                                       .onClosing = {this, &Tournament::CheckForWin},
                                       .onEnded = {this, &Tournament::AnnounceEnd}});
}

void Tournament::Destroy() {
    watcher->Stop();
    startingSoon.Stop();
}

bool Tournament::IsFirstTime(std::string_view flagPrefix) const {
    const std::string key = std::string(flagPrefix) + Id();
    if (GameEngine::LocalPlayerDataManager()->GetBool(key)) return false;
    GameEngine::LocalPlayerDataManager()->SetBool(key, true);
    return true;
}

Ptr<TournamentTierTO> Tournament::PlayerTier() const {
    if (record->TournamentTierEnum() != TournamentLeagueTypeEnum::Tier) return nullptr;
    if (!Details || Details->TierName.empty()) return TierForBalance(CorvaneEngine::PlayerStats()->RegularCurrency());
    return record->Tiers.Find([&](const Ptr<TournamentTierTO>& tier) { return tier && tier->Name == Details->TierName; });
}

Ptr<TournamentTierTO> Tournament::HighestTier() const {
    if (record->TournamentTierEnum() != TournamentLeagueTypeEnum::Tier) return nullptr;
    Ptr<TournamentTierTO> highest;
    for (const Ptr<TournamentTierTO>& tier : record->Tiers)
        if (tier && (!highest || tier->StartingBalance >= highest->StartingBalance)) highest = tier;
    return highest;
}

auto Tournament::Cheapest() const -> const CheapestPlace& {
    if (!cheapest) cheapest = FindCheapest();
    return *cheapest;
}

auto Tournament::FindCheapest() const -> CheapestPlace {
    if (record->TournamentTypeEnum() == TournamentTypeEnum::BlackJack) {
        const auto bets = GameSettings().BlackjackMinBetsList(record->IsInvitational);
        return {bets.IsEmpty() ? 0 : std::ranges::min(bets)};
    }

    const List<int> levels = record->IsInvitational ? Tournaments().CIVTBetLevels() : List<int>();
    const int index = levels.IsEmpty() ? 0 : std::ranges::min(levels) - 1;
    const List<CasinoGamesEnum> games = record->CasinoGameEnumsList();
    // A tournament without `games` is open at all machines in the lobby. The raid machine doesn't count, as its bet of 1 is energy and not
    // coins.
    const auto lobby = GameEngine::GetConfigController<GamesLauncherConfigController>();
    CheapestPlace found;
    for (const auto& [id, row] : GameEngine::GetAllVOs<SlotsConfigVO>()) {
        const CasinoGamesEnum game = row->CasinoGamesEnum();
        const bool counts =
            row->GameModeEnum() == SlotsGameModeEnum::Standard && lobby->GetByCasinoGame(game) && (games.IsEmpty() || games.Contains(game));
        if (!counts || !row->MultipliersList().HasIndex(index)) continue;
        const std::int64_t bet = row->MinBet * row->MultipliersList()[index];
        if (found.bet == 0 || bet < found.bet) found = {bet, game};
    }
    return found;
}

void Tournament::AnnounceTier() {
    const Ptr<TournamentTierTO> tier = isTierAnnounced ? nullptr : PlayerTier();
    if (!tier) return;
    isTierAnnounced = true;
    if (IsFirstTime(LOCAL_PREF_TOURNAMENT_POPUP_KEY)) GameEngine::Dispatch<TournamentTierEvent>(tier->Name);
}

void Tournament::CheckForWin() {
    hasCheckedForWin = true;
    Tournaments().CheckForWin(Id());
}

// Called when the tournament has ended. The player's prize comes with his data, but these are fetched only in the lobby. If he is at a
// machine, this asks the backend for the prize alone, as he may need the coins there.
void Tournament::AnnounceEnd() {
    FetchAfter(record->GetEndDate());
    if (!hasCheckedForWin && !GameEngine::GetService<IWhereabouts>()->StaysInLobby()) CheckForWin();
    GameEngine::LogEntry("Dispatching TournamentsManagerEvent.OnTournamentEnded event");
    GameEngine::Dispatch<TournamentsManagerEvent>(TournamentsManagerEvent::OnTournamentEnded, Id());
}

void Tournament::AnnounceOnce(const char* flagPrefix, const char* invitationalEvent) {
    if (IsFirstTime(flagPrefix)) GameEngine::Dispatch<InvitationalTournamentEvent>(invitationalEvent, record);
}

}
