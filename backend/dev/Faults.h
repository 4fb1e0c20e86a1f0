#pragma once
#include "engine/core/List.h"
#include <optional>
#include <string>
#include <string_view>

namespace Com::Velquor::Server {

// A failure that a developer or a test has ordered.
struct Fault {
    enum class Kind {
        Http,    // the request doesn't run, and is answered with status 500
        Silence, // the request doesn't run, and no answer comes
        Code,    // the request that contains `match` doesn't run, but fails with `code`; without `match`, a whole batch does
        Lose,    // the request runs, but its answer never comes
        Cut,     // the request runs, but the connection breaks halfway through the answer
        Damage,  // the request runs, but its answer comes garbled
        Echo     // the batch runs, but one of the entries that its answer repeats is wrong
    };

    Kind kind;
    int code = 0;
    std::string match; // a text in the path or the batch of the request that the fault strikes; if empty, it strikes the next batch
    int times = 1;
};

struct Faults {
    // Finds the first pending fault of one of these kinds whose `match` is part of `subject`, and uses it up. A fault without `match` fits
    // every batch.
    std::optional<Fault> Take(std::initializer_list<Fault::Kind> kinds, std::string_view subject, bool isBatch);

    List<Fault> pending;
    double delaySeconds = 0;
    std::string requiredConfigVersion, requiredLocalizationVersion;
    bool refusesSockets = false, mutesPong = false;
};

}
