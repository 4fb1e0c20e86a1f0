#pragma once
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Keeps small values for the player on this device, also after a restart. What belongs to the device and not to him, such as its volume, is
// in the `Preferences`.
class ILocalPlayerDataManager : public virtual IGameService {
public:
    virtual void SetString(std::string_view key, std::string_view value) = 0;
    virtual void SetInt(std::string_view key, int value) = 0;
    virtual void SetFloat(std::string_view key, float value) = 0;
    virtual void SetBool(std::string_view key, bool value) = 0;

    // Each of these four functions reads a value and returns whether the key exists. If not, `value` becomes empty.
    virtual bool GetString(std::string_view key, std::string& value) const = 0;
    virtual bool GetInt(std::string_view key, int& value) const = 0;
    virtual bool GetFloat(std::string_view key, float& value) const = 0;
    virtual bool GetBool(std::string_view key, bool& value) const = 0;

    // These functions return an empty value if the key is missing.
    std::string GetString(std::string_view key) const { return Read<std::string>(key, &ILocalPlayerDataManager::GetString); }
    int GetInt(std::string_view key) const { return Read<int>(key, &ILocalPlayerDataManager::GetInt); }
    float GetFloat(std::string_view key) const { return Read<float>(key, &ILocalPlayerDataManager::GetFloat); }
    bool GetBool(std::string_view key) const { return Read<bool>(key, &ILocalPlayerDataManager::GetBool); }

    // Adds 1 to the stored number, and returns what it was before.
    virtual int IncInt(std::string_view key) = 0;
    virtual void ClearAll() = 0;
    virtual void DeleteEntry(std::string_view key) = 0;
    virtual bool HasEntry(std::string_view key) const = 0;
    // How often this version of the app was started; if `version` is empty, the running one.
    virtual int GetVersionNumberOfSessions(std::string_view version = {}) const = 0;

private:
    template <class T> T Read(std::string_view key, bool (ILocalPlayerDataManager::*get)(std::string_view, T&) const) const {
        T value{};
        (this->*get)(key, value);
        return value;
    }
};

}
