/*
 * Fetches a compressed document, installs it and then stores it, and reports the outcome through
 * one of two callbacks. `Start` keeps the callbacks, `OnResponse` does the work, and success and
 * failure both end in `Finish`. As there is room for just one pair of callbacks, a download must
 * end before the next `Start`.
 */
#include "framework/core/storage/VersionedDownload.h"

#include "engine/core/files/Files.h"
#include "engine/core/files/Gzip.h"
#include "engine/net/PatientHttp.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

void VersionedDownload::Start(const std::string& version, const std::string& url, const std::string& path, Delegate<void()> onSuccess,
                              Delegate<void()> onFail) {
    onLoaded = std::move(onSuccess);
    onLoadFail = std::move(onFail);
    GameEngine::LogEntry("Downloading new {0} from [{1}]", document.name, Url::Mask(url));
    Http::GetPatiently(url, {this, [this, version, path](const HttpResponse& response) { OnResponse(version, path, response); }});
}

void VersionedDownload::OnResponse(const std::string& version, const std::string& path, const HttpResponse& response) {
    if (!response.IsSuccessful()) return Fail(version, response.error);

    std::string text;
    try {
        text = Gzip::Decompress(response.body);
    } catch (const std::exception& exception) {
        return Fail(version, exception.what());
    }
    // Installing comes before writing, so text that `install` rejects never replaces the stored
    // file.
    if (text.empty() || !document.install(text)) return Fail(version, "The document cannot be read.");

    try {
        Files::Write(path, document.isStoredCompressed ? response.body : text);
    } catch (const FileError& error) {
        GameEngine::LogError(error);
        return GameEngine::ShowStorageFullAndReload({this, [this] { Finish(false); }});
    }
    GameEngine::LogEntry("Updated {0} to version [{1}]", document.fileName, version);
    Finish(true);
}

void VersionedDownload::Fail(const std::string& version, std::string_view error) {
    GameEngine::LogError("Error downloading {0} version [{1}]\n{2}", document.name, version, error);
    Finish(false);
}

void VersionedDownload::Finish(bool isSuccess) {
    const Delegate<void()> callback = isSuccess ? onLoaded : onLoadFail;
    // Cleared before the call, so that the callback may itself start another download without its
    // new callbacks being wiped.
    onLoaded = onLoadFail = {};
    callback();
}

}
