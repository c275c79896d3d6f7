#include "library/database/BookAvailability.h"

#include <map>
#include <set>

#include "engine/core/Log.h"
#include "engine/data/JSONNode.h"

namespace TandrelDatabase::LibraryBook {

BookAvailability::BookAvailability(const std::string& jSONString) {
  try {
    const JSONNode list = JSONNode::Parse(jSONString);
    if (!list.isObject()) throw InvalidDataError("It is no object.");
    for (const auto& [number, books] : list.members()) AddBooks(number, books);
  } catch (const Error& error) {
    throw ArgumentError(std::string("Error deserializing JSON. ") + error.what(), "jSONString");
  }
}

void BookAvailability::AddBooks(const std::string& number, const JSONNode& books) {
  try {
    std::vector<std::string> keys;
    if (!books.isNull()) {
      for (const JSONNode& key : books.elements()) {
        if (!key.isText()) throw InvalidDataError("A book has no name.");
        keys.push_back(key.text());
      }
    }
    _booksCollection.Add(ProgressNumber::Parse(number), std::move(keys));
  } catch (const Error& error) {
    Log::Warning("The books that open at \"" + number + "\" are left out: " + error.what());
  }
}

std::vector<std::string> BookAvailability::GetAvailableBookKeysForWeek(ProgressNumber progressNumber) const {
  std::vector<std::string> available;
  for (const auto& [number, keys] : std::map(_booksCollection.begin(), _booksCollection.end())) {
    if (number <= progressNumber) available.insert(available.end(), keys.begin(), keys.end());
  }
  return available;
}

size_t BookAvailability::bookCount() const {
  std::set<std::string> all;
  for (const auto& [number, keys] : _booksCollection) all.insert(keys.begin(), keys.end());
  return all.size();
}

std::string BookAvailability::ToJSON() const {
  JSONNode list = JSONNode::Object();
  for (const auto& [number, keys] : _booksCollection)
    list.Set(number.ToString(), JSONNode::Elements(keys.begin(), keys.end()));
  return list.ToJSONText(2);
}

}  // namespace TandrelDatabase::LibraryBook
