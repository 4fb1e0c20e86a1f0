// The bodies of the catalogue's getters.
#include "framework/core/economy/EconomyItemVO.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

#define SETTING_AT(Kind, Getter, Key, ...)                                                                                                 \
    SettingKind::Kind::Result SettingsConfigController::Getter() const { return Read<SettingKind::Kind>(#Getter, #Key); }
#define OPTIONAL_SETTING(Kind, Getter, Key, seed)                                                                                          \
    SettingKind::Kind::Result SettingsConfigController::Getter() const {                                                                   \
        return GetVO(#Key) ? Read<SettingKind::Kind>(#Getter, #Key) : SettingKind::Kind::From(seed);                                       \
    }
#define SYMBOLS_SETTING(Getter, Key)
#include "game/settings/Catalogue.def"

}
