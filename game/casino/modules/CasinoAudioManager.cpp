#include "game/casino/modules/CasinoAudioManager.h"

#include "framework/core/GameEngine.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/casino/registry/MachineDescription.h"

namespace Com::Velquor::Corvane {

std::string CasinoAudioManager::RecordingOf(const std::string& audioId) const {
    const auto* games = GameEngine::FindService<CasinoGamesManager>();
    const std::string_view machine = games ? MachineDescription::TitleOf(games->CurrentCasinoGame()) : "";
    if (machine.empty()) return audioId;
    const std::string own = Format("{0}_{1}", machine, audioId);
    return GameEngine::GetVO<IAudioManifestVO>(own) ? own : audioId;
}

}
