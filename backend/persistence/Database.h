#pragma once
#include <cstdint>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Com::Velquor::Server {

// An SQLite file. Each statement is prepared once, values are bound and never written into the SQL text, and a failure throws.
class Database {
public:
    using Value = std::variant<std::string_view, std::int64_t>;
    using Rows = std::vector<std::vector<std::string>>;

    explicit Database(const std::string& path); // empty: in memory
    Database(const Database&) = delete;
    ~Database();

    // Runs one SQL statement. `sql` must be a literal, as its address is the key under which the prepared statement is kept.
    Rows Run(const char* sql, std::initializer_list<Value> values = {});
    bool IsInTransaction() const;

private:
    [[noreturn]] void Fail() const;

    sqlite3* connection = nullptr;
    std::map<const char*, sqlite3_stmt*> statements;
};

}
