/*
 * Carries out the life cycle of objects and the throwing and reporting of errors. Finish links a
 * new object to its holder, Retire ends its life and queues the holder, and FreeRetired deletes
 * what is queued. In between, the object's Watch tells Refs whether it is still alive.
 */
#include "engine/core/Object.h"

#include "engine/core/Log.h"
#include "engine/core/Routine.h"

#include <stdexcept>

namespace Com::Velquor {

namespace {

List<Held*>& Retired() {
    static auto& retired = *new List<Held*>;
    return retired;
}

}

void Throw(std::string what) { throw std::runtime_error(what); }

void ThrowEmpty(const char* user) {
    const std::string_view function = user;
    const auto start = function.find("T = ");
    if (start == function.npos) Throw(std::string(function));
    // Cuts the type name out of the function's signature: "[T = Door]" gives "Door".
    Throw("Use of an empty reference to " + std::string(function.substr(start + 4, function.find_last_of(']') - start - 4)));
}

void ThrowRange(std::int64_t index, int count) {
    throw std::out_of_range("Index " + std::to_string(index) + " is outside a list of " + std::to_string(count));
}

void ReportException() noexcept {
    try {
        // Throws the current exception again, so that the handlers below can tell its type.
        throw;
    } catch (const std::exception& exception) {
        Log::Write({LogKind::Exception, exception.what()});
    } catch (...) {
        Log::Write({LogKind::Exception, "Unknown exception"});
    }
}

void Watch::Free(Life* life) noexcept { delete life; }

Object::~Object() {
    if (watch) EndLife();
}

const Watch& Object::GetWatch() const {
    if (!watch.life) watch.life = new Watch::Life;
    return watch;
}

void Object::EndLife() {
    // An object that never had a Ref or delegate has no `Life` yet. To save memory, all such objects share this ended one.
    static Watch::Life& unwatched = *new Watch::Life{.isOn = false};
    // Sharing the ended Life also means that a later GetWatch finds it and doesn't create a new
    // one that is on.
    if (!watch.life) ++(watch.life = &unwatched)->users;
    Watch::Life& life = *watch.life;
    if (std::exchange(life.isOn, false) && life.hasRoutines) Routines::StopAllOf(watch);
}

void Creation::Finish(Object& made, Held* holder) {
    // Set before OnCreated, so that PtrTo works in there.
    made.holder = holder;
    made.OnCreated();
}

Keeper Creation::KeeperOf(const Object& object) {
    // Keeper's constructor takes over a use without counting it, so it is counted here.
    if (object.holder) ++object.holder->users;
    return Keeper(object.holder);
}

void Creation::Retire(Object& object, Held* holder) {
    // Cleared first, so that PtrTo can't hand out a new Ptr to an object that is ending.
    object.holder = nullptr;
    object.EndLife();
    Retired().Add(holder);
}

// Each holder leaves the list before it is deleted, so a destructor may retire further objects,
// and the loop frees those too.
void Creation::FreeRetired() {
    while (!Retired().IsEmpty()) delete Retired().TakeLast();
}

}
