#pragma once

#include "engine/ui/graphics/Label.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;
class BaseSlotsMachineView;

// The gold and the praise around what tells the win of a whole feature. They grow with its win, by the levels of the machine's win
// messages. There are none after a coin shower that has counted the same sum, and no praise that a part of it has had already.
class SpoilsView : public Component {
public:
    // Does nothing if the message has no SpoilsView.
    static void ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings);
    // For a feature that ends without such a message.
    void Tell(Ref<BaseSlotsMachineView> machineView, std::int64_t won);
    bool HasPraise() const { return !verdict->Text().empty(); }

protected:
    // Chooses only when the message appears, as some features count up their last win after their sequence has started.
    void OnEnable() override { Choose(); }

private:
    void Choose();

    Ref<BaseSlotsMachineView> machine; // until it has chosen
    std::int64_t winnings = 0;

    List<Ref<SceneObject>> tiers;
    // The level from which each tier shows.
    List<int> tierLevels;
    Ref<Label> verdict;

    FIELDS(SpoilsView, Component, tiers, tierLevels, verdict)
};

}
