/*
 * Packs and unpacks gzip data in memory with zlib. Both directions set up a stream over the input
 * with `StreamOver`, aim it at a string with `AimAt` and cut the string to the bytes written.
 * Packing takes one call into a buffer of the greatest possible size, while unpacking loops,
 * because the true size is known only at the end.
 */
#include "engine/core/files/Gzip.h"
#include "engine/core/files/LargePages.h"
#include <algorithm>
#include <limits>
#include <memory>
#include <stdexcept>
#define ZLIB_CONST
#include <zlib.h>

namespace Com::Velquor::Gzip {

namespace {

// The added 16 makes zlib use the gzip header and trailer instead of its own.
constexpr int GzipWindow = MAX_WBITS + 16;
constexpr std::size_t LargeText = 1 << 20;
constexpr std::size_t LargestPiece = std::numeric_limits<uInt>::max();

z_stream StreamOver(std::string_view bytes) {
    if (bytes.size() > LargestPiece) throw std::runtime_error("Too much data for gzip.");
    z_stream stream{};
    stream.next_in = reinterpret_cast<const Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    return stream;
}

void AimAt(z_stream& stream, std::string& out, std::size_t used) {
    stream.next_out = reinterpret_cast<Bytef*>(out.data() + used);
    stream.avail_out = static_cast<uInt>(std::min(LargestPiece, out.size() - used));
}

// The unpacked size that the end of the file states, to reserve memory. As a damaged file may state anything, it is limited to 64 times the
// packed size.
std::size_t LikelySize(std::string_view bytes) {
    std::size_t stated = 0;
    // The size is stored with its lowest byte first, so it is read backwards: an ending of 10 27
    // 00 00 gives 0x2710, or 10000. With 100 packed bytes it would be cut to 6400.
    for (std::size_t i = 1; i <= 4 && i <= bytes.size(); ++i) stated = stated << 8 | static_cast<unsigned char>(bytes[bytes.size() - i]);
    return std::min(stated, bytes.size() * 64);
}

}

std::string Compress(std::string_view bytes, int level) {
    z_stream stream = StreamOver(bytes);
    if (deflateInit2(&stream, level, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("Could not start gzip.");
    const std::unique_ptr<z_stream, decltype(&deflateEnd)> closer(&stream, deflateEnd);

    std::string out(deflateBound(&stream, bytes.size()), '\0');
    AimAt(stream, out, 0);
    if (deflate(&stream, Z_FINISH) != Z_STREAM_END) throw std::runtime_error("Could not compress with gzip.");
    out.resize(stream.total_out);
    return out;
}

std::string Decompress(std::string_view bytes, std::size_t limit) {
    z_stream stream = StreamOver(bytes);
    if (inflateInit2(&stream, GzipWindow) != Z_OK) throw std::runtime_error("Could not start gzip.");
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> closer(&stream, inflateEnd);

    std::string out;
    // The extra byte lets the text grow just past `limit`, which is how too much data is noticed.
    out.reserve(std::min(limit, LikelySize(bytes)) + 1);
    // Comes before the resize, which fills the memory with zeros and so makes the system hand out
    // its pages.
    if (out.capacity() > LargeText) PreferLargePages(out.data(), out.capacity());
    out.resize(out.capacity());
    std::size_t used = 0;
    while (true) {
        // Doubles the room, but never beyond `limit` + 1. This may move the string, so the stream
        // is aimed anew in each round.
        if (used == out.size()) out.resize(std::min(limit, used * 2) + 1);
        AimAt(stream, out, used);
        const int result = inflate(&stream, Z_NO_FLUSH);
        used = reinterpret_cast<char*>(stream.next_out) - out.data();
        if (used > limit) throw std::runtime_error("The gzip data unpacks to more than is allowed.");
        // More room or more input is needed. If the input has run out, the next round makes no
        // progress, and zlib's error ends the loop as "cut short".
        if (result == Z_OK) continue;
        if (result != Z_STREAM_END) throw std::runtime_error(std::string("Invalid gzip data: ") + (stream.msg ? stream.msg : "cut short"));
        // A file may be several gzip members in a row.
        if (!HasSignature(bytes.substr(bytes.size() - stream.avail_in))) break;
        // Keeps the place in the input, and `used` goes on counting, so the next member's text
        // follows the last one's.
        inflateReset(&stream);
    }
    out.resize(used);
    return out;
}

bool HasSignature(std::string_view bytes) { return bytes.starts_with("\x1f\x8b"); }

}
