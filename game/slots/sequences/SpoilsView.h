#pragma once

#include "engine/ui/graphics/Label.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;

// The gold and the praise around the message that ends a feature. They grow with its win, by the levels of the machine's win messages.
class SpoilsView : public Component {
public:
    // Nothing for a sequence without spoils.
    static void ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings);

private:
    List<Ref<SceneObject>> tiers;
    // The level from which each tier shows.
    List<int> tierLevels;
    Ref<Label> verdict;

    FIELDS(SpoilsView, Component, tiers, tierLevels, verdict)
};

}
