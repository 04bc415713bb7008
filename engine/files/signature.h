// Checks whether a file comes from the makers of the game, with Ed25519 signatures. Keys, digests and
// signatures are hexadecimal texts.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

// Different files have different digests. Empty when the file can't be read.
std::string fileDigest(const std::filesystem::path& file);

// Whether the message was signed with the secret key that belongs to `publicKey`. Returns false if any of
// these texts is malformed.
bool isSigned(std::string_view message, std::string_view signature, std::string_view publicKey);

// ---- For the makers' tools ----

struct SigningKeys {
    std::string publicKey;
    std::string secretKey;
};
SigningKeys makeSigningKeys();
// Returns an empty text when the key is invalid.
std::string sign(std::string_view message, std::string_view secretKey);
