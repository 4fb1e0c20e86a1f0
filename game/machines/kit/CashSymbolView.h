#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

// A symbol with an amount of coins on it, which may stay over a spinning reel until its coins are collected. Wins don't highlight it. Its
// template is "cashSymbol".
class CashSymbolView : public BaseReelSymbolComponent {
public:
    // Shows an amount or a jackpot on the symbol. `text` is the amount in plain digits, which appears in its short form ("10K"), the name
    // of the jackpot, or empty.
    void SetValue(const std::string& text);

    // Highlights the symbol, which grows and glows for a moment.
    void Hold();
    void ToggleEnlarged(bool isEnlarged, Delegate<void()> done = {});
    // Removes the amount and the highlight, once the coins are collected.
    void Empty();

    void ToggleHighlight(bool, std::string_view = {}, float = 1) override {}
    void OnReturnedToPool() override;

private:
    Tween growth, flash;

    Ref<Label> valueText;
    Ref<Image> glow;
    // The part of the symbol that grows while it is highlighted.
    Ref<SceneObject> content;

    FIELDS(CashSymbolView, BaseReelSymbolComponent, valueText, glow, content)
};

}
