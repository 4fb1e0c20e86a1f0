#pragma once
#include "engine/core/JsonValue.h"

#include <functional>

namespace Com::Velquor::Cook {

struct Harvest;

// The cooked folder. Files are replaced whole and only when they differ, so a game that runs from it is not disturbed.
class OutputFolder {
public:
    explicit OutputFolder(std::string folder) : folder(std::move(folder)) {}

    // Whether the last run has cooked the same content without faults, and all its files are still there.
    bool IsUpToDate(const std::string& fingerprint) const;
    void Write(const std::string& path, std::string_view bytes);
    // Writes a file whose path contains the version of its content. If the file exists already, nothing is written, and `bytes` isn't
    // called.
    void WriteVersion(const std::string& path, const std::function<const std::string&()>& bytes);
    // Deletes the files of the last run that this one has not written.
    void Finish(const std::string& fingerprint);

private:
    // What the last run has noted in this folder: first the fingerprint of the content that it cooked, then the files that it wrote.
    List<std::string> LastRun() const;
    void Record(const std::string& fingerprint, const List<std::string>& files) const;

    std::string folder;
    List<std::string> written;
    bool isWriting = false;
};

// Writes the built-in pack, the bundles with their manifest, the files that come with the app, and the CDN folder.
void Deliver(const Harvest& harvest, const JsonValue& config, const JsonValue& texts, const std::string& cacheFolder, OutputFolder& out);

}
