#include "game/casino/registry/MachineDescription.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static List<MachineDescription>& Machines() {
    static auto& machines = *new List<MachineDescription>;
    return machines;
}

bool MachineDescription::Register(const MachineDescription& machine) {
    if (machine.game == CasinoGamesEnum::None) return false; // the cook reports the missing id
    Machines().Add(machine);
    Machines().Sort([](const MachineDescription& a, const MachineDescription& b) { return a.game < b.game; });
    return true;
}

const List<MachineDescription>& MachineDescription::All() { return Machines(); }

const MachineDescription* MachineDescription::Find(CasinoGamesEnum game) {
    const int at = All().FindIndex([&](const MachineDescription& machine) { return machine.game == game; });
    return at < 0 ? nullptr : &All()[at];
}

std::string_view MachineDescription::TitleOf(CasinoGamesEnum game) {
    constexpr std::string_view Ending = "Slots";
    const std::string_view name = NameOf(game);
    return game != CasinoGamesEnum::RaidSlots && name.ends_with(Ending) ? name.substr(0, name.size() - Ending.size()) : "";
}

std::string MachineDescription::Setting(CasinoGamesEnum game, std::string_view suffix) {
    const std::string_view title = TitleOf(game);
    return title.empty() ? "" : GameSettings().GetText(std::string(title).append(suffix));
}

}
