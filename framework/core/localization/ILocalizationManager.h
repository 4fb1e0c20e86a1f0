#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Every text that the player reads, by id.
class ILocalizationManager : public virtual IGameService {
public:
    // Loads the player's language: a version downloaded earlier, else the built-in one. Both folders end with a slash.
    virtual bool InitLocally(std::string_view resourceFolder, std::string_view deviceFolder) = 0;

    // The text with this id in the player's language. If there is none, returns the id followed by "_NOT_FOUND".
    virtual std::string GetString(std::string_view id) const = 0;
    virtual std::string GetString(std::string_view id, std::string_view sheetName) const = 0;
    virtual bool HasString(std::string_view id) const = 0;
    virtual bool HasString(std::string_view id, std::string_view sheetName) const = 0;

    // Takes effect at the next start.
    virtual void SetLanguage(std::string_view language) = 0;
    virtual const std::string& SelectedLanguage() const = 0;
    virtual const std::string& Version() const = 0;
    virtual void DownloadNewLocalization(const std::string& version, Delegate<void()> onSuccess, Delegate<void()> onFail) = 0;
};

}
