#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {
class Image;
class Label;
class Particles;
class Sprite;
}

// These fill a component from an asset id, at once when the asset is loaded. A failure is logged and changes nothing.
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

// Does nothing when the image shows that sprite. Else the placeholder shows meanwhile, and of overlapping requests the last one wins.
void LoadSprite(Ref<Image> image, const std::string& spriteId, Ptr<Sprite> placeHolder = {}, bool useOverrideSprite = true);
// Only shows the placeholder: the asset stays loaded.
void UnloadSprite(Ref<Image> image, Ptr<Sprite> placeHolder);

}

namespace FontExtensions {

// Unless it is shared, the label gets a copy of its own.
void LoadMaterial(Ref<Label> text, const std::string& assetId, bool isSharedMaterial = true);
// Has the letters of a text drawn before it shows, by other threads.
void PrepareLetters(const Ref<Label>& text);

}

namespace ParticleSystemExtensions {
void LoadRendererMaterial(Ref<Particles> particleSystem, const std::string& assetId);
}

}
