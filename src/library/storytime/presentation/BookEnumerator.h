#pragma once

#include "engine/core/Log.h"
#include "library/storytime/book/Book.h"

namespace Tandrel::StoryTimeZone {

/// Describes what one page shows. `baseType` picks the template of the PresentationPage that shows it.
class StoryTimePageEnumeration {
 public:
  enum class BaseType { Media, InteractiveAssessment };

  virtual ~StoryTimePageEnumeration() = default;
  BaseType baseType() const { return _baseType; }
  virtual std::string Details() const = 0;
  /// For logs.
  std::string ToString() const { return "[" + ShortTypeName(typeid(*this)) + "] " + Details(); }

 protected:
  explicit StoryTimePageEnumeration(BaseType baseType) : _baseType(baseType) {}

 private:
  const BaseType _baseType;
};

/// A picture, perhaps with narration; it turns by itself.
class MediaPageEnumeration : public StoryTimePageEnumeration {
 public:
  MediaPageEnumeration(PictureRef image, std::vector<Ref<AudioClip>> audios);

  const PictureRef image;
  const std::vector<Ref<AudioClip>> audios;
  std::string Details() const override { return Books::Describe(image, audios); }
};

struct TitlePageEnumeration : MediaPageEnumeration {
  explicit TitlePageEnumeration(const Title& title) : MediaPageEnumeration(title.coverImage, {title.audio}) {}
};

struct AudioParagraphPageEnumeration : MediaPageEnumeration {
  AudioParagraphPageEnumeration(const Paragraph& paragraph, PictureRef image)
      : MediaPageEnumeration(std::move(image), paragraph.audio) {}
};

/// Leaves a paragraph's picture on show for a moment.
struct ParagraphImagePageEnumeration : MediaPageEnumeration {
  explicit ParagraphImagePageEnumeration(PictureRef image) : MediaPageEnumeration(std::move(image), {}) {}
};

/// A picture with a question that is answered by tapping a shape in it.
class AssessmentPageEnumeration : public StoryTimePageEnumeration {
 public:
  AssessmentPageEnumeration(const Assessment& assessment, const Image& image);

  const Assessment assessment;
  /// The picture with the shape to tap as its outline; null when it has no such shape that can be hit.
  const PictureRef image;
  bool isUsable() const { return image && assessment.isUsable(); }
  std::string Details() const override { return assessment.shape; }
};

using PageRef = std::shared_ptr<const StoryTimePageEnumeration>;

/// Walks through one session of a book, page by page: the title, then each paragraph's narration, followed by
/// its question or, without one, by its picture in silence.
class BookEnumerator {
 public:
  explicit BookEnumerator(std::shared_ptr<const Book> book);

  size_t sessionIndex = 0;

  const PageRef& Current() const { return _current; }
  /// -1 on the title page.
  int paragraphIndex() const { return _paragraphIndex; }
  bool HasNext() const;
  bool MoveNext();
  /// Moves to a paragraph's first page. The index is clamped to the session.
  void MoveTo(int paragraphIndex);
  void Reset();

 private:
  const std::vector<Paragraph>& paragraphs() const;
  /// The pages of a paragraph, made once, so that coming back shows the same ones.
  const std::vector<PageRef>& PagesOf(size_t paragraph);
  PictureRef Borrowed(size_t paragraph) const;
  void ShowTitle();
  void Show(int paragraph, size_t page);

  const std::shared_ptr<const Book> _book;
  PageRef _titlePage, _current;
  std::map<std::pair<size_t, size_t>, std::vector<PageRef>> _pages;  // by session and paragraph
  int _paragraphIndex = -1;
  size_t _pageIndex = 0;
};

}  // namespace Tandrel::StoryTimeZone
