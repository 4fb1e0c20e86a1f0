#pragma once
#include "framework/services/assets/IGameAsset.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Pelmont {

// Hides its view until the sprite atlases in `expectedSpriteAtlases` are loaded, and then gives the images in the view their sprites.
class SpriteAtlasView : public BaseViewComponent {
public:
    bool AllSpriteAtlasesLoaded() const;
    void OnAllSpriteAtlasLoaded() { ToggleVisibility(true); }

protected:
    void OnComponentReady() override;

private:
    void OnAtlasLoaded(const Ptr<SpriteAtlas>& atlas, const std::string& assetId);
    void OnAssetBatchLoaded(const Ptr<IGameAssetsBatch>& batch);
    void OnAssetBatchFailed();

    List<std::string> expectedSpriteAtlases;
    List<std::string> spriteAtlasIds, spriteAtlasQueue;
    List<Ref<Image>> childImages;

    CALLS(SpriteAtlasView, OnAllSpriteAtlasLoaded)
    FIELDS(SpriteAtlasView, BaseViewComponent, expectedSpriteAtlases)
};

// Replaces the sprite of `image` by the one with the same name in the atlas `preferredSpriteAtlas`, as soon as that atlas is loaded.
class ImagePreferredSpriteAtlas : public BaseViewComponent {
protected:
    void OnComponentReady() override;

private:
    void OnAtlasRegistered(const Ptr<SpriteAtlas>& atlas);

    std::string preferredSpriteAtlas;
    Ref<Image> image;

    FIELDS(ImagePreferredSpriteAtlas, BaseViewComponent, preferredSpriteAtlas, image)
};

}
