#include "game/slots/celebration/PreparedShowers.h"

#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/services/assets/views/ReadAhead.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/controllers/PrepareToShow.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/themed/Livery.h"

namespace Com::Velquor::Corvane {

void PrepareShowers(const SlotsConfigVO& machine) {
    if (!Renderer::Current()) return;
    // The coin showers that the machine may show. Its own one, if it has any, is named after the machine.
    List<std::string> ids = {GameSettings().DefaultJackpotCoinShowerAssetId(), GameSettings().DefaultMysteryJackpotCoinShowerAssetId(),
                             machine.Id + "CoinShower"};
    const auto& sizes = *GameEngine::GetConfigController<SlotWinMessagesSetsConfigController>();
    for (const auto& size : sizes.GetSetVOs(machine.WinMessagesSetName)) ids.Add(size->CoinsShowerAsset);

    // The showers are made below an inactive object, so that none of their components starts.
    const Ref<SceneObject> stage = SceneObject::Create("showers");
    stage->SetActive(false);
    for (const std::string& id : ids) {
        if (id.empty() || !GameEngine::GetVO<IAssetManifestVO>(id) || !GameEngine::AssetsManager()->IsAssetLoaded(id)) continue;
        const Ref<SceneObject> shower = GameEngine::AssetsManager()->GetLoadedAsset<Template>(id)->Instantiate(stage);
        WearLivery(*shower);
        PrepareToShow(*shower);
        // a smaller mip level will do, as the coins are small
        for (Texture* page : PicturesOf(*shower, Search::IncludeInactive)) page->PutOnDevice(1);
    }
    stage->Destroy();
}

}
