/*
 * Tests signed reading and listing of a bucket, first against a local test server and then against
 * a folder. In the first test an Account puts a fresh key into the settings, the bucket finds it
 * through keySetting, and the same key then checks the signature in the address. The clock is set
 * by hand so that the expiry can be compared exactly. The second test leaves keySetting empty, and
 * the folder's files are then listed and fetched in the same way.
 */
#include "literacy/storage/Bucket.h"

#include <openssl/evp.h>
#include <openssl/pem.h>

#include <filesystem>
#include <regex>

#include "engine/core/Time.h"
#include "engine/data/Crypto.h"
#include "engine/data/JSONNode.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"
#include "engine/web/Web.h"

namespace Zelmor {

/// A service account made for one test.
class Account {
 public:
  // The key is written as unencrypted PEM into a memory buffer and stored with the address as
  // JSON. The bucket reads that setting, so an Account must exist before anything is signed.
  Account() {
    BIO* memory = BIO_new(BIO_s_mem());
    PEM_write_bio_PrivateKey(memory, _key, nullptr, nullptr, 0, nullptr, nullptr);
    char* text = nullptr;
    // This yields a pointer into the buffer and no terminating zero, so the text is copied by its
    // length before BIO_free.
    const long length = BIO_get_mem_data(memory, &text);
    const JSONNode account = JSONNode::Object()
                                 .Set("client_email", "reader@example.org")
                                 .Set("private_key", std::string(text, length));
    Settings::Set("test-bucket-key", account.ToJSONText());
    BIO_free(memory);
  }
  ~Account() { EVP_PKEY_free(_key); }

  bool HasSigned(const std::string& text, const std::string& signature) const {
    EVP_MD_CTX* check = EVP_MD_CTX_new();
    EVP_DigestVerifyInit(check, nullptr, EVP_sha256(), nullptr, _key);
    const int result =
        EVP_DigestVerify(check, reinterpret_cast<const uint8_t*>(signature.data()), signature.size(),
                         reinterpret_cast<const uint8_t*>(text.data()), text.size());
    EVP_MD_CTX_free(check);
    // EVP_DigestVerify gives 1 for a match, 0 for a mismatch and possibly a negative number for an
    // error, so a plain truth test would accept errors.
    return result == 1;
  }

 private:
  // Being a member initializer, this runs before the constructor's body, which writes the key out.
  EVP_PKEY* _key = EVP_RSA_gen(2048);
};

class BucketTest : public TestApp {
 protected:
  Ref<BucketWithJsonKey> bucket = MakeAsset<BucketWithJsonKey>("Bucket");
};

TEST_F(BucketTest, SignsAddressesThatAPlainRequestCanUse) {
  const Account account;
  TestServer server;
  bucket->keySetting = "test-bucket-key";
  bucket->serviceAddress = server.Address("");
  // The bucket has no name yet, so signing must fail. This has to come before the name is set.
  EXPECT_THROW(Await(bucket->SignUrlAsync("a", std::chrono::days(1))), InvalidOperationError);
  bucket->bucketName = "stories";
  server.Serve("/stories/the%20hat", {.body = "boing"});
  server.Serve(
      "/stories/",
      {.body =
           "<List xmlns='urn:list'><Contents><Key>a.xml</Key></Contents><Contents><Key>b.XML</Key></Contents>"
           "<Contents><Key>in.xml/c</Key></Contents></List>"});

  WallClock::Set(621'355'968'000'000'000 + 1'000 * 10'000'000ll);  // 1000 seconds into 1970
  // The clock stands at 1000 seconds and the address lasts 60, hence Expires=1060 below.
  const std::string address = Await(bucket->SignUrlAsync("the hat", std::chrono::minutes(1)));
  EXPECT_EQ(Await(Web::Send({.address = address})).body, "boing");
  std::smatch parts;
  ASSERT_TRUE(std::regex_search(address, parts,
                                std::regex("AccessId=reader%40example.org&Expires=1060&Signature=(.*)")));
  // Base64 uses +, / and =, which are percent-encoded in the address and must be restored before
  // decoding.
  const std::string signature = Replace(Replace(Replace(parts[1].str(), "%2B", "+"), "%2F", "/"), "%3D", "=");
  // The signed text holds the method, the expiry and the path, with the space in the name still
  // written as %20.
  EXPECT_TRUE(account.HasSigned("GET\n\n\n1060\n/stories/the%20hat", FromBase64(signature)));

  // Only a.xml matches: the comparison heeds case, which rules out b.XML, and in.xml/c has the
  // extension in the middle.
  EXPECT_EQ(Await(bucket->ListObjectNamesWithExtension(".xml")), std::vector<std::string>{"a.xml"});
  EXPECT_THROW(Await(bucket->ListObjectNamesWithExtension("xml")), ArgumentError);
  Await(bucket->TestList());
  EXPECT_EQ(log.back(), "a.xml");

  server.Serve("/stories/",
               {.body = "<List><IsTruncated>true</IsTruncated><Contents><Key>z</Key></Contents></List>"});
  Await(bucket->ListObjectNames());
  // A truncated list makes the bucket ask again from the last key it got, here z.
  EXPECT_TRUE(server.requests().back().starts_with("GET /stories/?marker=z&"));
}

TEST_F(BucketTest, AFolderStandsInForIt) {
  bucket->folder = DataFolder::path() + "/bucket";
  std::filesystem::create_directories(bucket->folder + "/more");
  WriteFile(bucket->folder + "/a story", "once");
  WriteFile(bucket->folder + "/more/b", "upon a time");
  // Names are relative to the folder and include files in subfolders.
  EXPECT_EQ(Await(bucket->ListObjectNames()), (std::vector<std::string>{"a story", "more/b"}));
  const std::string address = Await(bucket->SignUrlAsync("a story", std::chrono::days(1)));
  EXPECT_EQ(Await(Web::Send({.address = address})).body, "once");
  // A name that leads out of the folder is refused.
  EXPECT_THROW(Await(bucket->SignUrlAsync("../secret", std::chrono::days(1))), ArgumentError);
}

}  // namespace Zelmor
