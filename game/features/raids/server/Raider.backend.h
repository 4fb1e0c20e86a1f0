#pragma once
#include "backend/Call.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Server {

// What the raid server stores about a player. It is kept from one event to the next.
struct RaidLedger {
    // How many he has of each raid item, such as coins and energy. Empty until his first request.
    Dictionary<std::string, std::int64_t> Items;
    std::int64_t NextRefill = 0;
    std::int64_t Multiplier = 1;           // the bet of his last spin, in points of energy
    List<Corvane::AttackerInfo> Attackers; // who has raided him, newest first
    List<Corvane::AttackerInfo> Unavenged; // the raids for which he hasn't taken revenge yet, newest first
    // The enemy whom the player raids next, with the coins that he was promised there. What the enemy really has may have changed since.
    Corvane::EnemyUserInfo Picked;
    bool HasLostShieldUnseen = false; // whether he has lost a shield since the last reply
    std::int64_t LastPlayed = 0;      // 0 if he has never played
    std::int64_t LastRequestId = 0;   // the request id that the last reply has given him for his next action
    // The request id of his last action, its address, and the reply to it. If the client sends that request again, it gets the same reply.
    std::int64_t SpentRequestId = 0;
    std::string SpentOn, Reply;
    // What developers' commands have asked for in the player's next spins and his next raid.
    List<std::string> NextWins, NextReelSet;
    std::string NextOpponent;
    List<std::int64_t> NextChests;

    FIELDS(RaidLedger, void, Items, NextRefill, Multiplier, Attackers, Unavenged, Picked, HasLostShieldUnseen, LastPlayed, LastRequestId,
           SpentRequestId, SpentOn, Reply, NextWins, NextReelSet, NextOpponent, NextChests)
};

// A player or a bot in the raids. Create a new object for each request, as its constructor adds the energy that the player has regained
// with time. If the player may not do something, the functions throw a `Refusal` with an HTTP status as its code.
class Raider {
public:
    explicit Raider(const Call& call);

    RaidLedger& Ledger() const { return *ledger; }
    std::int64_t Holds(const std::string& item) const { return ledger->Items.Get(item); }
    void Add(const std::string& item, std::int64_t amount);

    // What the player asks the raid server for. Each reply has a new id, which his next request must name.
    Corvane::RaidEventInfo Info();
    Corvane::SpinResponse Spin(std::int64_t multiplier);
    Corvane::StealResponse Steal(const std::string& enemyId);
    Corvane::OpenStashResponse OpenStash();

    Corvane::PickEnemyResponse PickRandomly();
    Corvane::EnemyUserInfo Pick(const std::string& enemyId);

    // Whether a bot should raid the player now: nobody has raided him since he last played, and he has been away for `PeaceSeconds`.
    static bool IsDueToBeRaided(const RaidLedger& ledger, std::int64_t now);
    void SufferBotRaid();

private:
    std::string Item(const char* setting) const { return call.Config().Setting(setting); }
    void Spend(const std::string& item, std::int64_t amount);
    void Refill();
    std::int64_t Lootable() const;
    std::int64_t MostLoot();
    double VipBoost();
    Raider Enemy(const std::string& id) const;
    std::string DrawEnemyId() const;
    Corvane::EnemyUserInfo AsEnemy() const;
    std::string DrawWin() const;
    List<std::string> ReelsFor(const std::string& symbol) const;
    void Pay(const Corvane::RaidSlotSymbolsPayoutVO& row, Corvane::RaidSpinResult& result);
    List<std::int64_t> FillChests(std::int64_t loot) const;
    Corvane::StealResponse BeRaided(const Raider& attacker, const List<std::int64_t>& chests, std::int64_t hidden);

    Call call;
    Ptr<RaidLedger> ledger;
    std::int64_t now; // Unix seconds
    std::string energy, coins, shields;
};

}
