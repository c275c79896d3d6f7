/*
 * Splits a JSON object into its members, keeping their values as compact text without building a
 * tree, and adds members to such text. While the library reads, the writer appends to the text of
 * the current outer member; the depth tells outer keys from nested ones. Scalars are written the
 * way `JSONNode` writes them, so both ways give equal text.
 */
#include "engine/data/JSONText.h"

#include <nlohmann/json.hpp>

#include "engine/data/JSONNode.h"

namespace Engine {

namespace {

/// Writes each member down while the library reads the object.
class MemberWriter {
 public:
  MemberWriter(size_t mostLevels, OrderedMap<std::string, std::string>& members)
      : _mostLevels(mostLevels), _members(members) {}

  bool null() { return Write("null"); }
  bool boolean(bool value) { return Write(value ? "true" : "false"); }
  bool number_integer(int64_t value) { return Write(ToText(value)); }
  bool number_unsigned(uint64_t value) { return Write(JSONNode(value).ToJSONText()); }
  bool number_float(double value, const std::string&) { return Write(JSONNode(value).ToJSONText()); }
  bool string(std::string& value) { return Write(JSONNode(std::move(value)).ToJSONText()); }
  bool binary(std::vector<uint8_t>&) { return false; }
  bool key(std::string& key) {
    if (_level == 1) {
      _text = &_members[key];
      // A repeated key finds its earlier text, which must go so that the last value stands alone.
      _text->clear();
    } else {
      Separate();
      *_text += JSONNode(std::move(key)).ToJSONText() + ":";
    }
    // The value after a key must not get a comma, although one may have been written before the
    // key.
    _isFirst = true;
    return true;
  }
  bool start_object(size_t) { return Open('{'); }
  bool end_object() { return Close('}'); }
  bool start_array(size_t) { return Open('['); }
  bool end_array() { return Close(']'); }
  bool parse_error(size_t place, const std::string&, const nlohmann::json::exception&) {
    // Gives the position and none of the text.
    throw FormatError("Not JSON: the text is wrong at " + ToText(place));
  }

 private:
  void Separate() {
    if (!_isFirst) *_text += ',';
    _isFirst = false;
  }
  bool Write(std::string_view value) {
    if (_level == 0) throw FormatError("Not a JSON object");
    Separate();
    *_text += value;
    return true;
  }
  bool Open(char mark) {
    if (_level == _mostLevels) throw FormatError("Not JSON that we take: nested too deep");
    // The outer brace is not written, as it belongs to no member. An outer "[" goes to `Write` and
    // is refused there at level 0.
    if (_level > 0 || mark != '{') Write({&mark, 1});
    ++_level;
    // Set after `Write`, which clears it: [1,2] becomes "[", "1", ",2" and "]".
    _isFirst = true;
    return true;
  }
  bool Close(char mark) {
    if (--_level > 0) *_text += mark;
    // The closed container was itself a value, so whatever follows it needs a comma, even if it
    // was empty.
    _isFirst = false;
    return true;
  }

  const size_t _mostLevels;
  OrderedMap<std::string, std::string>& _members;
  // Points into `_members` and is set anew at an outer key, before anything is written for that
  // member.
  std::string* _text = nullptr;
  size_t _level = 0;
  bool _isFirst = true;  // of the values in an array or object, or the value of a key
};

}  // namespace

OrderedMap<std::string, std::string> MembersAsText(std::string_view object, size_t mostLevels) {
  OrderedMap<std::string, std::string> members;
  MemberWriter writer(mostLevels, members);
  nlohmann::json::sax_parse(object, &writer);
  return members;
}

// Expects compact text that ends in the object's brace, and a value that is already JSON. The name
// is escaped here but not looked up, so it should be new to the object.
std::string WithMember(std::string object, const std::string& name, const std::string& value) {
  object.pop_back();
  // "{}" without its last brace is "{", which takes no comma.
  if (object != "{") object += ',';
  object += JSONNode(name).ToJSONText() + ":";
  object += value;
  object += '}';
  return object;
}

}  // namespace Engine
