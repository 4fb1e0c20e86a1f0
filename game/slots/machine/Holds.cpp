#include "game/slots/machine/Holds.h"

#include "engine/core/Clock.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

Delegate<void()> Holds::Open(const char* reason, Delegate<void()> step, Waits waits) {
    const auto entry = Create<Entry>(Entry{reason, std::move(step), waits});
    open.Add(entry);
    if (!watching) watching = Start(WatchOver());
    return {this, [this, entry] { Close(entry); }};
}

bool Holds::WaitsForPlayer() const {
    return open.Any([](const Ptr<Entry>& entry) { return entry->waits == Waits::ForPlayer; });
}

void Holds::NoteProgress() {
    for (const Ptr<Entry>& entry : open) entry->age = 0;
}

void Holds::NotePlayersTurn() {
    for (const Ptr<Entry>& entry : open)
        if (entry->waits == Waits::ForPlayer) entry->age = 0;
}

void Holds::Abandon() {
    isAbandoned = true;
    watching.Stop();
}

void Holds::Close(Ptr<Entry> entry) {
    if (isAbandoned) return;
    if (!open.Remove(entry)) return GameEngine::LogError("The hold [{0}] was answered twice", entry->reason);
    if (!IsOpen()) onFreed();
    std::exchange(entry->step, nullptr)();
}

Routine Holds::WatchOver() {
    while (IsOpen() && !isAbandoned) {
        co_await NextFrame{};
        for (const Ptr<Entry>& entry : open) {
            const double before = std::exchange(entry->age, entry->age + Clock::DeltaTime());
            if (before < PatienceSeconds && entry->age >= PatienceSeconds)
                GameEngine::LogError("The machine is still held by [{0}]", entry->reason);
        }
        // Apart from this list, only the callback from `Open` shares the entry. If the list is its only user, the callback is gone.
        const Ptr<Entry> lost = open.Find([](const Ptr<Entry>& entry) { return entry.GetKeeper().Get()->users == 1; });
        if (!lost) continue;
        GameEngine::LogError("The hold [{0}] was let go without an answer", lost->reason);
        Close(lost);
    }
}

}
