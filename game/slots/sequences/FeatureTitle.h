#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Changes the texts of a message that announces a feature if the player has bought the feature. The heading then says "YOUR FREE SPINS" in
// place of "YOU WON". The caption names what he has bought besides the spins, or else wishes him good luck.
class FeatureTitle : public Component {
public:
    // Changes the message's heading and caption if the player has bought the feature. Call this once the message has its usual texts.
    void Announce(const BaseSlotsMachineView& machine);
    // Restores the usual texts. Call this before the message is filled anew.
    void Reset();

private:
    void Replace(const Ref<Label>& label, std::string text);

    List<std::pair<Ref<Label>, std::string>> replaced;

    std::string boughtKey;
    // Whether the caption names what the bought offer gives beside the spins, such as a multiplier of all wins. False if another text of
    // the message already names it.
    bool saysGift = true;
    Ref<Label> captionText;

    OPTIONAL(captionText)
    FIELDS(FeatureTitle, Component, boughtKey, saysGift, captionText)
};

}
