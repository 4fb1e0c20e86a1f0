#pragma once
#include "engine/core/files/MappedFile.h"
#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Com::Velquor {

// Thrown for bytes that are no valid bundle. what() says why.
class BundleError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A named set of resources in one file. It never changes, so any thread may read it.
//
// The file: "CVB1", the size and the CRC-32 of the table, the table, then the bytes of all entries in the table's order. The table holds
// the name, the needed bundles and kind, id and size of each entry. Numbers are 32 bits, low byte first; a text follows its length.
class Bundle {
public:
    struct Entry {
        std::string_view kind, id, bytes;
    };
    using Shared = std::shared_ptr<const Bundle>;

    // Returns the bytes of a bundle's file. The same content always gives the same bytes.
    static std::string Write(std::string_view name, const std::vector<std::string>& needs, std::vector<Entry> entries);

    // Makes a bundle from the bytes of its file. This function and `Open` check the table and, if `crc` is given, the whole file. They
    // throw a BundleError if it is damaged.
    static Shared FromBytes(std::string bytes, std::optional<std::uint32_t> crc = {});
    // Opens a bundle's file. Only the parts that are used take memory. While it is open, the file may be deleted or replaced, but not
    // written into.
    static Shared Open(const std::string& path, std::optional<std::uint32_t> crc = {});
    // From now on, a bundle's file stays open, and is checked again only when it has changed. For tests, which start one game after
    // another.
    static void KeepOpen(bool isWanted = true);

    Bundle(const Bundle&) = delete;
    Bundle& operator=(const Bundle&) = delete;

    const std::string& Name() const { return name; }
    // The bundles that its entries refer to, directly or through others.
    const std::vector<std::string>& Needs() const { return needs; }
    // Ordered by kind and id.
    const std::vector<Entry>& Entries() const { return entries; }
    std::optional<std::string_view> Find(std::string_view kind, std::string_view id) const;
    std::string_view File() const { return file; }

private:
    Bundle() = default;
    void Read(std::optional<std::uint32_t> crc);

    std::string owned;
    MappedFile::Shared mapping;
    std::string_view file;

    std::string tableBytes; // a copy of the file's table of contents, so that looking for an entry reads nothing from the file
    std::string name;
    std::vector<std::string> needs;
    std::vector<Entry> entries;
};

}
