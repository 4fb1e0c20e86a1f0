/*
 * Replaces the keys of a message box by localized texts and opens the box; the first overload
 * looks up the content and leaves the rest to the second.
 */
#include "game/notifications/MessageBox.h"

#include "framework/core/GameEngine.h"
#include "framework/ui/screens/IUIManager.h"

namespace Com::Velquor::Corvane {

Ref<IModalPopupView> ShowMessageBox(ModalPopupOptions keys, const std::string& assetId) {
    // This needs its own statement before the call, because the call moves `keys` away.
    std::string content = keys.content.empty() ? "" : GameEngine::GetLocalizedString(keys.content);
    return ShowMessageBox(std::move(content), std::move(keys), assetId);
}

Ref<IModalPopupView> ShowMessageBox(std::string content, ModalPopupOptions keys, const std::string& assetId) {
    for (std::string* text : {&keys.title, &keys.confirmText, &keys.cancelText})
        if (!text->empty()) *text = GameEngine::GetLocalizedString(*text);
    keys.content = std::move(content);
    return GameEngine::UIManager()->ShowModalPopup(assetId, keys);
}

}
