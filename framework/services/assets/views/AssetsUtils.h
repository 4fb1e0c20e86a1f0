#pragma once
#include "framework/services/assets/IGameAsset.h"

namespace Com::Velquor::Pelmont::AssetsUtils {

// Loads the asset if necessary, and then calls `callback`. With `showSpinner`, a spinner is shown meanwhile. If the load fails, the spinner
// stays until `onFail` hides it.
void LoadAsset(const std::string& assetId, bool showSpinner, Delegate<void()> callback, LoadAssetDelegate onFail = {});

}
