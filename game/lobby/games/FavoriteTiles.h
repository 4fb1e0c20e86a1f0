#pragma once
#include "engine/core/List.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

// The tiles that the player has marked with a heart, in the order in which he did. They are stored on the device.
class FavoriteTiles {
public:
    static constexpr const char* StorageKey = "GLV_Favorite_Tiles";

    const List<std::string>& Ids() const;
    bool Contains(const std::string& id) const { return Ids().Contains(id); }
    void Toggle(const std::string& id);

private:
    mutable std::optional<List<std::string>> ids;
};

}
