#pragma once
#include "framework/core/storage/ILocalPlayerDataManager.h"

#include <optional>

namespace Com::Velquor::Pelmont {

// Stores values in the device's preferences, for each player apart. It also counts how often each version of the app was started.
class BaseLocalPlayerDataManager : public Object, public virtual ILocalPlayerDataManager {
public:
    static constexpr const char* SESSION_COUNT_KEY = "ILocalPlayerDataManager.SESSION_COUNT_KEY";
    static constexpr const char* FirstPlayerKey = "ILocalPlayerDataManager.FirstPlayer";

    // `whoPlays` returns the player's id, or an empty text until it is known. The first id counts until the game restarts, even if another
    // player signs in: until then, all data in memory is still the first one's.
    explicit BaseLocalPlayerDataManager(std::string (*whoPlays)() = nullptr) : whoPlays(whoPlays) {}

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
    int GetVersionNumberOfSessions(std::string_view version = {}) const override;

protected:
    void OnCreated() override;

private:
    std::string KeyOf(std::string_view key) const;

    std::string (*whoPlays)();
    // What is added to the names of this player's entries, so that each player on the device has his own. Unset until he is known.
    mutable std::optional<std::string> ending;
};

}
