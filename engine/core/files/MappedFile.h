#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace Com::Velquor {

// A file mapped into memory. Only the parts that are read take up memory. The file may be deleted or replaced meanwhile, but must not be
// written into.
class MappedFile {
public:
    using Shared = std::shared_ptr<const MappedFile>;

    // Null if the file is missing, empty or can't be read.
    static Shared Open(const std::string& path);
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;
    ~MappedFile();

    std::string_view Bytes() const { return bytes; }
    // Frees the memory. If the bytes are used again, they are read from the file again.
    void Forget() const;

private:
    explicit MappedFile(std::string_view bytes) : bytes(bytes) {}

    std::string_view bytes;
};

}
