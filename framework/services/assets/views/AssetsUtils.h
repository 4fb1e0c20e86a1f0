#pragma once
#include "framework/services/assets/IGameAsset.h"

namespace Com::Velquor::Pelmont::AssetsUtils {

// Calls back once the asset is loaded, at once if it is already. If the load fails, the caller must hide the spinner.
void LoadAsset(const std::string& assetId, bool showSpinner, Delegate<void()> callback, LoadAssetDelegate onFail = {});

}
