#pragma once
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Selectable;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;
class Holds;

// Checks once a second whether the machine makes progress. If it makes none for a while, although it waits neither for the player nor for a
// reply, a popup lets the player restart the client. The machine then goes on from the record on the server.
class HangWatch : public Object {
public:
    // How many seconds the machine may make no progress before it counts as hanging. `PatienceWithReels` is the limit if reels still turn
    // although they have their result.
    static constexpr int Patience = 60, PatienceWithReels = 15;

    // Starts to watch whether the machine makes progress. Remembers which controls can be pressed now. If others appear later, a feature
    // may be waiting for the player, which is no standstill.
    void Begin(Ref<BaseSlotsMachineView> watched, Ref<Holds> itsHolds);
    void End() { watching.Stop(); }
    void NoteProgress() { stalledSeconds = 0; }
    // Whether the player can press a control that wasn't there when `Begin` was called.
    bool HasSomethingToPress() const;

private:
    Routine Watch();
    // How many seconds the machine may go on waiting without progress. Empty if it waits for the player or the network.
    std::optional<int> Look();
    bool WaitsForPlayer() const;
    void GiveUp() const;

    Ref<BaseSlotsMachineView> machine;
    Ref<Holds> holds;
    List<Ref<Selectable>> furniture;
    std::string lastSeen;
    int stalledSeconds = 0;
    Running watching;
};

}
