#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace Com::Velquor {

// A file mapped into memory, where only those parts take room that are used. The file may be deleted or replaced meanwhile, but not written
// into.
class MappedFile {
public:
    using Shared = std::shared_ptr<const MappedFile>;

    // Null when it is missing, empty or cannot be read.
    static Shared Open(const std::string& path);
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;
    ~MappedFile();

    std::string_view Bytes() const { return bytes; }
    // Gives the memory back until the bytes are used again.
    void Forget() const;

private:
    explicit MappedFile(std::string_view bytes) : bytes(bytes) {}

    std::string_view bytes;
};

}
