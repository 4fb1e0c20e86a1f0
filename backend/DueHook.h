#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Settles what has ended for the calling player, such as a season, and begins what comes next:
//
//     const DueHook passSeasons(BeginSeasonIfDue);
//
// All DueHooks run before any request of the player, so that other code finds his documents up to date. Mostly nothing has ended, so look
// with `Peek` first, which writes nothing. If a hook throws, only its own changes are undone, and the request still runs.
struct DueHook : Registered<DueHook> {
    explicit DueHook(void (*settle)(Call&)) : settle(settle) {}
    void (*settle)(Call&);
};

// Runs all DueHooks. Call this before you `Get` a document to change: it calls `PlayerStore::Accept`, after which changes through an older
// pointer would not be stored.
inline void SettleWhatIsDue(Call& call) {
    PlayerStore& store = call.Core().Store();
    store.Accept();
    for (const DueHook* hook : DueHook::All())
        if (Guarded([&] { hook->settle(call); })) store.Accept();
        else store.Undo();
}

}
