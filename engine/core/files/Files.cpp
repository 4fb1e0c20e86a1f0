/*
 * Reads, writes and manages whole files through POSIX calls and std::filesystem. `Write` is the
 * central path: it locks a file beside the target, lets `Fill` put the bytes into it, renames it
 * over the target and, if asked, syncs the folder. Functions that change the disk turn `errno` or
 * an error code into a FileError, so nothing may overwrite `errno` between the failure and the
 * throw. A shared counter lets SimulatedFullDisk make writes fail.
 */
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Com::Velquor {

FileError::FileError(const std::string& action, const std::string& path, int errorNumber)
    : std::runtime_error(Format("Could not {0} [{1}]: {2}", action, path, std::generic_category().message(errorNumber))) {}

namespace Files {

namespace {

namespace fs = std::filesystem;

// A count and not a flag, so that several SimulatedFullDisk objects may overlap. It is atomic
// because files are written from any thread.
std::atomic<int> simulatedFullDisks = 0;

// Owns a file descriptor. Closing it also releases the lock that `Write` takes on it.
class OpenFile {
public:
    // With O_CLOEXEC, a program started by this process doesn't inherit the descriptor, nor a lock
    // held through it.
    OpenFile(const std::string& path, int flags, mode_t mode = 0) : descriptor(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;
    ~OpenFile() {
        if (IsOpen()) close(descriptor);
    }

    bool IsOpen() const { return descriptor >= 0; }

    bool WriteAll(std::string_view bytes) const {
        while (!bytes.empty()) {
            // The system may take only a part of the bytes, or none when a signal interrupts the
            // call. The loop then goes on with the rest.
            const ssize_t written = write(descriptor, bytes.data(), bytes.size());
            if (written < 0 && errno != EINTR) return false;
            if (written > 0) bytes.remove_prefix(written);
        }
        return true;
    }

    // Whether `path` still names the file that is open here. Another writer may have renamed or
    // deleted it since it was opened, and a lock on it would then protect nothing.
    bool IsStillAt(const std::string& path) const {
        struct stat held {
        }, named{};
        return fstat(descriptor, &held) == 0 && stat(path.c_str(), &named) == 0 && held.st_ino == named.st_ino;
    }

    const int descriptor;
};

bool Fill(const OpenFile& file, std::string_view bytes, Access access, Safety safety) {
    // A crash may have left a longer file here. It is emptied only now, under the lock: O_TRUNC on
    // opening would wipe what another writer is just filling in.
    if (ftruncate(file.descriptor, 0) != 0) return false;
    // The mode given to `open` counts only for a new file, so one left by a crash gets its rights
    // here, before any bytes are in it.
    if (access == Access::OwnerOnly && fchmod(file.descriptor, 0600) != 0) return false;
    if (simulatedFullDisks > 0) {
        // Really writes the first half, such as 5 of 10 bytes, and then sets the `errno` that
        // `Write` reports.
        file.WriteAll(bytes.substr(0, bytes.size() / 2));
        errno = ENOSPC;
        return false;
    }
    return file.WriteAll(bytes) && (safety == Safety::Replaceable || fsync(file.descriptor) == 0);
}

// A rename is safe from a power cut only once its folder is synced.
void SyncFolderOf(const std::string& path) {
    const std::string name = FolderOf(path);
    // If the folder cannot be opened, the sync is left out without an error, as the rename has
    // already happened.
    if (const OpenFile folder(name.empty() ? "." : name, O_RDONLY | O_DIRECTORY); folder.IsOpen()) fsync(folder.descriptor);
}

List<std::string> EntriesIn(const std::string& folder, fs::file_type type) {
    List<std::string> names;
    std::error_code error, ignored;
    // An error ends the loop, so a missing folder gives an empty list. `status` follows symbolic
    // links, so a link to a file counts as a file.
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        if (entry->status(ignored).type() == type) names.Add(entry->path().filename().string());
    }
    std::sort(names.data(), names.data() + names.Count());
    return names;
}

}

bool Exists(const std::string& path) {
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

bool FolderExists(const std::string& path) {
    std::error_code ignored;
    return fs::is_directory(path, ignored);
}

std::optional<std::string> Read(const std::string& path) {
    const OpenFile file(path, O_RDONLY);
    struct stat facts {};
    if (!file.IsOpen() || fstat(file.descriptor, &facts) != 0) return std::nullopt;

    // Reads in pieces that fit into the processor's cache. A string of the whole size would first be filled with zeros.
    std::string bytes;
    bytes.reserve(facts.st_size);
    char piece[32 << 10];
    // Ends when `read` returns 0. The size from `fstat` only reserves memory, so a file that has
    // grown since is still read to its end.
    while (const ssize_t got = read(file.descriptor, piece, sizeof piece)) {
        if (got < 0 && errno != EINTR) return std::nullopt;
        if (got > 0) bytes.append(piece, got);
    }
    return bytes;
}

std::int64_t Size(const std::string& path) {
    std::error_code error;
    // Asking for the size of a folder is an error, which leads to the walk below. A missing path
    // fails there as well and leaves the total at 0.
    if (const std::uintmax_t size = fs::file_size(path, error); !error) return static_cast<std::int64_t>(size);
    std::int64_t total = 0;
    for (fs::recursive_directory_iterator entry(path, error), end; !error && entry != end; entry.increment(error)) {
        if (Exists(entry->path())) total += Size(entry->path());
    }
    return total;
}

List<std::string> FilesIn(const std::string& folder) { return EntriesIn(folder, fs::file_type::regular); }
List<std::string> FoldersIn(const std::string& folder) { return EntriesIn(folder, fs::file_type::directory); }

// Writes to `path` + ".writing" first. That name is always the same, so that crashes leave one such file at most; writers of the same path
// take turns by locking it.
void Write(const std::string& path, std::string_view bytes, Access access, Safety safety) {
    CreateFolder(FolderOf(path));
    const std::string aside = path + ".writing";
    while (true) {
        const OpenFile file(aside, O_WRONLY | O_CREAT, access == Access::OwnerOnly ? 0600 : 0666);
        if (!file.IsOpen()) throw FileError("write", path, errno);
        // If writer B waits while writer A renames the file, B then holds the lock on what is now
        // the finished target. It must start over with a new file, or it would write straight into
        // the target.
        if ((flock(file.descriptor, LOCK_EX) != 0 && errno == EINTR) || !file.IsStillAt(aside)) continue;
        // The rename happens while the lock is held, so no other writer can touch the file between
        // filling and renaming.
        if (Fill(file, bytes, access, safety) && rename(aside.c_str(), path.c_str()) == 0) {
            if (safety == Safety::Synced) SyncFolderOf(path);
            return;
        }

        // Kept because `unlink` may change `errno`.
        const int reason = errno;
        unlink(aside.c_str());
        throw FileError("write", path, reason);
    }
}

void Append(const std::string& path, std::string_view bytes, Access access) {
    CreateFolder(FolderOf(path));
    // Throws before opening the file, so here a simulated full disk leaves the old content as it
    // was.
    if (simulatedFullDisks > 0) throw FileError("append to", path, ENOSPC);
    const OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND, access == Access::OwnerOnly ? 0600 : 0666);
    if (!file.IsOpen() || !file.WriteAll(bytes)) throw FileError("append to", path, errno);
}

void Move(const std::string& from, const std::string& to) {
    CreateFolder(FolderOf(to));
    if (rename(from.c_str(), to.c_str()) != 0) throw FileError("move", from, errno);
    SyncFolderOf(to);
}

// `link` replaces nothing, so this is also false when `to` exists.
bool Link(const std::string& from, const std::string& to) { return simulatedFullDisks == 0 && link(from.c_str(), to.c_str()) == 0; }

void CreateFolder(const std::string& path) {
    std::error_code error;
    // An empty path is the folder of a bare file name, the current one, and needs no creating.
    // Folders that exist already are no error.
    if (!path.empty()) fs::create_directories(path, error);
    if (error) throw FileError("create", path, error.value());
}

bool Delete(const std::string& path) {
    std::error_code error;
    const std::uintmax_t removed = fs::remove_all(path, error);
    if (error) throw FileError("delete", path, error.value());
    return removed > 0;
}

// Adds a slash only where one is needed: "a" and "a/" with "b" both give "a/b", and an empty
// folder gives "b".
std::string Combine(std::string_view folder, std::string_view name) {
    return std::string(folder).append(folder.empty() || folder.ends_with('/') ? "" : "/").append(name);
}

std::string FolderOf(std::string_view path) { return fs::path(path).parent_path(); }
std::string NameOf(std::string_view path) { return fs::path(path).filename(); }

bool IsSafeName(std::string_view name) {
    // `unsigned char` matters: as negative values, the bytes of non-English UTF-8 letters would
    // count as control characters.
    const auto isForbidden = [](unsigned char c) { return c < ' ' || c == '/' || c == '\\'; };
    return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, isForbidden);
}

bool IsSafePath(std::string_view path) {
    const List<std::string> names = Text::Split(path, '/');
    // One bad name is enough to refuse the path: "a/../b" fails because of its middle part.
    return std::all_of(names.begin(), names.end(), IsSafeName);
}

SimulatedFullDisk::SimulatedFullDisk() { ++simulatedFullDisks; }
SimulatedFullDisk::~SimulatedFullDisk() { --simulatedFullDisks; }

TemporaryFolder::TemporaryFolder() : path(fs::temp_directory_path() / "corvane-XXXXXX") {
    // `mkdtemp` replaces the X's in place, so `path` holds the real name from here on.
    if (!mkdtemp(path.data())) throw FileError("create", path, errno);
}

TemporaryFolder::~TemporaryFolder() {
    // A destructor must not throw, so a folder that cannot be deleted is left behind.
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

}

}
