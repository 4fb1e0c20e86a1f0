/*
 * Takes the calls of the local storage interface without touching the preferences: writes are
 * dropped, and reads report that the key is missing.
 */
#pragma once
#include "framework/core/storage/ILocalPlayerDataManager.h"

namespace Com::Velquor::Pelmont {

// The local storage of the first steps of the start-up: it has nothing and keeps nothing.
class NullLocalPlayerDataManager : public Object, public virtual ILocalPlayerDataManager {
public:
    void Destroy() override {}
    void SetString(std::string_view, std::string_view) override {}
    void SetInt(std::string_view, int) override {}
    void SetFloat(std::string_view, float) override {}
    void SetBool(std::string_view, bool) override {}
    bool GetString(std::string_view, std::string& value) const override { return Miss(value); }
    bool GetInt(std::string_view, int& value) const override { return Miss(value); }
    bool GetFloat(std::string_view, float& value) const override { return Miss(value); }
    bool GetBool(std::string_view, bool& value) const override { return Miss(value); }
    // Nothing is counted, so a second call with the same key returns 0 again.
    int IncInt(std::string_view) override { return 0; }
    void ClearAll() override {}
    void DeleteEntry(std::string_view) override {}
    bool HasEntry(std::string_view) const override { return false; }
    int GetVersionNumberOfSessions(std::string_view) const override { return 0; }

private:
    template <class T> static bool Miss(T& value) {
        // Overwrites what the caller passed in: a variable that held 7 is 0 after `GetInt`, as the
        // interface promises for a missing key.
        value = T();
        return false;
    }
};

}
