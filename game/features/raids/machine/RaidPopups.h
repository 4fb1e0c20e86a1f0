#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Opens a popup as a part of the raid machine's screen, so that it disappears together with the screen.
template <class View> Ref<View> OpenRaidPopup(const std::string& assetId, const Ref<SceneObject>& parent) {
    const Ref<View> view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(assetId);
    view->OwnerSceneObject().SetParentAndResetTransform(parent);
    return view;
}

}
