#pragma once
#include "backend/players/Account.h"
#include "backend/slots/Machine.h"
#include "engine/core/values/Random.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/GameModeEnum.h"
#include "game/features/collections/CollectionsRecords.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Server {

struct Habits {
    int spinsPerDay = 20, visits = 1;
    double leastBetsInBalance = 200; // he bets at most his coins divided by this, but never less than the lowest bet
    std::int64_t raidBet = 5;
    bool playsInvitationals = false;
};

// A player's weeks in the game, with a backend of his own. He comes once or several times a day, follows quests and journey, collects
// all that is free and pays nothing.
class Life {
public:
    Life(const Habits& habits, int number);
    ~Life();

    // The parts of `LiveADay`, for benchmarks whose players spend their days otherwise.
    void BeginDay();
    void OpenGifts();
    void Raid();
    // Enters the running invitational, a tournament that is played with chips of its own, if that costs the player no money. Then plays for
    // two hours, or until his chips are gone.
    void PlayInvitational();
    void Collect();
    // Plays `spins` spins, or fewer if he runs out of coins.
    void Spin(int spins);
    struct Bet {
        std::int64_t multiplier = 0;
        Corvane::LobbyTypeEnum room{};
    };
    void PlayRound(const Machine& machine, const Bet& bet);

    void LiveADay();

    // Calls one method of the backend, such as "playerService/fetchPlayer". Throws if the backend refuses.
    std::string Ask(std::string_view method, const List<std::string>& fields = {});
    template <class Reply> Ptr<Reply> Ask(std::string_view method, const List<std::string>& fields = {}) {
        return FromJson<Reply>(Ask(method, fields));
    }
    // Runs a command of the backend's console.
    void Command(const std::string& line) { core->Command(line, id); }

    Server::Call Call() const { return Server::Call(*core, me); }
    const Corvane::PlayerStatsTO& Stats() const { return me->Peek<Corvane::PlayerStatsTO>(); }
    std::int64_t Coins() const { return Stats().RegularCurrency; }
    static std::int64_t LowestBet(const Machine& machine);

    int day = 0;
    std::int64_t staked = 0;                      // on machines
    Dictionary<std::string, std::int64_t> income; // by how many coins each source, such as "machines" or "levels", has changed his balance
    Dictionary<std::string, int> reached;         // the day on which he first reached each level, VIP tier or whole album
    int daysWithoutCoins = 0;
    // how many spins at the lowest bet he could pay with his free coins on the day after he first ran out of coins
    std::optional<std::int64_t> spinsAfterRuin;

private:
    std::string EntryOf(std::string_view method, const List<std::string>& fields) const;
    std::string Send(const std::string& path, std::string body = {});

    void Note(const std::string& what) { reached.Set(what, reached.Get(what, day)); }
    void NoteStanding();
    void SendGifts();
    void TakeFreeLink(const std::string& levelId);
    void ClaimQuest();
    void ClaimContests(const std::string& won, char separator, const char* method);
    void FillAlbums();
    bool FillAlbum(const Corvane::PlayerCardCollectionsTO& album);
    void ScratchCards();

    std::string InvitationalCode(const Corvane::InvitationalConfig& config);
    std::int64_t WinWithChips(const Corvane::TournamentTO& tournament);

    const Machine& ChooseMachine();
    Bet ChooseBet(const Machine& machine) const;

    const Habits habits;
    const std::int64_t start;
    Ptr<BackendCore> core;
    Player* me = nullptr;
    std::string id = "none";
    Random taste;
    int requests = 0, dayOfMatesPurchase = 0;
    Ptr<Pelmont::BaseBatchResponse> latest;
};

}
