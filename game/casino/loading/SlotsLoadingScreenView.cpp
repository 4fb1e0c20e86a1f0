/*
 * Puts the pictures of the machine that is being loaded on the shared loading screen. Once the
 * component is ready, a generic screen hides its logos, asks the modules service for the game and
 * shows that game's logo. A logo that is a child of the container appears at once, while sprites
 * appear one by one as they arrive. A screen that isn't generic stays as it was built.
 */
#include "game/casino/loading/SlotsLoadingScreenView.h"

#include "engine/ui/graphics/Image.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/registry/MachineDescription.h"

namespace Com::Velquor::Corvane {

COMPONENT(SlotsLoadingScreenView)

std::string SlotsLoadingScreenView::LogoSpriteId(CasinoGamesEnum game) { return std::string(MachineDescription::TitleOf(game)) + "Logo"; }

std::string SlotsLoadingScreenView::CurtainSpriteId(CasinoGamesEnum game) {
    return std::string(MachineDescription::TitleOf(game)) + "Curtain";
}

std::string SlotsLoadingScreenView::ScreenName() const { return OwnerSceneObject().Name(); }

// Only a generic screen must have `logosContainer`. OnComponentReady and ShowLogo use it without a
// check, and rely on this.
bool SlotsLoadingScreenView::IsValidComponent() { return (!isGenericLoadingScreen || logosContainer) && Base::IsValidComponent(); }

void SlotsLoadingScreenView::OnComponentReady() {
    Base::OnComponentReady();
    if (!isGenericLoadingScreen) return;
    // Any logo may have been left active in the scene, and would otherwise show beside the right
    // one.
    for (SceneObject* logo : logosContainer->Children()) logo->SetActive(false);
    if (const auto* modules = GameEngine::FindService<CorvaneGameModulesManger>()) ShowLogo(modules->TragetLoadingCasinoGameEnum);
}

void SlotsLoadingScreenView::ShowLogo(CasinoGamesEnum game) {
    // With a logo of its own the game is done here: neither the curtain nor the hero is loaded.
    if (const Ref<SceneObject> own = logosContainer->FindChild(NameOf(game))) return own->SetActive(true);
    if (!machineLogo || !GameEngine::GetVO<AssetManifestVO>(LogoSpriteId(game)))
        return GameEngine::LogWarning("SlotsLoadingScreenView.OnComponentReady Could not find logo for [{0}]", game);
    // From here on the logo has a manifest row. The curtain and the hero may lack theirs, and are
    // then skipped without a warning.
    ShowWhenLoaded(machineLogo, LogoSpriteId(game));
    ShowWhenLoaded(curtain, CurtainSpriteId(game));
    ShowWhenLoaded(hero, CurtainSpriteId(game) + "Hero");
}

void SlotsLoadingScreenView::ShowWhenLoaded(Ref<Image> image, const std::string& spriteId) {
    if (!image || !GameEngine::GetVO<AssetManifestVO>(spriteId)) return;
    const auto show = [image](const Ptr<IGameAsset>& asset) {
        // The sprite is set before the object becomes active, so the image never appears with its
        // old content.
        image->SetSprite(asset->GetSprite());
        image->OwnerSceneObject().SetActive(true);
    };
    GameEngine::AssetsManager()->LoadAsset(spriteId, {this, show}, {}, false, true);
}

}
