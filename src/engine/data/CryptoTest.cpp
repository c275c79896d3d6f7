#include "engine/data/Crypto.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"

namespace Engine {

// Values published with the algorithms.
TEST(Crypto, GivesTheKnownResults) {
  EXPECT_EQ(ToHex(SHA256("abc")), "BA7816BF8F01CFEA414140DE5DAE2223B00361A396177A9CB410FF61F20015AD");
  EXPECT_EQ(ToHex(HMACSHA256("Jefe", "what do ya want for nothing?")),
            "5BDCC146BF60754E6A042426089575C75A003F089D2739839DEC58B964EC3843");
  EXPECT_EQ(
      ToHex(CipherKey::FromPassword("passwordPASSWORDpassword", "saltSALTsaltSALTsaltSALTsaltSALTsalt", 4096)
                .key.substr(0, 25)),
      "3D2EEC4FE41C849B80C8D83662C0E44A8B291A964CF2F07038");
  EXPECT_EQ(ToBase64("fo") + ToBase64("foobar"), "Zm8=Zm9vYmFy");
  EXPECT_EQ(FromBase64("Zm8=\n") + FromBase64("Zm9vYmFy") + FromBase64(""), "fofoobar");
  for (const char* broken : {"Zm8", "Zm8=Zm8=x", "Z===", "Zm*v"})
    EXPECT_THROW(FromBase64(broken), FormatError);
}

TEST(Crypto, DeciphersWithTheSameKeyOnly) {
  const CipherKey key = CipherKey::FromPassword("device", "salt", 1000);
  const std::string secret = key.Encipher("a token");
  EXPECT_EQ(secret.size(), 16u);
  EXPECT_EQ(key.Decipher(secret), "a token");
  EXPECT_THROW(CipherKey::FromPassword("another", "salt", 1000).Decipher(secret), InvalidDataError);
  EXPECT_THROW(key.Decipher(secret.substr(1)), InvalidDataError);
}

}  // namespace Engine
