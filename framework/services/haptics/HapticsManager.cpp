#include "framework/services/haptics/HapticsManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"

namespace Com::Velquor::Pelmont {

void HapticsManager::Play(Haptic haptic) {
    const auto* manager = GameEngine::FindService<HapticsManager>();
    if (manager && manager->SystemEnabled() && manager->SettingsEnabled()) Device::PlayHaptic(haptic);
}

bool HapticsManager::SystemEnabled() const { return Settings::FlagOr("AllowHaptics", false); }

bool HapticsManager::SettingsEnabled() const {
    bool isOn = false;
    return !GameEngine::LocalPlayerDataManager()->GetBool(HAPTICS_SETTINGS_KEY, isOn) || isOn;
}

void HapticsManager::SetSettingsEnabled(bool value) { GameEngine::LocalPlayerDataManager()->SetBool(HAPTICS_SETTINGS_KEY, value); }

}
