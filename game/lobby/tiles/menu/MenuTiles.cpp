#include "game/lobby/tiles/menu/MenuTiles.h"

#include "engine/platform/Device.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/CorvaneEngine.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::MenuTiles {

namespace {

Dictionary<MenuTileType, Source>& Sources() {
    static auto& sources = *new Dictionary<MenuTileType, Source>;
    return sources;
}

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

Ptr<MenuTileInfo> TileOf(MenuTileType type, const MenuTileConfigTO& config) {
    if (const Source source = Sources().Get(type)) return source(config);
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    switch (type) {
    case MenuTileType::Loyalty: return MenuTileInfo::LoyaltyTile();
    case MenuTileType::HighRoller: return MenuTileInfo::HighRollerTile();
    case MenuTileType::Blackjack: return MenuTileInfo::BlackjackTile();
    case MenuTileType::NewVersion: return MenuTileInfo::NewVersionTile();
    case MenuTileType::TeamMiniTournament: return MenuTileInfo::TeamMiniTournamentTile();
    case MenuTileType::Invitational:
        return tournaments && tournaments->ShouldDisplayInvitationalTile() ? MenuTileInfo::InvitationalTile() : nullptr;
    case MenuTileType::None: GameEngine::LogWarning("Unsupported Menu Tile Info of type {0}", type); return nullptr;
    default: return nullptr;
    }
}

}

bool Register(MenuTileType type, Source source) {
    Sources().Set(type, source);
    return true;
}

List<Ptr<MenuTileConfigTO>> Configs() {
    const auto sent = ITileInfoExtensions::LobbyGamesConfig()->MenuTiles.Where([](const auto& config) { return bool(config); });
    return sent.IsEmpty() ? CreateMenuTileConfigArrayFromCMS() : sent;
}

Ptr<MenuTileInfo> GetTileInfoForMenu(const Ptr<MenuTileConfigTO>& config) {
    const auto tile = TileOf(MenuTileType(MiscUtils::ParseEnumValue(config->Id, NamesOf(MenuTileType())).value_or(0)), *config);
    if (tile) tile->ConfigTO = config;
    return tile;
}

void MenuTileClicked(PlayerHomeView& home, MenuTileType type, const std::string& contextId) {
    switch (type) {
    case MenuTileType::Loyalty: return home.OpenLoyaltyRewards();
    case MenuTileType::HighRoller: return home.OpenHighRollerLobby();
    case MenuTileType::Holiday: return home.OpenHolidayEventView();
    case MenuTileType::Collections: return home.OpenCardCollectionsView(contextId);
    case MenuTileType::Invitational: return home.OpenInvitationalView();
    case MenuTileType::Blackjack: return; // its tile opens a launcher of its own
    case MenuTileType::Raid: return void(home.OpenWindow("Raids"));
    case MenuTileType::GamePass: return home.OpenGamePassView();
    case MenuTileType::NewVersion: return void(Device::OpenAddress(CorvaneEngine::UpdateGameLink()));
    case MenuTileType::Battle: return home.OpenBattleLobby();
    case MenuTileType::TeamMiniTournament: return home.OpenMiniTournamentTeamLobby();
    case MenuTileType::Journey: return home.OpenJourneyView();
    case MenuTileType::Puzzle: return home.OpenPuzzleView();
    default: GameEngine::LogWarning("Unsupported Menu Tile Clicked of type {0}", type);
    }
}

}
