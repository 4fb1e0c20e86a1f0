#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// The sets of reels between which a machine switches, such as a larger one for free games. The reels of a set are children of its `parent`,
// and its `frame` is shown with them. Two sets can share reels, which then move from one parent to the other. Make it a plain member of the
// machine's view, and fill it in PopulateReels.
class ReelSets {
public:
    explicit ReelSets(BaseSlotsMachineView& machine) : machine(machine) {}

    // Adds reels that exist already, such as the machine's own.
    void Add(std::string name, ReelViews reels, Ref<SceneObject> parent, Ref<SceneObject> frame);
    // Makes new reels as the configuration of `logic` describes them, and adds them.
    void Add(std::string name, const BaseSlotsLogicController& logic, Ref<SceneObject> parent, Ref<SceneObject> frame);
    // For a machine whose window can have several heights, and whose configuration lists all reels again for each height. Makes the reels
    // of each height a set of its own, with one of the `parents` and `frames`. The sets are named `name`0, `name`1, …
    void AddGroups(const std::string& name, const BaseSlotsLogicController& logic, const List<Ref<SceneObject>>& parents,
                   const List<Ref<SceneObject>>& frames);

    // Makes this set the machine's `Reels`, shows only its frame, and moves the results renderer over it. A set without a frame leaves the
    // frames as they are.
    void Use(std::string_view name);
    // Uses the set that is named after the mode. If there is none, the present set stays.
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
