#pragma once

#include <functional>
#include <optional>

#include "app-frame/catalogue/AssetKey.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/data/XElement.h"

/// What the library's books and the stories of story time have in common.
namespace TandrelDatabase::Books {

/// The asset key that an attribute holds, or the empty key when its text doesn't parse.
AssetKey KeyOf(const XElement& element, std::string_view attribute);
/// Parses a book's XML and hands its root to `read`. Any failure of either becomes "Invalid text data.".
void ReadBook(const std::string& text, const std::function<void(const XElement&)>& read);

/// Something with an id of its own that may change.
class IUniqueIdSource {
 public:
  virtual ~IUniqueIdSource() = default;
  virtual const std::string& uniqueId() const = 0;
  Event<> onUniqueIdChange;
};

struct MetadataElement : IUniqueIdSource {
  MetadataElement() = default;
  explicit MetadataElement(const XElement& element);
  XElement ToXElement(const std::string& name) const;

  const std::string& uniqueId() const override { return _uniqueId; }
  /// Stores the value without white space, and raises `onUniqueIdChange` if the id changed.
  void uniqueId(std::string_view value);

 private:
  std::string _uniqueId;
};

/// A spoken text with the key of its recording.
struct StatementElement {
  std::string text;
  AssetKey audioKey;

  StatementElement() = default;
  explicit StatementElement(const XElement& element);
  XElement ToXElement(const std::string& name) const;
};

struct CoverElement {
  struct BookTitleElement {
    std::string title, writtenBy;
    AssetKey audioKey;
    std::string illustratedBy = {};  ///< Always empty in story time's books.

    std::string byLine() const;
    std::string ToString() const { return title + " " + byLine(); }
  };

  AssetKey imageKey;
  BookTitleElement bookTitle;
  StatementElement blurb;

  CoverElement() = default;
  explicit CoverElement(const XElement& element);
  XElement ToXElement(const std::string& name) const;
};

struct ImageElement {
  /// An area of the picture, in pixels from its middle, x to the right and y up.
  struct ShapeElement {
    std::string name;
    std::vector<Vec2> points;
    std::string ToString() const;
  };

  std::string description;
  AssetKey imageKey;
  std::vector<ShapeElement> shapes;

  ImageElement() = default;
  explicit ImageElement(const XElement& element);
  XElement ToXElement(const std::string& name) const;
  bool ContainsShape(std::string_view shapeName) const;
  std::string ToString() const;
};

/// Asks the child to tap one of the shapes of its paragraph's picture.
struct AssessmentElement {
  std::string shape;
  StatementElement question, correct, incorrect;

  AssessmentElement() = default;
  explicit AssessmentElement(const XElement& element);
  XElement ToXElement(const std::string& name) const;
};

/// A page's narration with its picture. It has a question only together with a picture.
class ParagraphElement {
 public:
  AssetKey audioKey;

  ParagraphElement() = default;
  explicit ParagraphElement(const XElement& element);
  XElement ToXElement(const std::string& name) const;

  const std::optional<ImageElement>& image() const { return _image; }
  const std::optional<AssessmentElement>& assessment() const { return _assessment; }
  ImageElement& CreateImage() { return _image.emplace(); }
  /// Creates nothing and returns null when the paragraph has no image.
  AssessmentElement* CreateAssessment();
  void DestroyAssessment() { _assessment.reset(); }
  void DestroyImageAndAssessment();

 private:
  std::optional<ImageElement> _image;
  std::optional<AssessmentElement> _assessment;
};

}  // namespace TandrelDatabase::Books
