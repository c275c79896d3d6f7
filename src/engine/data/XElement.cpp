#include "engine/data/XElement.h"

#include <libxml/parser.h>

#include <algorithm>
#include <cmath>
#include <memory>

#include "engine/core/Error.h"
#include "engine/data/Text.h"

namespace Engine {

namespace {

std::string Text(const xmlChar* text) { return text ? reinterpret_cast<const char*>(text) : ""; }

std::string Name(const xmlChar* name, const xmlNs* space) {
  return space ? "{" + Text(space->href) + "}" + Text(name) : Text(name);
}

XElement Copy(const xmlNode& node) {
  XElement element(Name(node.name, node.ns));
  for (const xmlAttr* attribute = node.properties; attribute; attribute = attribute->next) {
    const xmlNode* value = attribute->children;
    element.SetAttribute(Name(attribute->name, attribute->ns), value ? Text(value->content) : "");
  }
  for (const xmlNode* inside = node.children; inside; inside = inside->next) {
    if (inside->type == XML_ELEMENT_NODE) element.Add(Copy(*inside));
    if (inside->type == XML_TEXT_NODE) element.AddText(Text(inside->content));
  }
  return element;
}

std::string Escaped(std::string_view text) {
  std::string escaped;
  for (const char c : text) {
    switch (c) {
      case '&': escaped += "&amp;"; break;
      case '<': escaped += "&lt;"; break;
      case '>': escaped += "&gt;"; break;
      case '"': escaped += "&quot;"; break;
      case '\n': escaped += "&#10;"; break;
      case '\r': escaped += "&#13;"; break;
      case '\t': escaped += "&#9;"; break;
      default: escaped += c;
    }
  }
  return escaped;
}

}  // namespace

XElement XElement::Parse(std::string_view text) {
  const std::unique_ptr<xmlParserCtxt, decltype(&xmlFreeParserCtxt)> parser(xmlNewParserCtxt(),
                                                                            &xmlFreeParserCtxt);
  // Stops at a document type declaration, before any of its entities can do harm.
  parser->sax->internalSubset = [](void* parser, const xmlChar*, const xmlChar*, const xmlChar*) {
    xmlStopParser(static_cast<xmlParserCtxt*>(parser));
  };
  const std::unique_ptr<xmlDoc, decltype(&xmlFreeDoc)> document(
      xmlCtxtReadMemory(parser.get(), text.data(), int(text.size()), nullptr, "UTF-8",
                        XML_PARSE_NONET | XML_PARSE_NOCDATA | XML_PARSE_NOERROR | XML_PARSE_NOWARNING),
      &xmlFreeDoc);
  const xmlNode* root = document ? xmlDocGetRootElement(document.get()) : nullptr;
  if (!root || !parser->wellFormed || !parser->nsWellFormed) {
    const xmlError* error = xmlCtxtGetLastError(parser.get());
    throw FormatError("Not XML that we take: line " + ToText(error ? error->line : 1) + ": " +
                      std::string(Trim(error && error->message ? error->message : "a document type")));
  }
  return Copy(*root);
}

std::string XElement::ToXMLText() const {
  if (_name.empty()) return Escaped(_text);
  if (_name[0] == '{') throw NotSupportedError("Elements of an XML namespace can't be written: " + _name);
  std::string text = "<" + _name;
  for (const auto& [name, value] : _attributes) text += " " + name + "=\"" + Escaped(value) + "\"";
  if (_content.empty()) return text + "/>";
  text += ">";
  for (const XElement& inside : _content) text += inside.ToXMLText();
  return text + "</" + _name + ">";
}

std::string XElement::text() const {
  std::string text = _text;
  for (const XElement& inside : _content) text += inside.text();
  return text;
}

const std::string* XElement::FindAttribute(std::string_view name) const {
  const auto found = std::ranges::find(
      _attributes, name, [](const auto& attribute) -> std::string_view { return attribute.first; });
  return found == _attributes.end() ? nullptr : &found->second;
}

const XElement* XElement::FindElement(std::string_view name) const {
  const auto found = std::ranges::find(_content, name, &XElement::_name);
  return found == _content.end() ? nullptr : &*found;
}

const std::string& XElement::Attribute(std::string_view name) const {
  if (const std::string* found = FindAttribute(name)) return *found;
  throw InvalidDataError("The element " + _name + " lacks the attribute " + std::string(name));
}

const XElement& XElement::Element(std::string_view name) const {
  if (const XElement* found = FindElement(name)) return *found;
  throw InvalidDataError("The element " + _name + " lacks the element " + std::string(name));
}

std::vector<const XElement*> XElement::Elements(std::string_view name) const {
  std::vector<const XElement*> found;
  for (const XElement& inside : _content) {
    if (inside._name == name) found.push_back(&inside);
  }
  return found;
}

XElement& XElement::SetAttribute(std::string name, std::string value) {
  std::erase_if(_attributes, [&](const auto& attribute) { return attribute.first == name; });
  _attributes.emplace_back(std::move(name), std::move(value));
  return *this;
}

XElement& XElement::AddText(std::string text) {
  _content.emplace_back("")._text = std::move(text);
  return *this;
}

XElement& XElement::Add(XElement element) {
  _content.push_back(std::move(element));
  return *this;
}

float ParseXMLFloat(std::string_view text) {
  text = Trim(text);
  if (text == "INF" || text == "-INF") return text[0] == '-' ? -INFINITY : INFINITY;
  if (text == "NaN") return NAN;
  const std::optional<float> number = ParseNumber<float>(text);
  if (!number || !std::isfinite(*number)) throw FormatError("Not a number: " + std::string(text));
  return *number;
}

std::string ToXMLText(float number) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number < 0 ? "-INF" : "INF";
  return ToText(number);
}

}  // namespace Engine
