#pragma once
#include "framework/ui/popups/IModalPopupView.h"
#include "framework/ui/screens/BaseUIScreen.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// An announcement with a picture and a single button.
class NewGamesModalPopup : public WindowOf<BaseUIScreen>, public IModalPopupView {
public:
    std::string ScreenName() const override { return "NewGamesModal"; }
    bool IsVisible() const override { return BaseUIScreen::IsVisible(); }
    void ToggleVisibility(bool isVisible) override { BaseUIScreen::ToggleVisibility(isVisible); }
    void Destroy() override { BaseUIScreen::Destroy(); }
    bool ForceHorizontal() const override { return forceHorizontal; }
    List<Ref<Label>> DynamicsTexts() const override;

    void Populate(const ModalPopupOptions& options) override;
    void Close() override { CloseWith(ModalPopupResultCode::Close); }

protected:
    bool IsValidComponent() override;

private:
    void OnAction();
    void CloseWith(int result);

    ModalPopupCallback Callback;
    JsonValue OptionalParams;

    Ref<Label> titleText, primaryText, bodyText;
    Ref<Button> cta;
    bool forceHorizontal = true;

    OPTIONAL(bodyText)
    FIELDS(NewGamesModalPopup, WindowOf<BaseUIScreen>, titleText, primaryText, bodyText, cta, forceHorizontal)
};

}
