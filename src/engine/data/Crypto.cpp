#include "engine/data/Crypto.h"

#include <openssl/bio.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/pem.h>
#include <openssl/rand.h>

#include <memory>

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace Engine {

namespace {

template <auto Free>
struct Freed {
  void operator()(auto* object) const { Free(object); }
};

const uint8_t* Bytes(std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); }
uint8_t* Bytes(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }

std::string Run(const CipherKey& key, std::string_view bytes, bool enciphers) {
  const std::unique_ptr<EVP_CIPHER_CTX, Freed<EVP_CIPHER_CTX_free>> cipher(EVP_CIPHER_CTX_new());
  std::string result(bytes.size() + EVP_MAX_BLOCK_LENGTH, '\0');
  int length = 0, rest = 0;
  if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, Bytes(std::string_view(key.key)),
                         Bytes(std::string_view(key.start)), enciphers) ||
      !EVP_CipherUpdate(cipher.get(), Bytes(result), &length, Bytes(bytes), int(bytes.size())) ||
      !EVP_CipherFinal_ex(cipher.get(), Bytes(result) + length, &rest)) {
    throw InvalidDataError("Enciphered with another key, or damaged");
  }
  result.resize(size_t(length + rest));
  return result;
}

constexpr size_t nonceLength = 12, tagLength = 16;

/// Sealing fills in the tag, and unsealing checks it.
std::string RunGCM(std::string_view key, std::string_view nonce, std::string_view label,
                   std::string_view bytes, std::string& tag, bool seals) {
  if (key.size() != 32) throw ArgumentError("A key has 32 bytes", "key");
  const std::unique_ptr<EVP_CIPHER_CTX, Freed<EVP_CIPHER_CTX_free>> cipher(EVP_CIPHER_CTX_new());
  const auto passTag = [&](int way) { return EVP_CIPHER_CTX_ctrl(cipher.get(), way, tagLength, tag.data()); };
  std::string result(bytes.size(), '\0');
  int length = 0;
  if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce), seals) ||
      !EVP_CipherUpdate(cipher.get(), nullptr, &length, Bytes(label), int(label.size())) ||
      !EVP_CipherUpdate(cipher.get(), Bytes(result), &length, Bytes(bytes), int(bytes.size())) ||
      (!seals && !passTag(EVP_CTRL_GCM_SET_TAG)) ||
      !EVP_CipherFinal_ex(cipher.get(), Bytes(result), &length) ||
      (seals && !passTag(EVP_CTRL_GCM_GET_TAG))) {
    throw InvalidDataError("Sealed with another key, or damaged");
  }
  return result;
}

}  // namespace

std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(Bytes(bytes), int(count)) != 1) throw InvalidOperationError("No random bytes to be had");
  return bytes;
}

std::string ToHex(std::string_view bytes) {
  std::string text;
  for (const char byte : bytes) text += Format("{0:X2}", uint8_t(byte));
  return text;
}

std::string ToBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
  return text;
}

std::string FromBase64(std::string_view text) {
  text = Trim(text);
  std::string bytes(text.size() / 4 * 3, '\0');
  const int length = EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size()));
  if (length < 0 || size_t(length) != bytes.size()) throw FormatError("Not base64");
  const size_t padding = text.size() - (text.find_last_not_of('=') + 1);
  if (padding > 2) throw FormatError("Not base64");
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string SHA256(std::string_view bytes) {
  std::string digest(32, '\0');
  EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), nullptr, EVP_sha256(), nullptr);
  return digest;
}

std::string HMACSHA256(std::string_view key, std::string_view bytes) {
  std::string digest(32, '\0');
  HMAC(EVP_sha256(), key.data(), int(key.size()), Bytes(bytes), bytes.size(), Bytes(digest), nullptr);
  return digest;
}

std::string HashPassword(std::string_view password, std::string_view salt, int iterations) {
  std::string hash(32, '\0');
  if (!PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), Bytes(salt), int(salt.size()), iterations,
                         EVP_sha256(), int(hash.size()), Bytes(hash))) {
    throw InvalidOperationError("The password can't be hashed");
  }
  return hash;
}

bool IsSameSecret(std::string_view a, std::string_view b) {
  return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string SignRSA(std::string_view privateKey, std::string_view bytes) {
  const std::unique_ptr<BIO, Freed<BIO_free_all>> text(
      BIO_new_mem_buf(privateKey.data(), int(privateKey.size())));
  const std::unique_ptr<EVP_PKEY, Freed<EVP_PKEY_free>> key(
      PEM_read_bio_PrivateKey(text.get(), nullptr, nullptr, nullptr));
  const std::unique_ptr<EVP_MD_CTX, Freed<EVP_MD_CTX_free>> signing(EVP_MD_CTX_new());
  size_t length = key ? size_t(EVP_PKEY_get_size(key.get())) : 0;
  std::string signature(length, '\0');
  if (!key || EVP_DigestSignInit(signing.get(), nullptr, EVP_sha256(), nullptr, key.get()) != 1 ||
      EVP_DigestSign(signing.get(), Bytes(signature), &length, Bytes(bytes), bytes.size()) != 1) {
    throw InvalidDataError("Not a private key to sign with");
  }
  signature.resize(length);
  return signature;
}

std::string Seal(std::string_view key, std::string_view bytes, std::string_view label) {
  const std::string nonce = RandomBytes(nonceLength);
  std::string tag(tagLength, '\0');
  const std::string enciphered = RunGCM(key, nonce, label, bytes, tag, true);
  return nonce + tag + enciphered;
}

std::string Unseal(std::string_view key, std::string_view sealed, std::string_view label) {
  if (sealed.size() < nonceLength + tagLength) throw InvalidDataError("Too short to be sealed");
  std::string tag(sealed.substr(nonceLength, tagLength));
  return RunGCM(key, sealed.substr(0, nonceLength), label, sealed.substr(nonceLength + tagLength), tag,
                false);
}

CipherKey CipherKey::FromPassword(std::string_view password, std::string_view salt, int iterations) {
  std::string derived(32 + 16, '\0');
  PKCS5_PBKDF2_HMAC_SHA1(password.data(), int(password.size()), Bytes(salt), int(salt.size()), iterations,
                         int(derived.size()), Bytes(derived));
  return {derived.substr(0, 32), derived.substr(32)};
}

std::string CipherKey::Encipher(std::string_view bytes) const { return Run(*this, bytes, true); }
std::string CipherKey::Decipher(std::string_view bytes) const { return Run(*this, bytes, false); }

}  // namespace Engine
