#pragma once
#include "engine/core/JsonValue.h"

namespace Com::Velquor {

// Rows that code gives the cook for a table of the configuration. A row of the same "Id" in the content wins over one of these.
struct DefaultRows {
    using Maker = List<JsonValue> (*)();

    // Call it in the initializer of a static variable.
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
