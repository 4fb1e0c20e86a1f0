/*
 * Puts fakes in the place of the tournament and clan services, so that a test decides what the
 * game is told. `Register` creates a fake and enters it with the engine under its contracts; the
 * test keeps the returned pointer and changes the public fields. The overrides read these fields
 * at each call, so a change shows the next time the game asks. Answers that have no field behind
 * them are fixed.
 */
#pragma once
#include "game/features/clans/ClansContract.h"
#include "game/features/tournaments/TournamentsContract.h"

namespace Com::Velquor::Corvane {

// Registers a fake in place of a feature's service, under each of its `Contracts`.
template <class Fake, class... Contracts> Ptr<Fake> Impersonate() {
    // A single object serves all the contracts, so what is set through the returned pointer is
    // seen through each of them.
    const auto fake = Create<Fake>();
    // The pointer is null and never read; it only tells the lambda which contract to handle.
    const auto replace = [&]<class Contract>(Contract*) {
        // An earlier registration is taken out first, whether it is the real service or the fake
        // of an earlier test.
        if (GameEngine::HasService<Contract>()) GameEngine::GameServicesManager()->UnregisterService<Contract>(false);
        GameEngine::RegisterService<Contract>(fake);
    };
    (replace(static_cast<Contracts*>(nullptr)), ...);
    return fake;
}

// Tournaments and mini tournaments as a test sets them, in one object under two contracts. The two
// share `games`, but keep what was won apart, in `won` and `wonMini`.
struct ScriptedTournaments : Object, ITournaments, IMiniTournaments {
    static Ptr<ScriptedTournaments> Register() { return Impersonate<ScriptedTournaments, ITournaments, IMiniTournaments>(); }
    // Both times are offsets from the server's time at the moment of the call, and negative ones
    // lie in the past. `Between("Cup", -60, 3600)` gives a tournament that began a minute ago and
    // ends in an hour.
    static Ptr<TournamentListing> Between(const char* title, double startsInSeconds, double endsInSeconds) {
        const DateTime now = ServerTime::UtcNow();
        return Create<TournamentListing>(TournamentListing{.Title = title,
                                                           .ShortTitleLocalizationKey = "Invitational",
                                                           .Start = now + TimeSpan::FromSeconds(startsInSeconds),
                                                           .End = now + TimeSpan::FromSeconds(endsInSeconds)});
    }

    void RefreshTournaments() override {}
    // Once `next` has started, it takes the place of `active` without any step by the test. It's
    // enough to let the clock pass its start.
    Ptr<TournamentListing> ActiveTournament(TournamentDataSource) const override { return next && next->HasStarted() ? next : active; }
    // The counterpart of `ActiveTournament`: the same listing is never both active and next. After
    // its start there is no next one until the test sets another.
    Ptr<TournamentListing> NextTournament(TournamentDataSource) const override { return next && !next->HasStarted() ? next : nullptr; }
    Ptr<TournamentListing> GetTournamentById(std::string_view id) const override { return byId.Get(id); }
    std::string TournamentId(bool) const override { return ""; }
    bool ShouldShowBetLevel(int, bool) const override { return true; }
    bool IsBattleGame(CasinoGamesEnum game) const override { return games.Contains(game); }
    std::string WonTournaments() const override { return won; }
    bool IsInvitationalMember() const override { return true; }
    std::optional<Invitational> RunningInvitational() const override { return {}; }
    List<int> CIVTBetLevels() const override { return invitationalLevels; }
    bool ShouldDisplayInvitationalTile() const override { return true; }
    // Stays with `active` even when `next` has started, unlike `ActiveTournament`.
    Ptr<TournamentListing> TournamentForInvitationalTile() const override { return active; }

    void RefreshConfig() override {}
    std::string MiniTournamentId(const BaseSlotsLogicController&) const override { return ""; }
    std::optional<std::string> MiniTournamentTeam(const BaseSlotsLogicController&) const override { return {}; }
    void RequestDetailsFor(const BaseSlotsLogicController&) override {}
    std::string WonMiniTournaments() const override { return wonMini; }
    // The one setter through which the game itself changes the fake. A test can read `wonMini`
    // afterwards to see what was stored.
    void SetWonMiniTournaments(std::string_view entries) override { wonMini = entries; }
    List<CasinoGamesEnum> TeamMiniTournamentsCasinoGames() const override { return games; }
    List<std::int64_t> FindBetMultipliersForLauncher(CasinoGamesEnum) const override { return {}; }
    List<std::int64_t> FindBetMultipliersForGame(const SlotsConfigVO&) const override { return {}; }
    bool IsBetLevelUnlocked(int, int, const SlotsConfigVO&) const override { return true; }
    void Destroy() override {}

    // Either may be null, which means that there is no such tournament.
    Ptr<TournamentListing> active, next;
    // Not filled from `active` or `next`: a listing that the game looks up by its id must be
    // entered here as well.
    Dictionary<std::string, Ptr<TournamentListing>> byId;
    List<CasinoGamesEnum> games;
    List<int> invitationalLevels;
    std::string won, wonMini;
};

// A clan as a test sets it. Everybody but "stranger" is a member, and one chat message is unread.
struct ScriptedClans : Object, IClans {
    // The defaults below make the player an ordinary member of a clan with no news; a test changes
    // them through the returned pointer, also while the game runs.
    static Ptr<ScriptedClans> Register() { return Impersonate<ScriptedClans, IClans>(); }

    bool IsClanEnabled() const override { return true; }
    std::string ClanId() const override { return id; }
    std::string ClanName() const override { return "Owls"; }
    bool IsPlayerAdmin() const override { return isAdmin; }
    bool IsPlayerInCurrentClan(std::string_view playerId) const override { return playerId != "stranger"; }
    int ClansNotificationCount() const override { return news; }
    int UnreadChatMessages() const override { return 1; }
    void Destroy() override {}

    std::string id = "c";
    bool isAdmin = false;
    int news = 0;
};

}
