#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

// A symbol that carries money, and may stay over a turning reel until that is collected. Wins never light it: its highlight says that it
// is held. Its template is "cashSymbol".
class CashSymbolView : public BaseReelSymbolComponent {
public:
    // Plain digits, which are shown in the short form, the name of a jackpot, or nothing.
    void SetValue(const std::string& text);

    // It grows for a moment and glows.
    void Hold();
    void ToggleEnlarged(bool isEnlarged, Delegate<void()> done = {});
    // Shows that its money has left.
    void Empty();

    void ToggleHighlight(bool, std::string_view = {}, float = 1) override {}
    void OnReturnedToPool() override;

private:
    Tween growth, flash;

    Ref<Label> valueText;
    Ref<Image> glow;
    // The part that grows.
    Ref<SceneObject> content;

    FIELDS(CashSymbolView, BaseReelSymbolComponent, valueText, glow, content)
};

}
