#pragma once
#include "framework/services/assets/IGameAsset.h"

namespace Com::Velquor::Pelmont::AssetObjects {

// Loads a resource. Returns an empty object if no mounted pack has it, or if it is broken.
AssetObject Load(std::string_view kind, std::string_view id);
AssetObject Load(AssetTypeEnum type, std::string_view id);

// Returns the object if it has the type of `wanted`; a texture also serves as a sprite. Else empty, with an error.
AssetObject As(const AssetObject& object, const AssetObject& wanted, const std::string& assetId);

inline bool Exists(const AssetObject& object) { return object.index() != 0; }

}
