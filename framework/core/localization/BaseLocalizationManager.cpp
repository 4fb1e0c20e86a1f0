/*
 * Reads the texts of one language from JSON into sheets and answers lookups from them. At the
 * start it tries the stored download, then the built-in file of the chosen language, then the
 * built-in English one. Stored, built-in and newly downloaded texts all pass through
 * InitializeFromJson. InitLocally has to run before a download, because it sets the folder and the
 * language that form the storage path.
 */
#include "framework/core/localization/BaseLocalizationManager.h"

#include "engine/assets/CookedContent.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Markup.h"
#include "engine/platform/Preferences.h"
#include "framework/core/GameEngine.h"
#include "framework/core/storage/VersionedDownload.h"

namespace Com::Velquor::Pelmont {

// The preference that holds the app version which last stored a download.
static constexpr const char* StoredByAppKey = "BaseLocalizationManager.StoredByApp";

BaseLocalizationManager::BaseLocalizationManager()
    : download(Create<VersionedDownload>(VersionedDownload::Document{.name = "localization",
                                                                     .fileName = "localization file",
                                                                     .isStoredCompressed = false,
                                                                     .install = {this, &BaseLocalizationManager::InstallDownload}})) {}

bool BaseLocalizationManager::InitLocally(std::string_view resourceFolder, std::string_view deviceFolder) {
    selectedLanguage = Preferences::GetString(LocalDataKey).value_or("");
    if (selectedLanguage.empty()) selectedLanguage = EnglishUS;
    playerLanguageStorageFolderPath = deviceFolder;
    // Uses the stored texts only if this version of the app has stored them. Older ones would lack the texts of new features.
    const bool isOfThisApp = Preferences::GetString(StoredByAppKey) == GameEngine::GameVersion();
    if (isOfThisApp && UsesStoredDocument() && InitFromDevice()) return true;

    // When the chosen language is already English, the list holds it twice, and the break below
    // keeps the same miss from being looked up and logged again. Falling back to English leaves
    // selectedLanguage as it was.
    for (const std::string& language : {selectedLanguage, std::string(EnglishUS)}) {
        if (const auto json = Resources::Bytes(CookedContent::TextKind, std::string(resourceFolder) + language))
            return InitializeFromJson(json->view);
        GameEngine::LogError("There is no built-in localization [{0}{1}]", resourceFolder, language);
        if (language == EnglishUS) break;
    }
    return false;
}

bool BaseLocalizationManager::InitFromDevice() {
    try {
        const auto json = Files::Read(PersistentLocalizationPath());
        // A missing file returns false without a warning, while a damaged one throws and is logged
        // below. Either way InitLocally goes on to the built-in texts.
        return json && InitializeFromJson(*json);
    } catch (const std::exception& exception) {
        GameEngine::LogWarning("Could not read [{0}]: {1}", PersistentLocalizationPath(), exception.what());
        return false;
    }
}

Ptr<ILocalizationSerializer> BaseLocalizationManager::SerializeLocalizationJSON(std::string_view json) const {
    return FromJson<BaseLocalizationSerializer>(json);
}

bool BaseLocalizationManager::InitializeFromJson(std::string_view json) {
    // Must come before the Clear, since a parsing error thrown here then leaves the old texts in
    // place.
    const auto document = SerializeLocalizationJSON(json);
    localizationDic.Clear();
    mainStringsSheetName = document->MainStringsSheetKey();
    for (const auto& [name, entries] : document->Sheets()) {
        Sheet& sheet = localizationDic.Ensure(name);
        for (const BaseLocalizationEntry& entry : *entries) sheet.Set(entry.Id, Markup(entry.Value));
    }
    // Runs before the version is read, so an override that moves texts must leave VERSION_KEY in
    // the main sheet. Otherwise the version becomes "LocalizationVersion_NOT_FOUND".
    PostInitProcessing();
    version = GetString(VERSION_KEY);
    GameEngine::LogEntry("Initialized Localization File Version [{0}]", version);
    return true;
}

// The pointer leads into the dictionary and must not be kept past the next InitializeFromJson or
// Destroy, which clear it. GetString therefore hands out a copy.
const std::string* BaseLocalizationManager::Find(std::string_view id, std::string_view sheetName) const {
    const Sheet* sheet = localizationDic.Find(sheetName);
    return sheet ? sheet->Find(id) : nullptr;
}

std::string BaseLocalizationManager::GetString(std::string_view id, std::string_view sheetName) const {
    const std::string* text = Find(id, sheetName);
    return text ? *text : std::string(id) + "_NOT_FOUND";
}

// Leaves selectedLanguage alone, so the loaded texts and the storage path still belong together
// until InitLocally reads the preference.
void BaseLocalizationManager::SetLanguage(std::string_view language) { Preferences::SetString(LocalDataKey, language); }

void BaseLocalizationManager::DownloadNewLocalization(const std::string& newVersion, Delegate<void()> onSuccess, Delegate<void()> onFail) {
    const auto onStored = [onSuccess] {
        // Written only on success. If version 1.4 stored the file and the app is now 1.5,
        // InitLocally skips that file until a new download has been stored.
        Preferences::SetString(StoredByAppKey, GameEngine::GameVersion());
        onSuccess();
    };
    download->Start(newVersion, LocalizationFileCDNPath(newVersion), PersistentLocalizationPath(), {this, onStored}, std::move(onFail));
}

bool BaseLocalizationManager::InstallDownload(const std::string& json) {
    GameEngine::LogEntry("New localization download completed, re-initializing.");
    return InitializeFromJson(json);
}

}
