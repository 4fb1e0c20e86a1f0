#include "game/lobby/windows/LobbyWindow.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

const LobbyWindow::Hooks* LobbyWindow::Of(std::string_view name) {
    if (const auto* window = Latest([&](const LobbyWindow* one) { return one->name == name; })) return &window->hooks;
    GameEngine::LogError("No feature has a lobby window [{0}]", name);
    return nullptr;
}

bool LobbyWindow::IsAvailable(std::string_view name) {
    const Hooks* hooks = Of(name);
    return hooks && (!hooks->isActive || hooks->isActive());
}

}
