#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enum.h"
#include "engine/core/JsonValue.h"

#include <string>

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Pelmont {

struct ModalPopupResultCode {
    static constexpr int Close = 0;
    static constexpr int PrimaryAction = 1;
    static constexpr int SecondaryAction = 2;
};

ENUM(UIScreenSizeEnum, Auto, Small, Medium, Large, Fullscreen)

using ModalPopupCallback = Delegate<void(int resultCode, const JsonValue& optionalParams)>;

// What a modal popup says and does: `{.title = title, .content = text, .confirmText = ok, .resultCallback = {this, &View::OnAnswer}}`.
struct ModalPopupOptions {
    std::string title;
    std::string content;
    std::string confirmText; // a button without a text is hidden
    std::string cancelText;
    ModalPopupCallback resultCallback;
    bool showCloseButton = false;
    JsonValue optionalParams; // passed to the popup's callback together with the player's answer
    bool placeOnTop = true;
    bool staysOnTop = false; // for a question that must be answered before anything else: no later screen covers it
    UIScreenSizeEnum size = UIScreenSizeEnum::Auto;
    bool secondaryButtonClosePopup = true;
    bool showImmediately = true; // unused, as no popup ever waits for another
};

// A message box. Destroying it calls no callback.
class IModalPopupView {
public:
    virtual ~IModalPopupView() = default;

    virtual bool IsVisible() const = 0;
    virtual bool ForceHorizontal() const = 0;
    virtual void Populate(const ModalPopupOptions& options) = 0;
    virtual void ToggleVisibility(bool isVisible) = 0;
    virtual void Destroy() = 0;
    virtual List<Ref<Label>> DynamicsTexts() const = 0;
};

}
