#pragma once
#include "tools/cook/Stage.h"

namespace Com::Velquor::Cook {

// The content files of the project: all files in its content and feature folders except code and documents, and the fonts of its packages.
class Project {
public:
    Project(const std::filesystem::path& root, const std::filesystem::path& packages);

    // Returns a text that changes whenever a file, a package or the cook itself changes. To be fast, it doesn't read the files' content.
    std::string Fingerprint() const;
    std::vector<Source> Read() const;

    // Returns a text that changes whenever the cook's program does, for instance because the code of a component has changed.
    static std::string ProgramStamp();
    static Source SourceIn(const std::string& folder, const std::string& name, std::string bytes = {});

private:
    struct File {
        std::filesystem::path location;
        Source source;
    };

    void AddFolder(const std::filesystem::path& root, const std::string& folder);
    void AddFonts();

    std::filesystem::path packages;
    std::vector<File> files;
};

}
