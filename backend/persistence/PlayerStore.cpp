#include "backend/persistence/PlayerStore.h"

#include "engine/core/values/Random.h"

#include <algorithm>
#include <random>

namespace Com::Velquor::Server {

PlayerStore::PlayerStore(const std::string& path) : database(path) {
    // Locks the file: a second backend on it would overwrite this one's players.
    database.Run("PRAGMA locking_mode = EXCLUSIVE");
    // SQLite always writes whole pages. These are so large that one or two hold all documents that a spin changes.
    database.Run("PRAGMA page_size = 16384");
    // With a write-ahead log, a commit survives the death of the process without waiting for the disk.
    database.Run("PRAGMA journal_mode = WAL");
    database.Run("PRAGMA synchronous = NORMAL");
    database.Run("CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, secret INTEGER NOT NULL)");
    database.Run("CREATE TABLE IF NOT EXISTS documents (player TEXT, name TEXT, json TEXT NOT NULL, PRIMARY KEY (player, name))");
}

bool PlayerStore::IsPlayerId(std::string_view id) {
    return !id.empty() && id.size() <= 128 && id != "none" && !id.starts_with(BotPrefix) && id.find_first_of("*:") == id.npos;
}

Player* PlayerStore::Find(const std::string& id) {
    if (const auto cached = players.find(id); cached != players.end()) return &Use(cached->second);
    const auto found = database.Run("SELECT secret FROM players WHERE id = ?", {id});
    if (found.empty()) return nullptr;

    const auto rows = database.Run("SELECT name, json FROM documents WHERE player = ?", {id});
    Player& player = Add(id, std::stoll(found[0][0]));
    player.isStored = true;
    for (const auto& row : rows) player.documents[row[0]] = {.stored = row[1], .accepted = row[1], .text = row[1]};
    return &player;
}

Player& PlayerStore::Add(const std::string& id, std::int64_t secret) { return Use(players.try_emplace(id, id, secret).first->second); }

Player& PlayerStore::AddNew() {
    // The id comes from `Random::Shared`, so that a test gets the same one in each run. The secret is always new.
    Random luck = Random::Shared(); // a copy, so that this doesn't change what other code draws
    std::string id;
    do id = std::to_string(luck.Range(100'000'000, 999'999'999));
    while (Find(id));
    std::random_device random;
    return Add(id, std::uniform_int_distribution<std::int64_t>(1)(random));
}

std::string PlayerStore::LatestVisit() {
    return database.Run("SELECT max(json_extract(json, '$.LastCommunication')) FROM documents WHERE name = 'PlayerStatsTO'")[0][0];
}

Player& PlayerStore::Ensure(const std::string& id) {
    Player* found = Find(id);
    return found ? *found : Add(id, 0);
}

Player& PlayerStore::Use(Player& player) {
    if (std::ranges::find(used, &player) == used.end()) used.push_back(&player);
    return player;
}

void PlayerStore::Accept() {
    ForEachTouched([](Player& player, Player::NamedDocument& named) {
        Player::Document& document = named.second;
        std::string json = document.record ? document.record->Write() : document.text;
        if (json == document.accepted) return;
        document.accepted = std::move(json);
        player.news.push_back(&named);
    });
}

void PlayerStore::Undo() {
    ForEachTouched([](Player&, Player::NamedDocument& named) {
        named.second.record.reset();
        named.second.text = named.second.accepted;
    });
}

// Visits only the touched documents: a player has hundreds, and a spin changes five.
template <class Settle> void PlayerStore::ForEachTouched(Settle settle) {
    for (Player* player : used) {
        for (Player::NamedDocument* named : player->touched) {
            settle(*player, *named);
            named->second.isTouched = false;
        }
        player->touched.clear();
    }
}

void PlayerStore::Commit() {
    if (used.empty()) return;
    try {
        Accept();
        std::erase_if(used, [](const Player* player) { return player->isStored && player->news.empty(); });
        if (!used.empty()) {
            database.Run("BEGIN");
            for (Player* player : used) Write(*player);
            database.Run("COMMIT");
        }
        used.clear();
    } catch (...) {
        for (const Player* player : std::exchange(used, {})) players.erase(std::string(player->id));
        if (database.IsInTransaction()) database.Run("ROLLBACK");
        throw;
    }
}

void PlayerStore::Write(Player& player) {
    if (!std::exchange(player.isStored, true)) database.Run("INSERT INTO players VALUES (?, ?)", {player.id, player.secret});
    for (Player::NamedDocument* named : player.news) {
        auto& [name, document] = *named;
        if (document.accepted == document.stored) continue;
        if (document.accepted.empty()) database.Run("DELETE FROM documents WHERE player = ? AND name = ?", {player.id, name});
        else if (document.stored.empty()) database.Run("INSERT INTO documents VALUES (?, ?, ?)", {player.id, name, document.accepted});
        else database.Run("UPDATE documents SET json = ?3 WHERE player = ?1 AND name = ?2", {player.id, name, document.accepted});
        document.stored = document.accepted;
    }
    player.news.clear();
}

}
