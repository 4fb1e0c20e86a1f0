// Defines the functions of SettingsReader that read the settings in Catalogue.def.
#include "framework/core/economy/EconomyItemVO.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

#define SETTING_AT(Kind, Getter, Key, ...)                                                                                                 \
    SettingKind::Kind::Result SettingsReader::Getter() const { return Read<SettingKind::Kind>(#Getter, #Key); }
#define OPTIONAL_SETTING(Kind, Getter, Key, seed)                                                                                          \
    SettingKind::Kind::Result SettingsReader::Getter() const {                                                                             \
        return Has(#Key) ? Read<SettingKind::Kind>(#Getter, #Key) : SettingKind::Kind::From(seed);                                         \
    }
#include "game/settings/Catalogue.def"

}
