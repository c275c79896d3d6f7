#include "library/common/BookElements.h"

#include <algorithm>
#include <cctype>

#include "engine/core/Error.h"
#include "engine/data/Format.h"
#include "engine/data/Text.h"

namespace TandrelDatabase::Books {

AssetKey KeyOf(const XElement& element, std::string_view attribute) {
  return AssetKey::TryParse(element.Attribute(attribute)).value_or(AssetKey());
}

void ReadBook(const std::string& text, const std::function<void(const XElement&)>& read) {
  if (IsBlank(text)) throw ArgumentNullError("There is no text to read", "text");
  try {
    const XElement root = XElement::Parse(text);
    if (root.name() != "book") throw InvalidDataError("The root is called " + root.name());
    read(root);
  } catch (const std::exception& error) {
    throw InvalidDataError(std::string("Invalid text data. ") + error.what());
  }
}

static XElement WithText(const std::string& name, const std::string& text) {
  XElement element(name);
  element.AddText(text);
  return element;
}

MetadataElement::MetadataElement(const XElement& element) { uniqueId(element.Element("uniqueId").text()); }

void MetadataElement::uniqueId(std::string_view value) {
  std::string cleaned(value);
  std::erase_if(cleaned, [](unsigned char letter) { return std::isspace(letter); });
  if (cleaned == _uniqueId) return;
  _uniqueId = cleaned;
  onUniqueIdChange();
}

XElement MetadataElement::ToXElement(const std::string& name) const {
  XElement element(name);
  element.Add(WithText("uniqueId", _uniqueId));
  return element;
}

StatementElement::StatementElement(const XElement& element)
    : text(element.text()), audioKey(KeyOf(element, "audioKey")) {}

XElement StatementElement::ToXElement(const std::string& name) const {
  XElement element = WithText(name, text);
  element.SetAttribute("audioKey", audioKey.ToString());
  return element;
}

std::string CoverElement::BookTitleElement::byLine() const {
  return "by " + writtenBy + (illustratedBy.empty() ? "" : ", illustrated by " + illustratedBy);
}

CoverElement::CoverElement(const XElement& element)
    : imageKey(KeyOf(element, "imageKey")), blurb(element.Element("blurb")) {
  const XElement& told = element.Element("bookTitle");
  bookTitle = {told.Element("title").text(), told.Element("writtenBy").text(), KeyOf(told, "audioKey")};
}

XElement CoverElement::ToXElement(const std::string& name) const {
  XElement title("bookTitle");
  title.SetAttribute("audioKey", bookTitle.audioKey.ToString());
  title.Add(WithText("title", bookTitle.title)).Add(WithText("writtenBy", bookTitle.writtenBy));
  XElement element(name);
  element.SetAttribute("imageKey", imageKey.ToString());
  element.Add(std::move(title)).Add(blurb.ToXElement("blurb"));
  return element;
}

ImageElement::ImageElement(const XElement& element)
    : description(element.text()), imageKey(KeyOf(element, "imageKey")) {
  for (const XElement* shape : element.Elements("shape")) {
    ShapeElement& read = shapes.emplace_back(ShapeElement{shape->Attribute("name")});
    for (const XElement* point : shape->Elements("point")) {
      read.points.push_back({ParseXMLFloat(point->Attribute("x")), ParseXMLFloat(point->Attribute("y"))});
    }
  }
}

XElement ImageElement::ToXElement(const std::string& name) const {
  XElement element = WithText(name, description);
  element.SetAttribute("imageKey", imageKey.ToString());
  for (const ShapeElement& shape : shapes) {
    XElement written("shape");
    written.SetAttribute("name", shape.name);
    for (const Vec2 point : shape.points) {
      written.Add(
          XElement("point").SetAttribute("x", ToXMLText(point.x)).SetAttribute("y", ToXMLText(point.y)));
    }
    element.Add(std::move(written));
  }
  return element;
}

bool ImageElement::ContainsShape(std::string_view shapeName) const {
  return std::ranges::find(shapes, shapeName, &ShapeElement::name) != shapes.end();
}

std::string ImageElement::ShapeElement::ToString() const { return Format("{0} ({1})", name, points.size()); }

std::string ImageElement::ToString() const { return Format("{0} ({1})", imageKey.ToString(), shapes.size()); }

AssessmentElement::AssessmentElement(const XElement& element)
    : shape(element.Attribute("shape")),
      question(element.Element("question")),
      correct(element.Element("correct")),
      incorrect(element.Element("incorrect")) {}

XElement AssessmentElement::ToXElement(const std::string& name) const {
  XElement element(name);
  element.SetAttribute("shape", shape);
  element.Add(question.ToXElement("question"))
      .Add(correct.ToXElement("correct"))
      .Add(incorrect.ToXElement("incorrect"));
  return element;
}

ParagraphElement::ParagraphElement(const XElement& element) : audioKey(KeyOf(element, "audioKey")) {
  const XElement* image = element.FindElement("image");
  if (!image) return;
  _image.emplace(*image);
  if (const XElement* assessment = element.FindElement("assessment")) _assessment.emplace(*assessment);
}

XElement ParagraphElement::ToXElement(const std::string& name) const {
  XElement element(name);
  element.SetAttribute("audioKey", audioKey.ToString());
  if (_image) element.Add(_image->ToXElement("image"));
  if (_assessment) element.Add(_assessment->ToXElement("assessment"));
  return element;
}

AssessmentElement* ParagraphElement::CreateAssessment() { return _image ? &_assessment.emplace() : nullptr; }

void ParagraphElement::DestroyImageAndAssessment() {
  _image.reset();
  _assessment.reset();
}

}  // namespace TandrelDatabase::Books
