#pragma once

#include <vector>

#include "engine/data/JSONNode.h"
#include "foundation/text/ProgressNumber.h"

namespace TandrelDatabase::LibraryBook {

/// Which books open at which lesson, counted from 1: {"2-1": ["a-tin.xml"], "3-6": ["wet-pets.xml"]}
class BookAvailability {
 public:
  /// Leaves out the books of a lesson that can't be made out, so that all others open. Fails with "Error
  /// deserializing JSON." for a text that is no JSON object.
  explicit BookAvailability(const std::string& jSONString);

  /// The keys of all books that are open at that lesson, the earliest first.
  std::vector<std::string> GetAvailableBookKeysForWeek(ProgressNumber progressNumber) const;
  size_t bookCount() const;
  std::string ToJSON() const;

 private:
  void AddBooks(const std::string& number, const JSONNode& books);

  OrderedMap<ProgressNumber, std::vector<std::string>> _booksCollection;
};

}  // namespace TandrelDatabase::LibraryBook
