#pragma once
#include "engine/core/List.h"

#include <cstdint>
#include <string>
#include <string_view>

// The configuration's settings by key. Reading a key that has no row throws. A text that does not convert is logged and read as 0 or false.
namespace Com::Velquor::Pelmont::Settings {

// Whether settings can be read. False until the configuration manager is registered.
bool IsAvailable();
bool Has(std::string_view key);

// `Find` and `Text` return a reference to the text in the configuration. Copy the text if you keep it.
const std::string* Find(std::string_view key);
const std::string& Text(std::string_view key);

int Int(std::string_view key);
float Float(std::string_view key);
// Reads "true" and "false", in any letter case.
bool Flag(std::string_view key);
// The texts of a setting that joins them by '&'. Empty ones are left out.
List<std::string> Texts(std::string_view key);

// The next functions return `otherwise` if there is no such row, or no configuration yet.
std::string TextOr(std::string_view key, std::string_view otherwise);
int IntOr(std::string_view key, int otherwise);
float FloatOr(std::string_view key, float otherwise);
bool FlagOr(std::string_view key, bool otherwise);

}
