#pragma once
#include "engine/core/Geometry.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// A button in another player's profile, such as for promoting him in the clan.
class PlayerProfileButton : public BaseViewComponent {
public:
    struct Params {
        std::string locKey;
        Delegate<void()> action;
        Color color;
    };

    static constexpr Color PromoteColor{173 / 255.f, 0, 1, 1}, KickColor{1, 0, 0, 1}, DemoteColor = KickColor;

    // Fills a button for each action, and hides the other buttons.
    static void SetupButtons(const List<Ref<PlayerProfileButton>>& buttons, const List<Params>& actions);
    void Populate(const Params& params);

private:
    Ref<Label> label;
    Ref<Button> button;
    Ref<Image> backgroundImage;

    FIELDS(PlayerProfileButton, BaseViewComponent, label, button, backgroundImage)
};

}
