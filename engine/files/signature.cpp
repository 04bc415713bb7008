#include "engine/files/signature.h"

#include <sodium.h>

#include <array>
#include <fstream>
#include <optional>
#include <vector>

namespace {

template <size_t SIZE>
using Bytes = std::array<unsigned char, SIZE>;

std::string toText(const unsigned char* bytes, size_t size) {
    std::string text(size * 2 + 1, '\0');
    sodium_bin2hex(text.data(), text.size(), bytes, size);
    text.pop_back(); // removes the zero that the library adds
    return text;
}

template <size_t SIZE>
std::optional<Bytes<SIZE>> toBytes(std::string_view text) {
    Bytes<SIZE> bytes;
    size_t length = 0;
    const bool isWhole =
        text.size() == SIZE * 2 &&
        sodium_hex2bin(bytes.data(), SIZE, text.data(), text.size(), nullptr, &length, nullptr) == 0;
    return isWhole && length == SIZE ? std::optional(bytes) : std::nullopt;
}

const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

} // namespace

std::string fileDigest(const std::filesystem::path& file) {
    std::ifstream input(file, std::ios::binary);
    if (!input)
        return "";
    crypto_generichash_state state;
    crypto_generichash_init(&state, nullptr, 0, crypto_generichash_BYTES);
    std::vector<char> part(64 * 1024);
    while (input) {
        input.read(part.data(), static_cast<std::streamsize>(part.size()));
        crypto_generichash_update(&state, bytesOf({part.data(), part.size()}), input.gcount());
    }
    Bytes<crypto_generichash_BYTES> digest;
    crypto_generichash_final(&state, digest.data(), digest.size());
    return input.bad() ? "" : toText(digest.data(), digest.size());
}

bool isSigned(std::string_view message, std::string_view signature, std::string_view publicKey) {
    const auto signatureBytes = toBytes<crypto_sign_BYTES>(signature);
    const auto keyBytes = toBytes<crypto_sign_PUBLICKEYBYTES>(publicKey);
    return signatureBytes && keyBytes &&
           crypto_sign_verify_detached(signatureBytes->data(), bytesOf(message), message.size(),
                                       keyBytes->data()) == 0;
}

SigningKeys makeSigningKeys() {
    Bytes<crypto_sign_PUBLICKEYBYTES> publicKey;
    Bytes<crypto_sign_SECRETKEYBYTES> secretKey;
    crypto_sign_keypair(publicKey.data(), secretKey.data());
    return {toText(publicKey.data(), publicKey.size()), toText(secretKey.data(), secretKey.size())};
}

std::string sign(std::string_view message, std::string_view secretKey) {
    const auto keyBytes = toBytes<crypto_sign_SECRETKEYBYTES>(secretKey);
    if (!keyBytes)
        return "";
    Bytes<crypto_sign_BYTES> signature;
    crypto_sign_detached(signature.data(), nullptr, bytesOf(message), message.size(), keyBytes->data());
    return toText(signature.data(), signature.size());
}
