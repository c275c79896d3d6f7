#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "foundation/Names.h"

namespace Zelmor {

class ISavedData;

/// Keeps assets in files of their own in the app's data folder.
class DataSerializer : public Asset {
 public:
  std::string fileExtension = "sav";

  std::string GetSavePath(const std::string& fileID) const;
  /// When writing fails with a FileError, the earlier file stays intact.
  void Save(const ISavedData& data, const std::string& fileID) const;
  /// Returns false when nothing could be loaded. A damaged file is renamed by `SetAside`, not deleted.
  bool Load(ISavedData& data, const std::string& fileID) const;
  /// Loads from a text that came with the app; fails with a FormatError or an InvalidDataError.
  static void LoadText(ISavedData& data, std::string_view json);
  void Delete(const std::string& fileID) const;
  /// The file ids of all saves, in alphabetical order.
  std::vector<std::string> Browse() const;

 protected:
  virtual std::string Encode(std::string json) const = 0;
  virtual std::string Decode(std::string bytes) const = 0;
};

class PlainDataSerializer final : public DataSerializer {
  std::string Encode(std::string json) const override { return json; }
  std::string Decode(std::string bytes) const override { return bytes; }
};

/// Writes files that only this device can decipher. The setting "save-salt", in base64, must be the same in
/// all versions of the app, or older saves become unreadable.
class EncryptedDataSerializer final : public DataSerializer {
  std::string Encode(std::string json) const override;
  std::string Decode(std::string bytes) const override;
};

}  // namespace Zelmor
