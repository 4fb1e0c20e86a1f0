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

    // Remembers the controls that are on now as the cabinet's own. Only others, which come later, can mean that a feature waits for the
    // player.
    void Begin(Ref<BaseSlotsMachineView> watched, Ref<Holds> itsHolds);
    void End() { watching.Stop(); }
    void NoteProgress() { stalledSeconds = 0; }
    // Whether a control is on that is none of the cabinet's own.
    bool HasSomethingToPress() const;

private:
    Routine Watch();
    // How many seconds the machine may take for what it waits for now; none if that is the player or the network.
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
