#pragma once
#include "engine/core/JsonValue.h"

namespace Com::Velquor {

// Rows of a configuration table that are made by code when the content is built. A row in the content files with the same "Id" replaces one
// of these.
struct DefaultRows {
    using Maker = List<JsonValue> (*)();

    // Adds rows to the table: those that `make` returns. Call this in the initializer of a static variable.
    static bool Register(const char* table, Maker make) {
        All().Add({table, make});
        return true;
    }

    static List<DefaultRows>& All() {
        static auto& all = *new List<DefaultRows>;
        return all;
    }

    const char* table;
    Maker make;
};

}
