#include "game/lobby/games/FavoriteTiles.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"

namespace Com::Velquor::Corvane {

const List<std::string>& FavoriteTiles::Ids() const {
    if (ids) return *ids;
    ids.emplace();
    for (const std::string& id : Text::Split(GameEngine::LocalPlayerDataManager()->GetString(StorageKey), '&', Text::Empties::Drop))
        if (!ids->Contains(id)) ids->Add(id);
    return *ids;
}

void FavoriteTiles::Toggle(const std::string& id) {
    if (Contains(id)) ids->Remove(id);
    else ids->Add(id);

    if (ids->IsEmpty()) GameEngine::LocalPlayerDataManager()->DeleteEntry(StorageKey);
    else GameEngine::LocalPlayerDataManager()->SetString(StorageKey, Text::Join(*ids, "&"));
}

}
