#include "foundation/saves/DataSerializer.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/data/Crypto.h"
#include "engine/data/Format.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "foundation/saves/SavedVariable.h"

namespace Zelmor {

std::string DataSerializer::GetSavePath(const std::string& fileID) const {
  return Format("{0}/{1}.{2}", DataFolder::path(), fileID, fileExtension);
}

void DataSerializer::Save(const ISavedData& data, const std::string& fileID) const {
  WriteFile(GetSavePath(fileID), Encode(data.ToJSON().ToJSONText()));
}

/// The errors themselves may quote what was saved, as a child's name.
constexpr char damaged[] = "it is damaged or from another device";

bool DataSerializer::Load(ISavedData& data, const std::string& fileID) const {
  const std::string path = GetSavePath(fileID);
  if (!FileExists(path)) return false;
  try {
    LoadText(data, Decode(ReadFile(path)));
    return true;
  } catch (const FormatError&) {
    SetAside(path, damaged);
  } catch (const InvalidDataError&) {
    SetAside(path, damaged);
  } catch (const Error& error) {  // the file isn't damaged and may be readable next time
    Log::Error(error.what());
  }
  return false;
}

void DataSerializer::LoadText(ISavedData& data, std::string_view json) {
  const JSONNode fields = JSONNode::Parse(json);
  if (!fields.isObject()) throw InvalidDataError("It holds no object");
  data.Overwrite(fields);
}

void DataSerializer::Delete(const std::string& fileID) const { std::filesystem::remove(GetSavePath(fileID)); }

std::vector<std::string> DataSerializer::Browse() const {
  std::vector<std::string> fileIDs;
  for (const auto& file : std::filesystem::directory_iterator(DataFolder::path())) {
    if (file.path().extension() == "." + fileExtension) fileIDs.push_back(file.path().stem());
  }
  std::ranges::sort(fileIDs);
  return fileIDs;
}

static CipherKey DeviceKey() {
  std::string salt;
  try {
    salt = FromBase64(Settings::Get("save-salt"));
  } catch (const FormatError&) {
    throw InvalidOperationError("The setting save-salt isn't base64");
  }
  return CipherKey::FromPassword(Device::id(), salt, 1000);
}

std::string EncryptedDataSerializer::Encode(std::string json) const { return DeviceKey().Encipher(json); }
std::string EncryptedDataSerializer::Decode(std::string bytes) const { return DeviceKey().Decipher(bytes); }

}  // namespace Zelmor
