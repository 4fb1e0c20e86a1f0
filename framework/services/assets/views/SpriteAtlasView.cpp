#include "framework/services/assets/views/SpriteAtlasView.h"

#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/manifest/ManifestConfigControllers.h"

namespace Com::Velquor::Pelmont {

COMPONENT(SpriteAtlasView)
COMPONENT(ImagePreferredSpriteAtlas)

namespace {

void Bind(const Ref<Image>& image, const SpriteAtlas& atlas) {
    if (image && image->GetSprite() && atlas.CanBindTo(*image->GetSprite())) image->SetSprite(atlas.GetSprite(image->GetSprite()->Name()));
}

}

bool SpriteAtlasView::AllSpriteAtlasesLoaded() const {
    return spriteAtlasIds.All([](const std::string& id) { return GameEngine::AssetsManager()->IsAssetLoaded(id); });
}

void SpriteAtlasView::OnComponentReady() {
    const auto rows = GameEngine::GetConfigController<SpriteAtlasManifestConfigController>();
    for (const auto& name : expectedSpriteAtlases) {
        if (const auto row = rows->GetSpriteAtlasManifestVOFromName(name)) spriteAtlasIds.Add(row->VOId());
        else GameEngine::LogError("Sprite Atlas View {0} expects the atlas [{1}], which has no row", OwnerSceneObject().Name(), name);
    }
    childImages = OwnerSceneObject().GetAllInChildren<Image>(Search::IncludeInactive);
    spriteAtlasQueue = spriteAtlasIds;

    const auto assets = GameEngine::AssetsManager();
    for (const auto& id : spriteAtlasIds)
        if (assets->IsAssetLoaded(id)) OnAtlasLoaded(assets->GetLoadedAsset<SpriteAtlas>(id), id);
    if (spriteAtlasQueue.IsEmpty()) return;

    // Hides the view before the call, as `OnAssetBatchLoaded`, which shows it, may be called at once.
    ToggleVisibility(false);
    assets->LoadAssetsBatch(spriteAtlasQueue, {this, &SpriteAtlasView::OnAssetBatchLoaded}, {this, &SpriteAtlasView::OnAssetBatchFailed});
}

void SpriteAtlasView::OnAtlasLoaded(const Ptr<SpriteAtlas>& atlas, const std::string& assetId) {
    if (!atlas)
        return GameEngine::LogWarning("Unable to get sprite atlas from asset VO {0} as part of Sprite Atlas View {1}", assetId,
                                      OwnerSceneObject().Name());
    for (const auto& image : childImages) Bind(image, *atlas);
    spriteAtlasQueue.Remove(assetId);
    if (spriteAtlasQueue.IsEmpty()) ToggleVisibility(true);
}

void SpriteAtlasView::OnAssetBatchLoaded(const Ptr<IGameAssetsBatch>& batch) {
    for (const auto& id : batch->AssetIds()) OnAtlasLoaded(GameEngine::AssetsManager()->GetLoadedAsset<SpriteAtlas>(id), id);
}

void SpriteAtlasView::OnAssetBatchFailed() {
    GameEngine::LogError("Failed to load asset batch apart of Sprite Atlas View " + OwnerSceneObject().Name());
}

void ImagePreferredSpriteAtlas::OnComponentReady() {
    const auto assets = GameEngine::AssetsManager();
    if (assets->IsAssetLoaded(preferredSpriteAtlas)) OnAtlasRegistered(assets->GetLoadedAsset<SpriteAtlas>(preferredSpriteAtlas));
    else SpriteAtlas::Registered().Add({this, &ImagePreferredSpriteAtlas::OnAtlasRegistered});
}

void ImagePreferredSpriteAtlas::OnAtlasRegistered(const Ptr<SpriteAtlas>& atlas) {
    if (atlas && atlas->Name() == preferredSpriteAtlas) Bind(image, *atlas);
}

}
