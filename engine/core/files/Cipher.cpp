/*
 * Seals bytes under a key with a fresh random nonce, and opens them again. `Encrypt` and `Decrypt`
 * only join and cut up the parts of the sealed bytes; both leave the work to `Run`, which drives
 * one OpenSSL context in either direction. The tag is an output of sealing and an input of
 * opening, where a mismatch gives nothing instead of an exception.
 */
#include "engine/core/files/Cipher.h"
#include "engine/core/files/Digest.h"
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

namespace Com::Velquor::Cipher {

namespace {

// Sealed bytes are: signature, nonce, cipher text, tag. No UTF-8 text starts like the signature.
constexpr std::string_view Signature = "\x89VQ1";
constexpr int NonceSize = 12;
constexpr int TagSize = 16;

// The order counts: the value is passed to OpenSSL, for which 0 means decrypt and 1 encrypt.
enum Direction { Opening, Sealing };

const unsigned char* In(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }

// Encrypts or decrypts `input`. Encrypting writes `tag`, and decrypting checks it.
std::optional<std::string> Run(Direction direction, std::string_view input, std::string_view key, std::string_view nonce,
                               std::string& tag) {
    if (key.size() != KeySize) throw std::invalid_argument("An encryption key has 32 bytes.");
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> owner(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    EVP_CIPHER_CTX* context = owner.get();
    // GCM adds no padding, so the output is exactly as long as the input.
    std::string output(input.size(), '\0');
    auto* out = reinterpret_cast<unsigned char*>(output.data());
    int written = 0;

    // The first step that fails ends the chain. The expected tag must be set before the final
    // call, which checks it; a new tag exists only after that call.
    const bool done = context && EVP_CipherInit_ex(context, EVP_aes_256_gcm(), nullptr, In(key), In(nonce), direction) == 1 &&
                      (input.empty() || EVP_CipherUpdate(context, out, &written, In(input), static_cast<int>(input.size())) == 1) &&
                      (direction == Sealing || EVP_CIPHER_CTX_ctrl(context, EVP_CTRL_GCM_SET_TAG, TagSize, tag.data()) == 1) &&
                      EVP_CipherFinal_ex(context, out + written, &written) == 1 &&
                      (direction == Opening || EVP_CIPHER_CTX_ctrl(context, EVP_CTRL_GCM_GET_TAG, TagSize, tag.data()) == 1);
    return done ? std::optional(std::move(output)) : std::nullopt;
}

}

std::string NewKey() { return Digest::RandomBytes(KeySize); }

std::string Encrypt(std::string_view plain, std::string_view key) {
    // GCM must not use a nonce twice with the same key, so each call draws a new one.
    const std::string nonce = Digest::RandomBytes(NonceSize);
    std::string tag(TagSize, '\0');
    const std::optional<std::string> body = Run(Sealing, plain, key, nonce, tag);
    if (!body) throw std::runtime_error("Could not encrypt.");
    return std::string(Signature) + nonce + *body + tag;
}

std::optional<std::string> Decrypt(std::string_view sealed, std::string_view key) {
    // The shortest sealed text, that of an empty string, has 4 + 12 + 16 = 32 bytes. With fewer,
    // the unsigned subtractions below would wrap around.
    if (!IsEncrypted(sealed) || sealed.size() < Signature.size() + NonceSize + TagSize) return std::nullopt;
    sealed.remove_prefix(Signature.size());
    std::string tag(sealed.substr(sealed.size() - TagSize));
    return Run(Opening, sealed.substr(NonceSize, sealed.size() - NonceSize - TagSize), key, sealed.substr(0, NonceSize), tag);
}

bool IsEncrypted(std::string_view bytes) { return bytes.starts_with(Signature); }

}
