#pragma once
#include "engine/core/Delegate.h"

#include <string>

namespace Com::Velquor {
struct HttpResponse;
}

namespace Com::Velquor::Pelmont {

// Downloads a new version of a compressed document, such as the configuration, passes it to `install` and stores it on the device. It keeps
// only the latest callbacks: if `Start` is called again before the end, those of the first call are never called.
class VersionedDownload : public Object {
public:
    struct Document {
        const char* name;     // what the log calls the document, such as "localization"
        const char* fileName; // what the log calls it once a new version is stored, such as "localization file"
        bool isStoredCompressed;
        // Gets the downloaded text, uses it and returns true. If the text isn't a valid document, it must throw without having changed
        // anything.
        Delegate<bool(const std::string& text)> install;
    };

    explicit VersionedDownload(Document document) : document(std::move(document)) {}

    void Start(const std::string& version, const std::string& url, const std::string& path, Delegate<void()> onSuccess,
               Delegate<void()> onFail);

private:
    void OnResponse(const std::string& version, const std::string& path, const HttpResponse& response);
    void Fail(const std::string& version, std::string_view error);
    void Finish(bool isSuccess);

    Document document;
    Delegate<void()> onLoaded;
    Delegate<void()> onLoadFail;
};

}
