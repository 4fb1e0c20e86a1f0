#include "game/lobby/whatsnew/NewGamesModalPopup.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/scene/ControlExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/UIEvents.h"

namespace Com::Velquor::Corvane {

COMPONENT(NewGamesModalPopup)

bool NewGamesModalPopup::IsValidComponent() { return Base::IsValidComponent() && DynamicsTexts().All(RichTextExtensions::IsDynamicText); }

List<Ref<Label>> NewGamesModalPopup::DynamicsTexts() const {
    return List<Ref<Label>>{titleText, bodyText, primaryText}.Where([](const Ref<Label>& label) { return bool(label); });
}

void NewGamesModalPopup::Populate(const ModalPopupOptions& options) {
    Callback = options.resultCallback;
    OptionalParams = options.optionalParams;
    cta->OnClick().Add({this, &NewGamesModalPopup::OnAction});
    titleText->SetText(options.title);
    primaryText->SetText(options.confirmText);
    if (bodyText) bodyText->SetText(options.content);
    closeButton->OwnerSceneObject().SetActive(options.showCloseButton);
}

void NewGamesModalPopup::OnAction() {
    AudioUtils::PlayHappyButtonSound();
    CloseWith(ModalPopupResultCode::PrimaryAction);
}

void NewGamesModalPopup::CloseWith(int result) {
    GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
    Hide(true);
    Callback(result, OptionalParams);
}

}
