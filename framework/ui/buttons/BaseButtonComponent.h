#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Pelmont {

ENUM(ButtonSound, None, Button, Toggle, Next, Close, Happy, Sad)

// Gives the button on the same object its click sound and its text.
class BaseButtonComponent : public BaseViewComponent {
public:
    static void Play(ButtonSound sound);

    Ref<Velquor::Button> Button() const;
    // Writes the text on the labels that were visible when the button first appeared. Any others keep the text that they have.
    void SetButtonText(std::string_view text);

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;

private:
    void OnButtonClick() { Play(sound); }

    List<Ref<Label>> texts;

    ButtonSound sound = ButtonSound::None;

    FIELDS(BaseButtonComponent, BaseViewComponent, sound)
};

// A button with an on and an off look. Its owner says which shows.
class ToggleButton : public BaseButtonComponent {
public:
    void Toggle(bool on);

private:
    List<Ref<SceneObject>> inactiveGraphics;
    List<Ref<SceneObject>> activeGraphics;

    FIELDS(ToggleButton, BaseButtonComponent, inactiveGraphics, activeGraphics)
};

}
