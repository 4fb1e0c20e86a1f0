#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Stands on the heading of a message that announces a feature. What the player has paid for he hasn't won, so it says "YOUR FREE SPINS" in
// place of "YOU WON", and its caption what he bought with them.
class FeatureTitle : public Component {
public:
    // Call it once the message has its words.
    void Announce(const BaseSlotsMachineView& machine);
    // Call it before the message is filled anew.
    void Reset();

private:
    void Replace(const Ref<Label>& label, std::string text);

    List<std::pair<Ref<Label>, std::string>> replaced;

    std::string boughtKey;
    // Whether the caption says what he bought with the spins. Off if the message says it elsewhere.
    bool saysGift = true;
    Ref<Label> captionText;

    OPTIONAL(captionText)
    FIELDS(FeatureTitle, Component, boughtKey, saysGift, captionText)
};

}
