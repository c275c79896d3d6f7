#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Finds content files by the addresses that other content names them by. An address may come from data, so
/// it is only ever looked up and never becomes part of a path.
class ContentTable {
 public:
  /// This run's table, which begins with the app's own content.
  static ContentTable& Current();

  /// Adds what `addresses.json` in each folder of this one says of the files beside it:
  ///
  ///   {"words.cat.1.en-GB": "cat.ogg", "hello.1.en-GB": {"file": "hello.ogg", "labels": ["intro.en-GB"]}}
  void Read(const std::string& folder);

  /// The file at the address whose name ends so; the empty text when there is none.
  std::string FileAt(const std::string& address, std::string_view ending) const;
  /// The addresses that carry the label, in their own order.
  std::vector<std::string> AddressesOf(const std::string& label) const;

 private:
  struct Entry {
    std::string file;
    std::vector<std::string> labels;
  };
  std::multimap<std::string, Entry> _entries;
};

}  // namespace Engine
