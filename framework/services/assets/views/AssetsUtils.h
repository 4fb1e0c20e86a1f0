#pragma once
#include "framework/services/assets/IGameAsset.h"

namespace Com::Velquor::Pelmont::AssetsUtils {

// Loads the asset if necessary, and then calls `callback`. If the load fails, the caller must hide the spinner.
void LoadAsset(const std::string& assetId, bool showSpinner, Delegate<void()> callback, LoadAssetDelegate onFail = {});

}
