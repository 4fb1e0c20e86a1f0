#pragma once
#include "engine/platform/Device.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Short vibrations, while both the operator's setting and the player's switch allow them. It exists only on a device that can vibrate.
class HapticsManager : public Object, public virtual IGameService {
public:
    static constexpr const char* HAPTICS_SETTINGS_KEY = "HAPTICS_SETTINGS";

    // Lets the device vibrate, if the settings allow it.
    static void Play(Haptic haptic);

    bool SystemEnabled() const;
    bool SettingsEnabled() const;
    void SetSettingsEnabled(bool value);

    void Destroy() override {}
};

}
