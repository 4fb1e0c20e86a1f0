#pragma once

#include "engine/ui/graphics/Label.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;
class BaseSlotsMachineView;

// Shows gold and words of praise around what a feature has won: the larger the win, the more. Shows nothing if a coin shower has already
// celebrated the same sum, and no praise if the player has already read the same words during the feature.
class SpoilsView : public Component {
public:
    // For a message that says what a feature has won. If the message has a SpoilsView, that shows gold and words of praise around the sum.
    static void ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings);
    // Shows the heaps of gold and the words of praise without a message, for a feature that ends without one.
    void Tell(Ref<BaseSlotsMachineView> machineView, std::int64_t won);
    bool HasPraise() const { return !verdict->Text().empty(); }

protected:
    // Chooses the gold and the words only when the message appears, as they depend on what was celebrated until then.
    void OnEnable() override { Choose(); }

private:
    void Choose();

    // The machine that has paid the win. `Choose` sets it to null, so that a second call for the same win changes nothing.
    Ref<BaseSlotsMachineView> machine;
    std::int64_t winnings = 0;

    List<Ref<SceneObject>> tiers;
    // `tiers` are heaps of gold, and `tierLevels` says for each how large a win must be to show it.
    List<int> tierLevels;
    Ref<Label> verdict;

    FIELDS(SpoilsView, Component, tiers, tierLevels, verdict)
};

}
