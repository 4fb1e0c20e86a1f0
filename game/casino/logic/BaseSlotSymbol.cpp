/*
 * Loads and unloads the assets of one symbol, and tells the game when a feature changes the symbol
 * or changes it back. The result of a load reaches the caller through one of two delegates, both
 * of which are dropped after use.
 */
#include "game/casino/logic/BaseSlotSymbol.h"

#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/casino/logic/SlotEvents.h"

namespace Com::Velquor::Corvane {

void BaseSlotSymbol::LoadSymbolAssets(SlotSymbolDelegate ready, SlotSymbolDelegate fail) {
    if (areAssetsLoaded) return ready(PtrTo(this));
    onReady = std::move(ready);
    onFail = std::move(fail);
    symbolsAssetsBatch = {symbolVO->ReelSymbolAssetId, symbolVO->SpriteAssetId};
    symbolsAssetsBatch.Remove("");
    GameEngine::AssetsManager()->LoadAssetsBatch(symbolsAssetsBatch, {this, [this] { Finish(true); }}, {this, [this] { Finish(false); }});
}

void BaseSlotSymbol::Finish(bool success) {
    areAssetsLoaded = success;
    if (!success) GameEngine::LogError("Failed to load slot symbol assets for symbol [{0}]", Id());
    // The delegates are cleared before the call. If the answer starts another load, its new
    // delegates are not wiped.
    const SlotSymbolDelegate answer = success ? onReady : onFail;
    onReady = onFail = {};
    answer(PtrTo(this));
}

void BaseSlotSymbol::Destroy() {
    onReady = onFail = {};
    // The list is emptied before the loop, so a second call unloads nothing twice.
    for (const std::string& assetId : std::exchange(symbolsAssetsBatch, {})) GameEngine::AssetsManager()->UnloadAsset(assetId);
}

void BaseSlotSymbol::Convert() {
    // The flag changes before the event, so that listeners already see the new state.
    isConverted = true;
    GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnSymbolConverted, nullptr, symbolVO);
}

void BaseSlotSymbol::RevertToNormal() {
    isConverted = false;
    GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnSymbolReverted, nullptr, symbolVO);
}

}
