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
    double partsOfBalance = 200; // a bet is at most one of so many, or the lowest that there is
    std::int64_t raidBet = 5;
    bool playsInvitationals = false;
};

// A player's weeks in the game, with a backend of his own. He comes once a day, follows quests and journey, collects all that is free and
// pays nothing.
class Life {
public:
    Life(const Habits& habits, int number);
    ~Life();

    // The parts of a day, for a life of another kind.
    void BeginDay();
    void OpenGifts();
    void Raid();
    // Takes his seat, if he can without paying, and plays the chips to the end at the lowest bet.
    void PlayInvitational();
    void Collect();
    // Fewer when he runs out of coins.
    void Spin(int spins);
    // One spin, with all that it brings.
    struct Bet {
        std::int64_t multiplier = 0;
        Corvane::LobbyTypeEnum room{};
    };
    void PlayRound(const Machine& machine, const Bet& bet);

    void LiveADay();

    // One call of the game, by its service and method. Throws when it is refused.
    std::string Ask(std::string_view method, const List<std::string>& fields = {});
    template <class Reply> Ptr<Reply> Ask(std::string_view method, const List<std::string>& fields = {}) {
        return FromJson<Reply>(Ask(method, fields));
    }
    // A command of the developer's.
    void Command(const std::string& line) { core->Command(line, id); }

    Server::Call Call() const { return Server::Call(*core, me); }
    const Corvane::PlayerStatsTO& Stats() const { return me->Peek<Corvane::PlayerStatsTO>(); }
    std::int64_t Coins() const { return Stats().RegularCurrency; }
    static std::int64_t LowestBet(const Machine& machine);

    int day = 0;
    std::int64_t staked = 0;                      // on machines
    Dictionary<std::string, std::int64_t> income; // in coins, by what has paid them
    Dictionary<std::string, int> reached;         // the first day of each
    int daysWithoutCoins = 0;
    std::optional<std::int64_t> spinsAfterRuin; // at the lowest bet, with the gifts of the day after the first of these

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
