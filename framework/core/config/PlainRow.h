#pragma once
#include "framework/core/config/ConfigRecords.h"

// Declares a row class that adds nothing to its base. A table is found by the class of its rows, so each table needs one of its own.
#define PLAIN_ROW(Name, BaseRow)                                                                                                           \
    struct Name : BaseRow {                                                                                                                \
        FIELDS(Name, BaseRow)                                                                                                              \
    };
