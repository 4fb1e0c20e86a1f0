#include "game/lobby/tiles/menu/MenuTiles.h"

#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/FetchAfter.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

const MenuTileType::Hooks* MenuTileType::Of(std::string_view name) {
    if (const auto* type = Latest([&](const MenuTileType* one) { return Text::EqualsIgnoreCase(one->name, name); })) return &type->hooks;
    GameEngine::LogWarning("Unsupported Menu Tile of type {0}", name);
    return nullptr;
}

namespace MenuTiles {

namespace {

// The menu tiles that the lobby declares itself. All others are declared by their features.
const MenuTileType tiles[] = {{"HighRoller",
                               {.info = [](const MenuTileConfigTO&) { return MenuTileInfo::HighRollerTile(); },
                                .open = [](PlayerHomeView& home, const std::string&) { home.OpenHighRollerLobby(); }}},
                              // This tile needs no `open`: its view, BlackjackTileView, opens the page from which blackjack starts.
                              {"Blackjack", {.info = [](const MenuTileConfigTO&) { return MenuTileInfo::BlackjackTile(); }}},
                              {"NewVersion",
                               {.info = [](const MenuTileConfigTO&) { return MenuTileInfo::NewVersionTile(); },
                                .open = [](PlayerHomeView&, const std::string&) { Device::OpenAddress(CorvaneEngine::UpdateGameLink()); }}},
                              {"TeamMiniTournament",
                               {.info = [](const MenuTileConfigTO&) { return MenuTileInfo::TeamMiniTournamentTile(); },
                                .open = [](PlayerHomeView& home, const std::string&) { home.OpenMiniTournamentTeamLobby(); }}}};

List<Ptr<MenuTileConfigTO>> CreateMenuTileConfigArrayFromCMS() {
    const bool isLowEnd = GameEngine::IsPossiblyLowEndDevice();
    const auto& settings = GameSettings();
    List<Ptr<MenuTileConfigTO>> configs;
    for (const std::string& part : Text::Split(isLowEnd ? settings.MenuTileOrderLowEndDevice() : settings.MenuTileOrder(), '&')) {
        const List<std::string> ids = Text::Split(Text::Trim(part), '~', Text::Empties::Drop);
        for (int i = 0; i < std::min(2, ids.Count()); ++i) {
            MenuTileConfigTO& config = *configs.Add(Create<MenuTileConfigTO>());
            const List<std::string> idAndName = Text::Split(ids[i], ':');
            config.Id = idAndName[0];
            config.Name = idAndName.At(1);
            (isLowEnd ? config.SD : config.HD) = Create<MenuTileSettingTO>(MenuTileSettingTO{.Half = ids.Count() > 1});
        }
    }
    return configs;
}

}

List<Ptr<MenuTileConfigTO>> Configs() {
    const auto sent = ITileInfoExtensions::LobbyGamesConfig()->MenuTiles.Where([](const auto& config) { return bool(config); });
    return sent.IsEmpty() ? CreateMenuTileConfigArrayFromCMS() : sent;
}

Ptr<MenuTileInfo> GetTileInfoForMenu(const Ptr<MenuTileConfigTO>& config) {
    const MenuTileType::Hooks* type = MenuTileType::Of(config->Id);
    const Ptr<MenuTileInfo> tile = type ? type->info(*config) : nullptr;
    if (!tile) return nullptr;
    tile->ConfigTO = config;
    for (const TileMessageInfo& message : tile->messages) {
        FetchAfter(message.DisplayStart);
        FetchAfter(message.DisplayEnd);
    }
    return tile;
}

void MenuTileClicked(PlayerHomeView& home, const std::string& type, const std::string& contextId) {
    const MenuTileType::Hooks* hooks = MenuTileType::Of(type);
    if (!hooks) return;
    if (hooks->window) home.OpenWindow(hooks->window);
    if (hooks->open) hooks->open(home, contextId);
}

}

}
