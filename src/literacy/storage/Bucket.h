#pragma once

#include "foundation/variables/GenericReference.h"
#include "foundation/web/IUrlSigner.h"

namespace Zelmor {

/// One bucket of a cloud storage, read through addresses that are signed with a service account's key. A
/// folder on this device can stand in for it.
class BucketWithJsonKey : public Asset, public IUrlSigner {
 public:
  StringReference bucketName;
  /// The storage service's address, "https://…".
  StringReference serviceAddress;
  /// The setting that holds the service account: a JSON text with "client_email" and "private_key".
  std::string keySetting;
  /// The local folder that stands in for the bucket while `keySetting` holds no key.
  std::string folder;

  bool IsValid() const override;
  Task<std::string> SignUrlAsync(std::string objectName, TimeSpan duration) override;
  Task<std::vector<std::string>> ListObjectNames();
  /// The extension comes with its dot, ".xml".
  Task<std::vector<std::string>> ListObjectNamesWithExtension(std::string extension);
  /// Logs the name of every ".xml" object, to see whether the bucket can be read.
  Task<> TestList();

 private:
  bool isFolder() const;
  std::string Sign(const std::string& objectName, TimeSpan duration,
                   const std::string& parameters = {}) const;
};

/// Chooses between the production bucket and the staging one. Only the production bucket is ever made
/// current.
class BucketRerouter : public Asset {
 public:
  Ref<BucketWithJsonKey> productionSigner, stagingSigner;

  Ref<BucketWithJsonKey> GetValue();
  void SetBucketNameForProduction() { _currentSigner = productionSigner; }

 private:
  Ref<BucketWithJsonKey> _currentSigner;
};

}  // namespace Zelmor
