#pragma once
#include "engine/core/files/Files.h"
#include "engine/core/files/LaterWrites.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// Writes the files of all `BackedUpFile` objects, such as the player's records, on another thread while the game goes on.
inline LaterWrites storeWrites;

// A file and beside it a backup, ".bak", with the last valid content before the present one. `parse` turns bytes into a Ptr; for bytes that
// aren't valid, it must throw or return an empty one.
template <class Parse> class BackedUpFile {
public:
    BackedUpFile(std::string path, Parse parse) : path(std::move(path)), parse(std::move(parse)) {}

    // Reads the file, or its backup if the file is damaged. Empty if neither is valid.
    auto Read() const {
        storeWrites.Finish();
        auto content = TryParse(path, Files::Read(path));
        return content ? content : TryParse(path + ".bak", Files::Read(path + ".bak"));
    }

    // Writes new content, or throws a `FileError`. If the process ends meanwhile, the file has either its old or its new content.
    void Write(const std::string& bytes) const { WriteBoth(path, ValidBytes(), bytes); }

    // Like `Write`, but on another thread. `failed` is called if the files can't be written.
    void WriteLater(std::string bytes, Delegate<void(const std::string& error)> failed) const {
        storeWrites.Begin([path = path, before = ValidBytes(), bytes = std::move(bytes)] { WriteBoth(path, before, bytes); },
                          std::move(failed));
    }

private:
    static void WriteBoth(const std::string& path, const std::optional<std::string>& before, const std::string& bytes) {
        if (before) Files::Write(path + ".bak", *before, Files::Access::OwnerOnly);
        Files::Write(path, bytes, Files::Access::OwnerOnly);
    }

    std::optional<std::string> ValidBytes() const {
        storeWrites.Finish();
        auto bytes = Files::Read(path);
        return TryParse(path, bytes) ? std::move(bytes) : std::nullopt;
    }

    std::invoke_result_t<Parse, const std::string&> TryParse(const std::string& file, const std::optional<std::string>& bytes) const {
        try {
            if (bytes && !bytes->empty()) return parse(*bytes);
        } catch (const std::exception& exception) {
            GameEngine::LogWarning("Could not read [{0}]: {1}", file, exception.what());
        }
        return nullptr;
    }

    std::string path;
    Parse parse;
};

}
