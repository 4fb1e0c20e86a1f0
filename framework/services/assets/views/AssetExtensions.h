#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {
class Image;
class Label;
class Particles;
class Sprite;
}

// Functions that load an asset by its id and show it in a component, at once if it is loaded already. A failure is logged and changes
// nothing.
namespace Com::Velquor::Pelmont {

// Remembers which sprite asset the image on its object shows, and which one it waits for.
class AssetIdTracker : public Component {
public:
    std::string AssetId;
    Ptr<Sprite> sprite;
    std::string requestedAssetId;

    FIELDS(AssetIdTracker, Component, AssetId)
};

namespace ImageExtension {

// Loads a sprite and shows it on the image. Until then, the image shows the placeholder. If it gets several sprites, the last one counts.
void LoadSprite(Ref<Image> image, const std::string& spriteId, Ptr<Sprite> placeHolder = {}, bool useOverrideSprite = true);
// Shows the placeholder instead of the sprite. Despite the function's name, the sprite stays loaded.
void UnloadSprite(Ref<Image> image, Ptr<Sprite> placeHolder);

}

namespace FontExtensions {

// Loads a material and gives it to the label: the material itself, or a copy if `isSharedMaterial` is false.
void LoadMaterial(Ref<Label> text, const std::string& assetId, bool isSharedMaterial = true);
// Lets other threads draw a label's letters before the label is shown.
void PrepareLetters(const Ref<Label>& text);

}

namespace ParticleSystemExtensions {
void LoadRendererMaterial(Ref<Particles> particleSystem, const std::string& assetId);
}

}
