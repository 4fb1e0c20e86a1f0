/*
 * Computes checksums and digests, draws random bytes, and converts bytes to and from hexadecimal
 * and Base64 text. The digests and the ids are built as raw bytes first and then pass through
 * `ToHex`. Failures of OpenSSL's digest and random functions throw, while text that cannot be
 * decoded gives nothing.
 */
#include "engine/core/files/Digest.h"
#include "engine/core/text/Parse.h"
#include <libdeflate.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace Com::Velquor::Digest {

namespace {

const unsigned char* In(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }
unsigned char* Out(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

std::string HexDigest(std::string_view bytes, const EVP_MD* method) {
    std::string digest(EVP_MD_get_size(method), '\0');
    if (!EVP_Digest(bytes.data(), bytes.size(), Out(digest), nullptr, method, nullptr))
        throw std::runtime_error("Could not compute a digest.");
    return ToHex(digest);
}

}

// Uses libdeflate, which is several times as quick as zlib: every start of the game checks all bundles that came with it.
std::uint32_t Crc32(std::string_view bytes, std::uint32_t crc) {
    // Empty bytes may have a null pointer, for which libdeflate returns its starting value and
    // would lose the `crc` of the earlier pieces.
    return bytes.empty() ? crc : libdeflate_crc32(crc, bytes.data(), bytes.size());
}

std::string Md5Hex(std::string_view bytes) { return HexDigest(bytes, EVP_md5()); }
std::string Sha256Hex(std::string_view bytes) { return HexDigest(bytes, EVP_sha256()); }

std::string RandomBytes(int count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(Out(bytes), count) != 1) throw std::runtime_error("The system gave no random bytes.");
    return bytes;
}

std::string NewGuid() {
    // Gets the random bytes for 64 ids at once: every request to the backend has an id, and a call to the system costs more than its bytes.
    thread_local std::string store;
    // Each thread has its own store, so no lock is needed. It holds 1024 bytes; ids are cut from
    // its end, which moves no other bytes, and none is used twice.
    if (store.empty()) store = RandomBytes(64 * 16);
    std::string bytes = store.substr(store.size() - 16);
    store.resize(store.size() - 16);
    bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40); // version 4
    bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80); // the standard variant
    std::string text = ToHex(bytes);
    // Goes from back to front, so that an inserted dash doesn't shift the places still to come.
    // The 32 figures end up in groups of 8, 4, 4, 4 and 12.
    for (int at : {20, 16, 12, 8}) text.insert(at, 1, '-');
    return text;
}

std::string ToHex(std::string_view bytes) {
    constexpr std::string_view Figures = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    // `unsigned char` keeps the index from being negative for bytes above 127. The byte 0xAF gives
    // "af".
    for (unsigned char byte : bytes) text += {Figures[byte >> 4], Figures[byte & 15]};
    return text;
}

std::optional<std::string> FromHex(std::string_view text) {
    if (text.size() % 2 != 0) return std::nullopt;
    std::string bytes;
    for (; !text.empty(); text.remove_prefix(2)) {
        const std::optional<std::uint64_t> byte = Parse::Hex(text.substr(0, 2));
        if (!byte) return std::nullopt;
        bytes += static_cast<char>(*byte);
    }
    return bytes;
}

std::string ToBase64(std::string_view bytes) {
    // Each 3 bytes begun take 4 characters, and OpenSSL also writes a closing zero: 4 bytes need 8
    // + 1. The resize then drops that zero.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(Out(text), In(bytes), static_cast<int>(bytes.size())));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    if (text.empty()) return "";
    const int padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    std::string bytes(text.size(), '\0');
    const int size = EVP_DecodeBlock(Out(bytes), In(text), static_cast<int>(text.size()));
    // OpenSSL counts padding as zero bytes: "QQ==" decodes to 3 bytes, of which 3 - 2 = 1 is real.
    // Invalid text gives -1, which is below any padding.
    if (size < padding) return std::nullopt;
    bytes.resize(size - padding);
    return bytes;
}

}
