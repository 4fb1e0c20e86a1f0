#include "backend/persistence/Database.h"
#include "engine/core/Log.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Format.h"
#include <memory>
#include <sqlite3.h>
#include <stdexcept>

namespace Com::Velquor::Server {
namespace {

// Whether SQLite finds the file damaged. False if another backend has locked it.
bool IsDamaged(const std::string& path) {
    const auto read = [](void* answer, int, char** values, char**) {
        *static_cast<std::string*>(answer) = values[0];
        return 0;
    };
    sqlite3* file = nullptr;
    std::string answer;
    int result = sqlite3_open(path.c_str(), &file);
    // Locks the file exclusively, as the store does. SQLite then needs no "-shm" file beside it.
    if (result == SQLITE_OK) result = sqlite3_exec(file, "PRAGMA locking_mode = EXCLUSIVE", nullptr, nullptr, nullptr);
    if (result == SQLITE_OK) result = sqlite3_exec(file, "PRAGMA quick_check(1)", read, &answer, nullptr);
    sqlite3_close(file);
    return result == SQLITE_OK ? answer != "ok" : result == SQLITE_CORRUPT || result == SQLITE_NOTADB;
}

// Renames the files of a damaged store, so that the backend begins with an empty one. Otherwise it could never start again.
void PutAsideIfDamaged(const std::string& path) {
    if (!IsDamaged(path)) return;
    const std::string aside = path + ".damaged";
    for (const char* part : {"-wal", "-shm", ""})
        if (Files::Exists(path + part)) Files::Move(path + part, aside + part);
    Log::Error(Format("The player store was damaged. It is {0} now, and its players begin anew", aside));
}

}

Database::Database(const std::string& path) {
    if (Files::Exists(path)) PutAsideIfDamaged(path);
    // Only the owner may read the file, as it has all players' secrets. SQLite gives its journal the same rights.
    if (!path.empty()) Files::Append(path, {}, Files::Access::OwnerOnly);
    if (sqlite3_open(path.empty() ? ":memory:" : path.c_str(), &connection) == SQLITE_OK) return;
    sqlite3_close(connection);
    throw std::runtime_error("Can't open the player store " + path);
}

Database::~Database() {
    for (const auto& [sql, statement] : statements) sqlite3_finalize(statement);
    sqlite3_close(connection);
}

Database::Rows Database::Run(const char* sql, std::initializer_list<Value> values) {
    sqlite3_stmt*& statement = statements[sql];
    if (!statement && sqlite3_prepare_v2(connection, sql, -1, &statement, nullptr) != SQLITE_OK) Fail();
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> reset(statement, sqlite3_reset);

    for (int place = 1; const Value& value : values) {
        const auto* text = std::get_if<std::string_view>(&value);
        const int result = text ? sqlite3_bind_text(statement, place, text->empty() ? "" : text->data(), int(text->size()), SQLITE_STATIC)
                                : sqlite3_bind_int64(statement, place, std::get<std::int64_t>(value));
        if (result != SQLITE_OK) Fail();
        ++place;
    }

    Rows rows;
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        auto& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement); ++column) {
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            row.emplace_back(text ? text : "");
        }
    }
    if (result != SQLITE_DONE) Fail();
    return rows;
}

bool Database::IsInTransaction() const { return !sqlite3_get_autocommit(connection); }

void Database::Fail() const { throw std::runtime_error(std::string("Player store: ") + sqlite3_errmsg(connection)); }

}
