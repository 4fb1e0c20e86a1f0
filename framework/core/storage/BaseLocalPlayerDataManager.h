#pragma once
#include "framework/core/storage/ILocalPlayerDataManager.h"

namespace Com::Velquor::Pelmont {

// Local storage in the device's preferences. Making one counts a launch of the running version.
class BaseLocalPlayerDataManager : public Object, public virtual ILocalPlayerDataManager {
public:
    static constexpr const char* SESSION_COUNT_KEY = "ILocalPlayerDataManager.SESSION_COUNT_KEY";

    static std::string GetSessionsCountVersionKey(std::string_view version);

    void Destroy() override {}
    void SetString(std::string_view key, std::string_view value) override;
    void SetInt(std::string_view key, int value) override;
    void SetFloat(std::string_view key, float value) override;
    void SetBool(std::string_view key, bool value) override;
    using ILocalPlayerDataManager::GetBool, ILocalPlayerDataManager::GetFloat, ILocalPlayerDataManager::GetInt,
        ILocalPlayerDataManager::GetString;
    bool GetString(std::string_view key, std::string& value) const override;
    bool GetInt(std::string_view key, int& value) const override;
    bool GetFloat(std::string_view key, float& value) const override;
    bool GetBool(std::string_view key, bool& value) const override;
    int IncInt(std::string_view key) override;
    void ClearAll() override;
    void DeleteEntry(std::string_view key) override;
    bool HasEntry(std::string_view key) const override;
    int GetVersionNumberOfSessions(std::string_view version = {}) const override { return GetInt(GetSessionsCountVersionKey(version)); }

protected:
    void OnCreated() override { IncInt(GetSessionsCountVersionKey({})); }
};

}
