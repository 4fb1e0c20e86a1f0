#pragma once
#include "engine/core/Dictionary.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class SettingsConfigController;

// The lines of Catalogue.def as data.
namespace SettingsCatalogue {

// The key that a getter reads. Any other name is taken to be a key.
std::string_view KeyOf(std::string_view name);
// Every key, with the value it has until a feature's rows give another.
const Dictionary<std::string, std::string>& Seeds();
// The keys whose getters would throw.
List<std::string> MissingKeys(const SettingsConfigController& settings);

}

}
