#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Settles what has ended for the calling player, such as a season, and begins what comes next:
//
//     const DueHook passSeasons(BeginSeasonIfDue);
//
// They run before all that he asks for, so everything else finds his documents as they are now. Mostly nothing has ended: look with `Peek`.
struct DueHook : Registered<DueHook> {
    explicit DueHook(void (*settle)(Call&)) : settle(settle) {}
    void (*settle)(Call&);
};

inline void SettleWhatIsDue(Call& call) {
    for (const DueHook* hook : DueHook::All()) hook->settle(call);
}

}
