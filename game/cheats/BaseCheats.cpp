/*
 * Passes a feature's commands and shortcuts on to the console and notes their names, so that
 * `Destroy` can take away just these.
 */
#include "game/cheats/BaseCheats.h"

namespace Com::Velquor::Corvane {

void BaseCheats::RegisterCheat(const std::string& cheat, CheatCommand command, const std::string& helpMsg) {
    console->RegisterCheat(cheat, std::move(command), helpMsg);
    cheatsStrings.Add(cheat);
}

void BaseCheats::CreateShortcut(const std::string& shortcut, const std::string& command, std::optional<Color> color) {
    console->RegisterShortcut(shortcut, command, color);
    shortcutsStrings.Add(shortcut);
}

void BaseCheats::Destroy() {
    // Taking the console out first makes a second call end at the null check, so no name is
    // unregistered twice.
    const Ref<IDebugConsole> former = std::exchange(console, {});
    if (!former) return;
    for (const std::string& cheat : std::exchange(cheatsStrings, {})) former->UnregisterCheat(cheat);
    for (const std::string& shortcut : std::exchange(shortcutsStrings, {})) former->UnregisterShortcut(shortcut);
}

}
