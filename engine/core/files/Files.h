#pragma once
#include "engine/core/List.h"
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Com::Velquor {

// Thrown when a change to the disk fails.
class FileError : public std::runtime_error {
public:
    FileError(const std::string& action, const std::string& path, int errorNumber);
};

// Whole files as bytes in a std::string, from any thread. Functions that only read never throw; those that change the disk throw FileError.
namespace Files {

enum class Access { Everyone, OwnerOnly };
// `Replaceable` doesn't wait for the disk, so a power cut may damage the file. It is for data that can be fetched again and that is checked
// when it is read.
enum class Safety { Synced, Replaceable };

bool Exists(const std::string& path);
bool FolderExists(const std::string& path);
// Nothing when the file is missing or cannot be read.
std::optional<std::string> Read(const std::string& path);
// The size of a file, or of all files below a folder; 0 when missing.
std::int64_t Size(const std::string& path);
// The names in a folder, sorted.
List<std::string> FilesIn(const std::string& folder);
List<std::string> FoldersIn(const std::string& folder);

// Writes a second file, syncs it and renames it, so that a crash or a full disk leaves either the old file or the new one. Makes missing
// folders.
void Write(const std::string& path, std::string_view bytes, Access access = Access::Everyone, Safety safety = Safety::Synced);
// For logs: a crash may leave half of what was appended. `access` counts only if the file is new.
void Append(const std::string& path, std::string_view bytes, Access access = Access::Everyone);
// If there is a file at `to`, replaces it.
void Move(const std::string& from, const std::string& to);
// Gives a file a second name instead of copying it. False if the disk can't do that. Don't write into the file afterwards, as it would
// change under both names.
bool Link(const std::string& from, const std::string& to);
void CreateFolder(const std::string& path);
// Deletes a file, or a folder with all in it. False if there was none.
bool Delete(const std::string& path);

std::string Combine(std::string_view folder, std::string_view name);
std::string FolderOf(std::string_view path);
std::string NameOf(std::string_view path);

// Checks for names that come from outside. A safe name is one entry of a folder; a safe path is safe names joined by "/", so it cannot
// leave its folder.
bool IsSafeName(std::string_view name);
bool IsSafePath(std::string_view path);

// While such an object exists, every write fails halfway, as on a full disk.
class SimulatedFullDisk {
public:
    SimulatedFullDisk();
    SimulatedFullDisk(const SimulatedFullDisk&) = delete;
    SimulatedFullDisk& operator=(const SimulatedFullDisk&) = delete;
    ~SimulatedFullDisk();
};

// A new, empty folder that is deleted with this object.
class TemporaryFolder {
public:
    TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder();

    const std::string& Path() const { return path; }
    std::string operator/(std::string_view name) const { return Combine(path, name); }

private:
    std::string path;
};

}

}
