#pragma once

#include <string>
#include <string_view>

namespace Engine {

// Bytes travel in strings, as in files and answers from the web.

std::string RandomBytes(size_t count);
/// With capital letters as digits.
std::string ToHex(std::string_view bytes);
std::string ToBase64(std::string_view bytes);
/// Fails with a FormatError.
std::string FromBase64(std::string_view text);

std::string SHA256(std::string_view bytes);
std::string HMACSHA256(std::string_view key, std::string_view bytes);
/// What is kept in place of a password: slow to make, by PBKDF2 over HMAC-SHA256.
std::string HashPassword(std::string_view password, std::string_view salt, int iterations);
/// Compares in constant time, so that the time taken tells nothing of the secret.
bool IsSameSecret(std::string_view a, std::string_view b);
/// Signs with a private key in PEM form, by RSA over SHA-256.
std::string SignRSA(std::string_view privateKey, std::string_view bytes);

/// Enciphers by AES-256-GCM under a key of 32 bytes and a fresh nonce. The label is authenticated but not
/// stored: `Unseal` needs the same one.
std::string Seal(std::string_view key, std::string_view bytes, std::string_view label);
/// Fails with an InvalidDataError for another key or label, and for any change to the bytes.
std::string Unseal(std::string_view key, std::string_view sealed, std::string_view label);

/// A key for AES-256 in CBC mode.
struct CipherKey {
  std::string key, start;

  /// Derived by PBKDF2 over HMAC-SHA1.
  static CipherKey FromPassword(std::string_view password, std::string_view salt, int iterations);

  std::string Encipher(std::string_view bytes) const;
  /// Fails with an InvalidDataError when the bytes were made with another key or are damaged.
  std::string Decipher(std::string_view bytes) const;
};

}  // namespace Engine
