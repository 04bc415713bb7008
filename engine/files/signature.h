// Whether a file comes from the people who make the game: signatures of the kind Ed25519. Keys, digests and
// signatures are texts of hexadecimal digits.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

// Two files have the same digest only when they are the same. Empty when the file can't be read.
std::string fileDigest(const std::filesystem::path& file);

// Whether the owner of the secret key that belongs to `publicKey` signed this message. Anything malformed is
// no.
bool isSigned(std::string_view message, std::string_view signature, std::string_view publicKey);

// ---- For the makers' tools ----

struct SigningKeys {
    std::string publicKey;
    std::string secretKey;
};
SigningKeys makeSigningKeys();
// Empty when the key is none.
std::string sign(std::string_view message, std::string_view secretKey);
