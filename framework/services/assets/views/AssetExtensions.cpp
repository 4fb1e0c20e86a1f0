#include "framework/services/assets/views/AssetExtensions.h"

#include "engine/animation/Particles.h"
#include "engine/platform/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/render/text/GlyphAtlas.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"

namespace Com::Velquor::Pelmont {

COMPONENT(AssetIdTracker)

namespace {

template <class Target, class Apply> void LoadMaterialFor(Target& target, const std::string& assetId, Apply apply) {
    const auto onLoaded = [apply](const Ptr<IGameAsset>& asset) {
        if (const auto material = asset->GetMaterial()) apply(material);
    };
    const auto onFailed = [assetId] { GameEngine::LogError("Failed to load material [" + assetId + "]"); };
    GameEngine::AssetsManager()->LoadAsset(assetId, {&target, onLoaded}, {&target, onFailed});
}

}

void ImageExtension::LoadSprite(Ref<Image> image, const std::string& spriteId, Ptr<Sprite> placeHolder, bool useOverrideSprite) {
    const auto tracker = image->OwnerSceneObject().GetOrAdd<AssetIdTracker>();
    tracker->requestedAssetId = spriteId;
    if (!spriteId.empty() && tracker->AssetId == spriteId && tracker->sprite == image->ShownSprite()) return;
    if (placeHolder) image->SetOverrideSprite(placeHolder);

    const auto onLoaded = [=](const Ptr<IGameAsset>& asset) {
        const auto sprite = tracker->requestedAssetId == spriteId ? asset->GetSprite() : nullptr;
        if (!sprite) return;
        tracker->AssetId = spriteId;
        tracker->sprite = sprite;
        if (useOverrideSprite) return image->SetOverrideSprite(sprite);
        image->SetSprite(sprite);
        if (placeHolder) image->SetOverrideSprite({});
    };
    const auto onFailed = [spriteId] { GameEngine::LogError("Failed to load sprite [{0}]", spriteId); };
    GameEngine::AssetsManager()->LoadAsset(spriteId, {image.Get(), onLoaded}, {image.Get(), onFailed});
}

void ImageExtension::UnloadSprite(Ref<Image> image, Ptr<Sprite> placeHolder) {
    if (placeHolder) image->SetOverrideSprite(std::move(placeHolder));
}

void FontExtensions::LoadMaterial(Ref<Label> text, const std::string& assetId, bool isSharedMaterial) {
    LoadMaterialFor(*text, assetId,
                    [=](const Ptr<Material>& material) { text->SetFontMaterial(isSharedMaterial ? material : material->Copy()); });
}

void FontExtensions::PrepareLetters(const Ref<Label>& text) {
    const auto prepare = [&](std::string_view characters) {
        GlyphAtlas::Get().Expect(text->Style(), text->MaxFontSize() * Screen::Scale(), characters);
    };
    prepare(text->TextKey().empty() ? text->Text() : GameEngine::GetLocalizedString(text->TextKey()));
    if (text->Style()->digitWidth > 0) prepare("0123456789,");
}

void ParticleSystemExtensions::LoadRendererMaterial(Ref<Particles> particleSystem, const std::string& assetId) {
    LoadMaterialFor(*particleSystem, assetId, [=](const Ptr<Material>& material) { particleSystem->SetMaterial(material); });
}

}
