#pragma once
#include "engine/core/List.h"
#include <optional>
#include <string>
#include <string_view>

namespace Com::Velquor::Server {

// A failure that a developer or a test has ordered.
struct Fault {
    enum class Kind {
        Http,    // status 500; nothing runs
        Silence, // no answer; nothing runs
        Code,    // a result code: of the entry that matches, or without `match` of the whole batch
        Lose,    // the request runs, but its answer never comes
        Cut,     // it runs, and the connection breaks halfway through the answer
        Damage,  // it runs, and the answer comes garbled
        Echo     // a batch runs, and its entries come back changed
    };

    Kind kind;
    int code = 0;
    std::string match; // a part of an entry or of a path; empty means any batch
    int times = 1;
};

struct Faults {
    // Uses up the first fault of one of these kinds that names a part of `subject`, or names nothing while `isBatch`.
    std::optional<Fault> Take(std::initializer_list<Fault::Kind> kinds, std::string_view subject, bool isBatch);

    List<Fault> pending;
    double delaySeconds = 0;
    std::string requiredConfigVersion, requiredLocalizationVersion;
    bool refusesSockets = false, mutesPong = false;
};

}
