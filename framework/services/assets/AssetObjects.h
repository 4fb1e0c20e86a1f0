#pragma once
#include "framework/services/assets/IGameAsset.h"

// Loads resources of the engine as AssetObjects.
namespace Com::Velquor::Pelmont::AssetObjects {

// None when no mounted pack has it, or it is broken.
AssetObject Load(std::string_view kind, std::string_view id);
AssetObject Load(AssetTypeEnum type, std::string_view id);

// The object if it has the wanted type; a texture also serves as a sprite. Else none, with an error.
AssetObject As(const AssetObject& object, const AssetObject& wanted, const std::string& assetId);

inline bool Exists(const AssetObject& object) { return object.index() != 0; }

}
