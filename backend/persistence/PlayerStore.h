#pragma once
#include "backend/persistence/Database.h"
#include "backend/persistence/Player.h"

namespace Com::Velquor::Server {

// All players, stored with SQLite and cached in memory. A batch is one transaction, which writes only the documents that have changed, and
// ends before the answer is sent: killing the process loses nothing that was answered.
class PlayerStore {
public:
    explicit PlayerStore(const std::string& path); // empty: in memory

    static constexpr std::string_view BotPrefix = "bot";
    // Ids that clients may use; the others name the bots, the shared documents and snapshots.
    static bool IsPlayerId(std::string_view id);

    Player* Find(const std::string& id);
    Player& Add(const std::string& id, std::int64_t secret);
    Player& AddNew();                        // with a random id and secret
    Player& Shared() { return Ensure("*"); } // what belongs to no single player: jackpot pools, clans, seasons
    // The time of the latest visit of any player, as a text. Empty if there are no players.
    std::string LatestVisit();
    Player& Snapshot(const std::string& name) { return Ensure("snapshot:" + name); }

    void Accept(); // keeps the changes made so far, whatever fails later
    void Undo();   // back to the last Accept
    void Commit(); // accepts the changes and writes them to the database; if that fails, throws, and all is as after the last Commit

private:
    Player& Ensure(const std::string& id);
    Player& Use(Player& player);
    void Write(Player& player);
    template <class Settle> void ForEachTouched(Settle settle);

    Database database;
    std::map<std::string, Player> players;
    std::vector<Player*> used; // the players that were used since the last Commit
};

}
