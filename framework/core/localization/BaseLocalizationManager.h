#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "framework/core/localization/LocalizationRecords.h"

namespace Com::Velquor::Pelmont {

class VersionedDownload;

// Holds the texts of the player's language, which are divided into sheets, and downloads and stores new versions of them.
class BaseLocalizationManager : public Object, public virtual ILocalizationManager {
public:
    static constexpr const char* EnglishUS = "EN-US";
    static constexpr const char* VERSION_KEY = "LocalizationVersion";
    static constexpr const char* LocalDataKey = "PlayerLanguage";

    BaseLocalizationManager();

    void Destroy() override { localizationDic.Clear(); }

    virtual std::string LocalizationFileCDNPath(const std::string& version) const = 0;
    std::string PersistentLocalizationPath() const { return playerLanguageStorageFolderPath + selectedLanguage + ".json"; }

    bool InitLocally(std::string_view resourceFolder, std::string_view deviceFolder) override;
    // Replaces all texts by those in `json`. If that can't be read, throws and keeps the present texts. If two entries have one id, the
    // later one counts.
    bool InitializeFromJson(std::string_view json);

    std::string GetString(std::string_view id) const override { return GetString(id, mainStringsSheetName); }
    std::string GetString(std::string_view id, std::string_view sheetName) const override;
    bool HasString(std::string_view id) const override { return Find(id, mainStringsSheetName); }
    bool HasString(std::string_view id, std::string_view sheetName) const override { return Find(id, sheetName); }

    void SetLanguage(std::string_view language) override;
    const std::string& SelectedLanguage() const override { return selectedLanguage; }
    const std::string& Version() const override { return version; }
    void DownloadNewLocalization(const std::string& newVersion, Delegate<void()> onSuccess, Delegate<void()> onFail) override;

protected:
    using Sheet = Dictionary<std::string, std::string>;
    using Sheets = Dictionary<std::string, Sheet>;

    // Whether the game starts with the texts that it has last downloaded. If not, as in a developer's build, it uses those that it was
    // built with.
    virtual bool UsesStoredDocument() const { return true; }
    virtual Ptr<ILocalizationSerializer> SerializeLocalizationJSON(std::string_view json) const;
    // Called after the texts were read into `localizationDic`. Override it to change them there, such as to move some to another sheet.
    virtual void PostInitProcessing() {}

    Sheets localizationDic;
    std::string mainStringsSheetName;

private:
    const std::string* Find(std::string_view id, std::string_view sheetName) const;
    bool InitFromDevice();
    bool InstallDownload(const std::string& json);

    std::string playerLanguageStorageFolderPath;
    std::string selectedLanguage = EnglishUS;
    std::string version;
    Ptr<VersionedDownload> download;
};

}
