#pragma once
#include "backend/RunHooks.h"

namespace Com::Velquor::Server {

// Settles what has ended for the calling player, such as a season, and begins what comes next:
//
//     const DueHook passSeasons(BeginSeasonIfDue);
//
// All DueHooks run before any request of the player, so that other code finds his documents up to date. Mostly nothing has ended, so look
// with `Peek` first, which writes nothing.
struct DueHook : Registered<DueHook> {
    explicit DueHook(void (*settle)(Call&)) : settle(settle) {}
    void (*settle)(Call&);
};

// Runs all DueHooks. Call it before you `Get` a document to change, as changes through an older pointer wouldn't be stored (see
// `RunHooks`).
inline void SettleWhatIsDue(Call& call) { RunHooks(call, &DueHook::settle); }

}
