#pragma once
#include "engine/core/List.h"

#include <cstdint>
#include <string>
#include <string_view>

// The configuration's settings by key. Reading a key that has no row throws. A text that does not convert is logged and read as 0 or false.
namespace Com::Velquor::Pelmont::Settings {

// False until the configuration store is registered.
bool IsAvailable();
bool Has(std::string_view key);

// Both answer the row's own text: copy it to keep it.
const std::string* Find(std::string_view key);
const std::string& Text(std::string_view key);

int Int(std::string_view key);
float Float(std::string_view key);
// Only the words true and false, in any case.
bool Flag(std::string_view key);
// The pieces between the '&' signs, but for the empty ones.
List<std::string> Texts(std::string_view key);

// These answer `otherwise` when there is no row, or no configuration yet.
std::string TextOr(std::string_view key, std::string_view otherwise);
int IntOr(std::string_view key, int otherwise);
float FloatOr(std::string_view key, float otherwise);
bool FlagOr(std::string_view key, bool otherwise);

}
