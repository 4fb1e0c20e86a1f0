/*
 * Turns a named set of entries into the bytes of a bundle's file and back. `Write` sorts the
 * entries and puts a table with a checksum before their contents. `FromBytes` and `Open` both end
 * in `Read`, which walks the table and the contents side by side and refuses what does not fit.
 * `Find` then relies on the order that `Read` has verified. The views in a loaded bundle point
 * into its table copy and into its string or mapping, so they hold only as long as the bundle
 * does.
 */
#include "engine/assets/Bundle.h"

#include "engine/core/files/Digest.h"

#include <algorithm>
#include <limits>
#include <map>
#include <mutex>
#include <sys/stat.h>
#include <tuple>

namespace Com::Velquor {

namespace {

constexpr std::string_view Signature = "CVB1";

// Entries are ordered by kind, then by id. `Find` spells out the same order by hand, so the two
// must change together.
auto KeyOf(const Bundle::Entry& entry) { return std::pair(entry.kind, entry.id); }

void AppendNumber(std::string& out, std::size_t number) {
    if (number > std::numeric_limits<std::uint32_t>::max()) throw BundleError("an entry is too large for a bundle");
    // Low byte first: 258 becomes the bytes 2, 1, 0, 0.
    for (int shift = 0; shift < 32; shift += 8) out += static_cast<char>(number >> shift);
}

void AppendText(std::string& out, std::string_view text) {
    AppendNumber(out, text.size());
    out += text;
}

// Reads values one after another from some bytes, and never beyond their end.
struct Reader {
    std::string_view Bytes(std::size_t count) {
        if (count > rest.size()) throw BundleError("it is cut short");
        const auto bytes = rest.substr(0, count);
        rest.remove_prefix(count);
        return bytes;
    }

    std::uint32_t Number() {
        const auto bytes = Bytes(4);
        std::uint32_t number = 0;
        // Starts with the highest byte, which is stored last, so 2, 1, 0, 0 gives 258 again.
        // Without the cast, a byte above 127 could be negative as a char and would set all the
        // higher bits.
        for (int i = 3; i >= 0; --i) number = number << 8 | static_cast<unsigned char>(bytes[i]);
        return number;
    }

    std::string_view Text() { return Bytes(Number()); }

    std::string_view rest;
};

// What tells whether a file has changed: its place on the disk, its size and its time.
using Identity = std::tuple<dev_t, ino_t, off_t, std::int64_t>;
Identity IdentityOf(const std::string& path) {
    struct stat status {};
    stat(path.c_str(), &status);
    return {status.st_dev, status.st_ino, status.st_size, status.st_mtim.tv_sec * 1'000'000'000 + status.st_mtim.tv_nsec};
}

using KeptFiles = std::map<std::pair<Identity, std::optional<std::uint32_t>>, Bundle::Shared>;
KeptFiles* keptFiles = nullptr;
std::mutex keptFilesMutex;

}

std::string Bundle::Write(std::string_view name, const std::vector<std::string>& needs, std::vector<Entry> entries) {
    std::ranges::sort(entries, {}, KeyOf);
    std::string table;
    AppendText(table, name);
    AppendNumber(table, needs.size());
    for (const auto& need : needs) AppendText(table, need);
    AppendNumber(table, entries.size());
    std::size_t contentSize = 0;
    for (const auto& entry : entries) {
        AppendText(table, entry.kind);
        AppendText(table, entry.id);
        AppendNumber(table, entry.bytes.size());
        contentSize += entry.bytes.size();
    }

    // The header takes 12 bytes. A bundle named "a" with no needs and one entry of kind "k", id
    // "i" and 3 bytes has a table of 13 + 14 bytes, so its file has 12 + 27 + 3 = 42.
    std::string file(Signature);
    AppendNumber(file, table.size());
    AppendNumber(file, Digest::Crc32(table));
    file.reserve(file.size() + table.size() + contentSize);
    file += table;
    for (const auto& entry : entries) file += entry.bytes;
    return file;
}

Bundle::Shared Bundle::FromBytes(std::string bytes, std::optional<std::uint32_t> crc) {
    std::shared_ptr<Bundle> bundle(new Bundle);
    bundle->owned = std::move(bytes);
    // The view is taken only after the move, as moving a short string can put its characters at
    // another address.
    bundle->file = bundle->owned;
    bundle->Read(crc);
    return bundle;
}

Bundle::Shared Bundle::Open(const std::string& path, std::optional<std::uint32_t> crc) {
    std::unique_lock<std::mutex> alone;
    if (keptFiles) alone = std::unique_lock(keptFilesMutex);
    Shared unkept;
    // The CRC is part of the key, so a file that was opened without one is still checked in full
    // when a caller brings one. If opening throws, the slot stays empty and the next call tries
    // again.
    Shared& known = keptFiles ? (*keptFiles)[{IdentityOf(path), crc}] : unkept;
    if (known) return known;

    std::shared_ptr<Bundle> bundle(new Bundle);
    bundle->mapping = MappedFile::Open(path);
    if (!bundle->mapping) throw BundleError("it is missing, empty or cannot be read");
    bundle->file = bundle->mapping->Bytes();
    bundle->Read(crc);
    // `Read` has loaded the whole file to check it. This frees the memory; the system loads each part again when it is needed.
    bundle->mapping->Forget();
    return known = bundle;
}

void Bundle::KeepOpen(bool isWanted) {
    static KeptFiles kept;
    keptFiles = isWanted ? &kept : nullptr;
}

void Bundle::Read(std::optional<std::uint32_t> crc) {
    Reader content{file};
    if (content.Bytes(Signature.size()) != Signature) throw BundleError("it is no bundle");
    const auto tableSize = content.Number();
    const auto tableCrc = content.Number();
    tableBytes = content.Bytes(tableSize);
    Reader table{tableBytes};
    if (Digest::Crc32(table.rest) != tableCrc) throw BundleError("its table is damaged");

    name = table.Text();
    for (auto count = table.Number(); count > 0; --count) needs.emplace_back(table.Text());
    for (auto count = table.Number(); count > 0; --count) {
        // Braces evaluate their parts from left to right, which reads kind, id and size in the
        // table's order. No offsets are stored: each entry takes the bytes that follow those of
        // the entry before.
        const Entry entry{table.Text(), table.Text(), content.Bytes(table.Number())};
        // Equal keys are refused too, so `Find` has at most one match.
        if (!entries.empty() && KeyOf(entries.back()) >= KeyOf(entry)) throw BundleError("its entries are out of order");
        entries.push_back(entry);
    }
    if (!table.rest.empty() || !content.rest.empty()) throw BundleError("it is longer than its table says");
    if (crc && Digest::Crc32(file) != *crc) throw BundleError("its CRC is wrong");
}

std::optional<std::string_view> Bundle::Find(std::string_view kind, std::string_view id) const {
    const auto found = std::ranges::partition_point(entries, [&](const Entry& entry) {
        const int order = entry.kind.compare(kind);
        return order < 0 || (order == 0 && entry.id < id);
    });
    if (found == entries.end() || found->kind != kind || found->id != id) return {};
    return found->bytes;
}

}
