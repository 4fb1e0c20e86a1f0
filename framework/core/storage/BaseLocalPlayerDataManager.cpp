#include "framework/core/storage/BaseLocalPlayerDataManager.h"

#include "engine/core/values/Saturate.h"
#include "engine/platform/Preferences.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

namespace {

// Reads the entry into `value`, and returns whether the key exists. If it holds another type, `value` is empty.
template <class T> bool Fetch(const std::string& key, std::optional<T> (*get)(std::string_view), T& value) {
    value = get(key).value_or(T());
    return Preferences::Has(key);
}

}

// The key under which this player's entry is stored: `key` itself for the device's first player, and with the player's id at its end for
// all others. So the first player also finds what was stored before his id was known.
std::string BaseLocalPlayerDataManager::KeyOf(std::string_view key) const {
    if (const std::string player = !ending && whoPlays ? whoPlays() : ""; !player.empty()) {
        if (!Preferences::Has(FirstPlayerKey)) Preferences::SetString(FirstPlayerKey, player);
        ending = Preferences::GetString(FirstPlayerKey) == player ? "" : "@" + player;
    }
    return std::string(key) + ending.value_or("");
}

void BaseLocalPlayerDataManager::SetString(std::string_view key, std::string_view value) { Preferences::SetString(KeyOf(key), value); }
void BaseLocalPlayerDataManager::SetInt(std::string_view key, int value) { Preferences::SetInt(KeyOf(key), value); }
void BaseLocalPlayerDataManager::SetFloat(std::string_view key, float value) { Preferences::SetFloat(KeyOf(key), value); }
void BaseLocalPlayerDataManager::SetBool(std::string_view key, bool value) { Preferences::SetBool(KeyOf(key), value); }

bool BaseLocalPlayerDataManager::GetString(std::string_view key, std::string& value) const {
    return Fetch(KeyOf(key), Preferences::GetString, value);
}
bool BaseLocalPlayerDataManager::GetInt(std::string_view key, int& value) const { return Fetch(KeyOf(key), Preferences::GetInt, value); }
bool BaseLocalPlayerDataManager::GetFloat(std::string_view key, float& value) const {
    return Fetch(KeyOf(key), Preferences::GetFloat, value);
}
bool BaseLocalPlayerDataManager::GetBool(std::string_view key, bool& value) const { return Fetch(KeyOf(key), Preferences::GetBool, value); }

int BaseLocalPlayerDataManager::IncInt(std::string_view key) {
    const int before = GetInt(key);
    SetInt(key, Saturate::ToInt(std::int64_t{before} + 1));
    return before;
}

void BaseLocalPlayerDataManager::ClearAll() { Preferences::Clear(); }
void BaseLocalPlayerDataManager::DeleteEntry(std::string_view key) { Preferences::Remove(KeyOf(key)); }
bool BaseLocalPlayerDataManager::HasEntry(std::string_view key) const { return Preferences::Has(KeyOf(key)); }

std::string BaseLocalPlayerDataManager::GetSessionsCountVersionKey(std::string_view version) {
    return Format("{0}_{1}", SESSION_COUNT_KEY, version.empty() ? std::string_view(GameEngine::GameVersion()) : version);
}

int BaseLocalPlayerDataManager::GetVersionNumberOfSessions(std::string_view version) const {
    return Preferences::GetInt(GetSessionsCountVersionKey(version)).value_or(0);
}

void BaseLocalPlayerDataManager::OnCreated() {
    Preferences::SetInt(GetSessionsCountVersionKey({}), Saturate::ToInt(std::int64_t{GetVersionNumberOfSessions()} + 1));
}

}
