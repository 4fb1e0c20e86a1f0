#pragma once
#include "framework/core/config/ConfigRecords.h"

// A table is found by the class of its rows, so each has one of its own even where it adds nothing.
#define PLAIN_ROW(Name, BaseRow)                                                                                                           \
    struct Name : BaseRow {                                                                                                                \
        FIELDS(Name, BaseRow)                                                                                                              \
    };
