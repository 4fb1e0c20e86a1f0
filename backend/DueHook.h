#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Settles what has ended for the calling player, such as a season, and begins what comes next:
//
//     const DueHook passSeasons(BeginSeasonIfDue);
//
// They run before all that he asks for, so everything else finds his documents as they are now. Mostly nothing has ended: look with `Peek`.
// What one of them changes before it throws is undone; the others go on, and so does he.
struct DueHook : Registered<DueHook> {
    explicit DueHook(void (*settle)(Call&)) : settle(settle) {}
    void (*settle)(Call&);
};

// Accepts what has been done so far, so call it before you `Get` a document to change.
inline void SettleWhatIsDue(Call& call) {
    PlayerStore& store = call.Core().Store();
    store.Accept();
    for (const DueHook* hook : DueHook::All())
        if (Guarded([&] { hook->settle(call); })) store.Accept();
        else store.Undo();
}

}
