#include "game/notifications/MessageBox.h"

#include "framework/core/GameEngine.h"
#include "framework/ui/screens/IUIManager.h"

namespace Com::Velquor::Corvane {

Ref<IModalPopupView> ShowMessageBox(ModalPopupOptions keys, const std::string& assetId) {
    for (std::string* text : {&keys.title, &keys.content, &keys.confirmText, &keys.cancelText})
        if (!text->empty()) *text = GameEngine::GetLocalizedString(*text);
    return GameEngine::UIManager()->ShowModalPopup(assetId, keys);
}

}
