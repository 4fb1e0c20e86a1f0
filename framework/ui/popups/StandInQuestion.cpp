/*
 * Builds a yes-or-no question out of the general modal popup and reduces its result code to a
 * bool.
 */
#include "framework/ui/popups/StandInQuestion.h"

#include "framework/core/GameEngine.h"
#include "framework/ui/screens/IUIManager.h"

namespace Com::Velquor::Pelmont {

void AskAsStandIn(std::string_view questionKey, Delegate<void(bool)> onAnswer) {
    const Ref<IUIManager> ui = GameEngine::UIManager();
    // Only the primary button means yes. `SecondaryAction` and `Close` both arrive as false, so a
    // caller can't tell a refusal from a dismissal.
    const auto answer = [onAnswer](int result, const JsonValue&) { onAnswer(result == ModalPopupResultCode::PrimaryAction); };
    // `showCloseButton` keeps its default of false, so the player gets just the two answers.
    ui->ShowModalPopup("ModalPopups/ModalCanvas", {.title = GameEngine::GetLocalizedString("StandInQuestionTitle"),
                                                   .content = GameEngine::GetLocalizedString(questionKey),
                                                   .confirmText = GameEngine::GetLocalizedString("StandInQuestionAllow"),
                                                   .cancelText = GameEngine::GetLocalizedString("StandInQuestionDeny"),
                                                   .resultCallback = {ui.Get(), answer}});
}

}
