#pragma once
#include "engine/core/files/MappedFile.h"

namespace Com::Velquor::Cook {

// The bytes of something that was cooked, such as a picture. Copies share them. If they come from the cache, they are read from its file
// only when they are needed.
class Bytes {
public:
    Bytes() = default;
    Bytes(std::string bytes);
    Bytes(const char* text) : Bytes(std::string(text)) {}
    // Maps an existing file that is never written into.
    explicit Bytes(const std::string& folder, const std::string& name);

    operator std::string_view() const { return view; }
    bool IsEmpty() const { return view.empty(); }
    // A short text that changes with the bytes. For a mapped file it consists of name, size and time, so that the file needn't be read.
    // Otherwise it is a hash.
    std::string Stamp() const;

private:
    std::shared_ptr<const void> keeper;
    std::string_view view;
    std::string stamp;
};

}
