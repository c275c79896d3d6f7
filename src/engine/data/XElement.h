#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

/// An XML element with its attributes and, in their order, the texts and elements inside it. What stands in
/// an XML namespace is called "{namespace}name", so that nobody finds it who doesn't ask for it.
class XElement {
 public:
  explicit XElement(std::string name) : _name(std::move(name)) {}

  /// Reads a whole document and answers its root, with all white space kept. Fails with a FormatError that
  /// says where the text stops being XML; document type declarations aren't taken.
  static XElement Parse(std::string_view text);
  std::string ToXMLText() const;

  const std::string& name() const { return _name; }
  /// All text inside it, that of its elements included.
  std::string text() const;
  /// Nothing when it has no such attribute.
  const std::string* FindAttribute(std::string_view name) const;
  /// The first such element directly inside this one, or nothing.
  const XElement* FindElement(std::string_view name) const;
  /// As `FindAttribute` and `FindElement`, but these fail with an InvalidDataError when there is none.
  const std::string& Attribute(std::string_view name) const;
  const XElement& Element(std::string_view name) const;
  std::vector<const XElement*> Elements(std::string_view name) const;

  XElement& SetAttribute(std::string name, std::string value);
  XElement& AddText(std::string text);
  XElement& Add(XElement element);

 private:
  std::string _name;  // empty for a text
  std::string _text;
  std::vector<std::pair<std::string, std::string>> _attributes;
  std::vector<XElement> _content;
};

/// Reads and writes numbers as XML documents hold them: "-2.5e3", "INF", "-INF" and "NaN".
/// Fails with a FormatError.
float ParseXMLFloat(std::string_view text);
std::string ToXMLText(float number);

}  // namespace Engine
