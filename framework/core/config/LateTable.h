#pragma once
#include "engine/core/Enlisted.h"

namespace Com::Velquor::Pelmont {

// A large table that the start-up can do without: its rows are read when somebody first asks for its owner, which has no after-load hook.
// A static object beside the table's declaration: `const LateTable symbols("SlotsSymbol");`
struct LateTable : Enlisted<LateTable> {
    explicit LateTable(const char* name) : name(name) {}
    const char* name;
};

}
