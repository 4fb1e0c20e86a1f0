#pragma once
#include "backend/Call.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Server {

// What the raid server keeps of a player. It lasts from one event to the next.
struct RaidLedger {
    Dictionary<std::string, std::int64_t> Items; // empty until he has first been seen
    std::int64_t NextRefill = 0;
    std::int64_t Multiplier = 1;             // of his latest spin
    List<Corvane::AttackerInfo> Attackers;   // the newest first
    List<Corvane::AttackerInfo> Unavenged;   // likewise
    Corvane::EnemyUserInfo Picked;           // as the player was shown the enemy, whose stash may change before the first chest
    bool HasLostShieldUnseen = false;        // since the last reply
    std::int64_t LastPlayed = 0;             // 0 before his first spin
    std::int64_t LastRequestId = 0;          // the latest that was handed out
    std::int64_t SpentRequestId = 0;         // by the latest action
    std::string SpentOn, Reply;              // that action's address, and what it was answered
    List<std::string> NextWins, NextReelSet; // these four of the cheats
    std::string NextOpponent;
    List<std::int64_t> NextChests;

    FIELDS(RaidLedger, void, Items, NextRefill, Multiplier, Attackers, Unavenged, Picked, HasLostShieldUnseen, LastPlayed, LastRequestId,
           SpentRequestId, SpentOn, Reply, NextWins, NextReelSet, NextOpponent, NextChests)
};

// A player or a bot in the raids, with his energy brought up to date. It lasts no longer than the call. What he may not do throws a
// Refusal, whose code is an HTTP status.
class Raider {
public:
    explicit Raider(const Call& call);

    RaidLedger& Ledger() const { return *ledger; }
    std::int64_t Holds(const std::string& item) const { return ledger->Items.Get(item); }
    void Add(const std::string& item, std::int64_t amount);

    // Each of these hands out a new request id.
    Corvane::RaidEventInfo Info();
    Corvane::SpinResponse Spin(std::int64_t multiplier);
    Corvane::StealResponse Steal(const std::string& enemyId);
    Corvane::OpenStashResponse OpenStash();

    Corvane::PickEnemyResponse PickRandomly();
    Corvane::EnemyUserInfo Pick(const std::string& enemyId);

    // Whether he has played, and has since been left alone for long enough.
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
    std::int64_t now; // in seconds
    std::string energy, coins, shields;
};

}
