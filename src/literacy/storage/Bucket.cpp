#include "literacy/storage/Bucket.h"

#include <algorithm>
#include <chrono>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/data/Crypto.h"
#include "engine/data/Format.h"
#include "engine/data/JSONNode.h"
#include "engine/data/XElement.h"
#include "engine/device/Settings.h"
#include "engine/web/Address.h"
#include "engine/web/Web.h"

namespace Zelmor {

namespace fs = std::filesystem;

namespace {

/// Escapes an object's name for an address, keeping its slashes. A name with ".." as a part is refused, since
/// it could lead out of the bucket.
std::string Escaped(const std::string& objectName) {
  for (const std::string& part : Split(objectName, "/")) {
    if (part == "..") throw ArgumentError("An object's name can't lead out of its bucket", "objectName");
  }
  return Escape(objectName, "-_.~/");
}

std::vector<std::string> NamesIn(const fs::path& folder) {
  std::vector<std::string> names;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) names.push_back(fs::relative(entry.path(), folder).generic_string());
  }
  std::ranges::sort(names);
  return names;
}

}  // namespace

bool BucketWithJsonKey::isFolder() const { return !folder.empty() && Settings::Get(keySetting).empty(); }

bool BucketWithJsonKey::IsValid() const {
  return isFolder() || (!IsBlank(bucketName.value()) && !Settings::Get(keySetting).empty());
}

std::string BucketWithJsonKey::Sign(const std::string& objectName, TimeSpan duration,
                                    const std::string& parameters) const {
  const JSONNode account = JSONNode::Parse(Settings::Get(keySetting));
  const std::string path = "/" + bucketName.value() + "/" + Escaped(objectName);
  constexpr int64_t ticksASecond = 10'000'000, secondsUntil1970 = 62'135'596'800;
  const int64_t now = WallClock::utcTicks() / ticksASecond - secondsUntil1970;
  const std::string expires = ToText(now + int64_t(duration.totalSeconds()));
  const std::string signature =
      ToBase64(SignRSA(account["private_key"].text(), "GET\n\n\n" + expires + "\n" + path));
  return Format("{0}{1}?{2}AccessId={3}&Expires={4}&Signature={5}", serviceAddress.value(), path, parameters,
                Escape(account["client_email"].text()), expires, Escape(signature));
}

Task<std::string> BucketWithJsonKey::SignUrlAsync(std::string objectName, TimeSpan duration) {
  if (!IsValid()) throw InvalidOperationError("UrlSigner has invalid parameters!");
  co_return isFolder()
      ? "file://" + Escaped(fs::absolute(folder).generic_string() + "/") + Escaped(objectName)
      : Sign(objectName, duration);
}

Task<std::vector<std::string>> BucketWithJsonKey::ListObjectNames() {
  if (!IsValid()) throw InvalidOperationError("UrlSigner has invalid parameters!");
  if (isFolder()) co_return NamesIn(folder);
  std::vector<std::string> names;
  for (std::string marker;;) {
    const std::string address = Sign("", std::chrono::hours(1), "marker=" + Escape(marker) + "&");
    const WebResponse response = co_await Web::Send({.address = address});
    if (!response.isSuccess()) throw InvalidOperationError("The bucket can't be listed: " + response.error);
    const XElement page = XElement::Parse(response.body);
    const std::string space = page.name().substr(0, page.name().find('}') + 1);  // the XML namespace, if any
    for (const XElement* object : page.Elements(space + "Contents")) {
      names.push_back(object->Element(space + "Key").text());
    }
    const auto textOf = [&](const char* name) {
      const XElement* element = page.FindElement(space + name);
      return element ? element->text() : "";
    };
    std::string next = textOf("NextMarker");
    if (next.empty() && textOf("IsTruncated") == "true" && !names.empty()) next = names.back();
    if (next.empty() || next == marker) co_return names;
    marker = next;
  }
}

Task<std::vector<std::string>> BucketWithJsonKey::ListObjectNamesWithExtension(std::string extension) {
  if (!extension.starts_with('.')) throw ArgumentError("An extension begins with a dot", "extension");
  std::vector<std::string> names = co_await ListObjectNames();
  std::erase_if(names, [&](const std::string& name) {
    const size_t dot = name.rfind('.');
    return dot == std::string::npos || name.find('/', dot) != std::string::npos ||
           name.substr(dot) != extension;
  });
  co_return names;
}

Task<> BucketWithJsonKey::TestList() {
  for (const std::string& name : co_await ListObjectNamesWithExtension(".xml")) Log::Info(name);
}

Ref<BucketWithJsonKey> BucketRerouter::GetValue() {
  if (!_currentSigner) _currentSigner = productionSigner;
  return _currentSigner;
}

}  // namespace Zelmor
