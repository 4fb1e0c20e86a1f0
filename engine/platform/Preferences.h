#pragma once
#include <optional>
#include <string>
#include <string_view>

// Small values that outlive the process, in one file of the device's data folder. Changes are saved at the end of each frame, in the
// background. If that fails, it is logged, and the values last until the process ends. The Get functions return nothing if the key is
// missing or its value has another type.
namespace Com::Velquor::Preferences {

std::optional<std::string> GetString(std::string_view key);
std::optional<int> GetInt(std::string_view key);
std::optional<float> GetFloat(std::string_view key);
std::optional<bool> GetBool(std::string_view key);

void SetString(std::string_view key, std::string_view value);
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
// Stores 1 or 0, which `GetInt` can read, too.
void SetBool(std::string_view key, bool value);

bool Has(std::string_view key);
void Remove(std::string_view key);
void Clear();

// Reads the stored preferences again before their next use, as after a restart.
void Reload();

}
