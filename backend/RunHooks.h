#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Runs all hooks of one class: `RunHooks(call, &BatchReplyHook::fill, reply)` calls `fill` of each `BatchReplyHook`. If a hook throws, only
// its own changes are undone, and the others still run.
// Call this before you `Get` a document to change: it calls `PlayerStore::Accept`, after which changes through an older pointer would not
// be stored.
template <class Hook, class Function, class... A> void RunHooks(Call& call, Function Hook::*function, A&... arguments) {
    PlayerStore& store = call.Core().Store();
    store.Accept();
    for (const Hook* hook : Hook::All())
        if (Guarded([&] { (hook->*function)(call, arguments...); })) store.Accept();
        else store.Undo();
}

}
