#pragma once
#include "game/settings/SettingsCatalogue.h"

// For the settings of a machine or a feature, which are in a class of their own in its folder. Each line defines one setting:
//
//   SETTING(Kind, Getter[, "default"])            the function `Getter` reads the setting of that name; kinds are in SettingKinds.h
//   SETTING_AT(Kind, Getter, Key[, "default"])    the function `Getter` reads the setting `Key`, if the two have different names
//
// Without a default, the value is empty, 0 or false. The real values are in the machine's file, or under "Settings" in the feature's rows.
#define SETTING(Kind, Getter, ...) SETTING_AT(Kind, Getter, Getter, __VA_ARGS__)
#define SETTING_AT(Kind, Getter, Key, ...)                                                                                                 \
    SettingKind::Kind::Result Getter() const { return Read<SettingKind::Kind>(#Getter, #Key); }                                            \
    static inline const bool is##Getter##Added = SettingsCatalogue::Add<SettingKind::Kind>(#Getter, #Key, "" __VA_ARGS__);

namespace Com::Velquor::Corvane {

// A feature's own settings, and with them all of the game's: `GameSettings<InboxSettings>().GiftMessageLimit()`.
template <class Own> Own GameSettings() { return {GameSettings()}; }

}
