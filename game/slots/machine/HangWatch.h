#pragma once
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Selectable;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;
class Holds;

// Looks at a machine once a second. One that gets no further, while the player has nothing to press and no reply is on its way, ends in the
// error popup: the restart takes the game up from the backend's record, whatever it was that the machine could not make sense of.
class HangWatch : public Object {
public:
    // Seconds without progress; the shorter one holds for reels that have their result.
    static constexpr int Patience = 60, PatienceWithReels = 15;

    // The controls that can be used now belong to the cabinet: no feature waits for them.
    void Begin(Ref<BaseSlotsMachineView> watched, Ref<Holds> itsHolds);
    void End() { watching.Stop(); }
    void NoteProgress() { stalledSeconds = 0; }
    // Besides the cabinet's own controls.
    bool HasSomethingToPress() const;

private:
    Routine Watch();
    // The patience that what it waits for deserves; none while that is the player or the network.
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
