#include "backend/persistence/Database.h"
#include "engine/core/files/Files.h"
#include <memory>
#include <sqlite3.h>
#include <stdexcept>

namespace Com::Velquor::Server {

Database::Database(const std::string& path) {
    // All players' secrets are in it. The library gives its journal the same rights.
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
