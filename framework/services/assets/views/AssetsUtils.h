#pragma once
#include "framework/services/assets/IGameAsset.h"

namespace Com::Velquor::Pelmont::AssetsUtils {

// Calls back once the asset can be had, at once if it can already. After a failure the spinner stays up for the caller to hide.
void LoadAsset(const std::string& assetId, bool showSpinner, Delegate<void()> callback, LoadAssetDelegate onFail = {});

}
