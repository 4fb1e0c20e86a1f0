/*
 * Vibrates only if the service is registered and both switches are on; they are read at each call,
 * so a change counts at once.
 */
#include "framework/services/haptics/HapticsManager.h"

#include "engine/platform/Preferences.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"

namespace Com::Velquor::Pelmont {

void HapticsManager::Play(Haptic haptic) {
    const auto* manager = GameEngine::FindService<HapticsManager>();
    if (manager && manager->SystemEnabled() && manager->SettingsEnabled()) Device::PlayHaptic(haptic);
}

bool HapticsManager::SystemEnabled() const { return Settings::FlagOr("AllowHaptics", false); }

// Unlike the operator's flag, this counts as on until a value is stored.
bool HapticsManager::SettingsEnabled() const { return Preferences::GetBool(HAPTICS_SETTINGS_KEY).value_or(true); }
void HapticsManager::SetSettingsEnabled(bool value) { Preferences::SetBool(HAPTICS_SETTINGS_KEY, value); }

}
