#pragma once
#include "game/settings/SettingsCatalogue.h"

// For the settings of a machine or of a feature, which stand in a class of its own folder. A line makes the getter, the seeded row and the
// entry of the completeness check.
//
//   SETTING(Kind, Getter[, "seed"])               the key is the getter's name; kinds are in SettingKinds.h
//   SETTING_AT(Kind, Getter, Key[, "seed"])       it reads another key, as most lists do
//
// Without a seed it is empty, 0 or false. The real values stand in the machine file, or under "Settings" in the feature's rows.
#define SETTING(Kind, Getter, ...) SETTING_AT(Kind, Getter, Getter, __VA_ARGS__)
#define SETTING_AT(Kind, Getter, Key, ...)                                                                                                 \
    SettingKind::Kind::Result Getter() const { return Read<SettingKind::Kind>(#Getter, #Key); }                                            \
    static inline const bool is##Getter##Added = SettingsCatalogue::Add<SettingKind::Kind>(#Getter, #Key, "" __VA_ARGS__);

namespace Com::Velquor::Corvane {

// A feature's own settings, and with them all of the game's: `GameSettings<InboxSettings>().GiftMessageLimit()`.
template <class Own> Own GameSettings() { return {GameSettings()}; }

}
