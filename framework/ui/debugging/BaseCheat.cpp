/*
 * Fills a cheat with all three parts or leaves it empty, and can later disable it while its name
 * stays readable through Cheat().
 */
#include "framework/core/GameEngine.h"
#include "framework/ui/debugging/IDebugConsole.h"

namespace Com::Velquor::Pelmont {

BaseCheat::BaseCheat(std::string name, Pelmont::CheatCommand command, std::string help) {
    if (name.empty() || !command || help.empty()) {
        GameEngine::LogError("Invalid cheat");
        return;
    }
    cheat = std::move(name);
    cheatCommand = std::move(command);
    cheatHelp = std::move(help);
}

void BaseCheat::Destroy() {
    cheatCommand = {};
    cheatHelp.clear();
}

}
