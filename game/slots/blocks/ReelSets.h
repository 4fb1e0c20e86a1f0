#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// The lists of reels that a machine changes between, each with the `parent` that they stand in and the `frame` that is shown with them.
// Sets that share their reels are layouts: the reels move. A plain member of its view, filled in PopulateReels.
class ReelSets {
public:
    explicit ReelSets(BaseSlotsMachineView& machine) : machine(machine) {}

    // Reels that exist, such as the machine's own.
    void Add(std::string name, ReelViews reels, Ref<SceneObject> parent, Ref<SceneObject> frame);
    // Makes new reels for the mode of `logic`.
    void Add(std::string name, const ISlotsLogicController& logic, Ref<SceneObject> parent, Ref<SceneObject> frame);
    // A mode that lists its reels once for each height: an equal share for each parent, as the sets `name`0, `name`1, …
    void AddGroups(const std::string& name, const ISlotsLogicController& logic, const List<Ref<SceneObject>>& parents,
                   const List<Ref<SceneObject>>& frames);

    // Makes it the machine's `Reels` and its frame, if it has one, the only one shown, and lays the results renderer over its parent.
    void Use(std::string_view name);
    // The set called like the mode. A mode without one goes on with the last.
    void Use(MachineMode mode);
    const std::string& InUse() const { return inUse; }
    const ReelViews& operator[](std::string_view name) const { return sets[name].reels; }

private:
    struct Set {
        ReelViews reels;
        Ref<SceneObject> parent, frame;
    };

    void Reparent(const Set& set);

    BaseSlotsMachineView& machine;
    Dictionary<std::string, Set> sets;
    std::string inUse;
};

}
