#include "library/storytime/presentation/BookEnumerator.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Text.h"

namespace Tandrel::StoryTimeZone {

static std::vector<Ref<AudioClip>> Present(std::vector<Ref<AudioClip>> clips) {
  std::erase_if(clips, [](const Ref<AudioClip>& clip) { return !clip; });
  return clips;
}

MediaPageEnumeration::MediaPageEnumeration(PictureRef image, std::vector<Ref<AudioClip>> audios)
    : StoryTimePageEnumeration(BaseType::Media),
      image(std::move(image)),
      audios(Present(std::move(audios))) {}

std::string MediaPageEnumeration::Details() const {
  std::vector<std::string> names;
  for (const Ref<AudioClip>& clip : audios) {
    names.push_back(clip && !clip->name().empty() ? clip->name() : "Missing audio");
  }
  const std::string picture = image ? image->name : "Missing image";
  return names.empty() ? picture : picture + "; " + Join(names, ", ");
}

/// The picture again, with the shape as the outline that takes taps. A shape that no finger could hit is
/// none.
static PictureRef WithOutline(const Image& image, const std::string& shape) {
  const auto found = image.shapes.find(shape);
  if (!image.image || found == image.shapes.end() || found->second.size() < 3) return nullptr;
  auto picture = std::make_shared<Picture>(*image.image);
  picture->pivot = {.5f, .5f};
  std::vector<Vec2> outline = found->second;
  for (Vec2& point : outline) {
    if (!std::isfinite(point.x) || !std::isfinite(point.y)) return nullptr;
    point += image.image->area.Size() * image.image->pivot;
  }
  picture->outline = {outline};
  return picture;
}

AssessmentPageEnumeration::AssessmentPageEnumeration(const Assessment& assessment, const Image& image)
    : StoryTimePageEnumeration(BaseType::InteractiveAssessment),
      assessment(assessment),
      image(WithOutline(image, assessment.shape)) {}

BookEnumerator::BookEnumerator(std::shared_ptr<const Book> book) : _book(std::move(book)) {
  if (!_book) throw NullReferenceError("Parameter 'book' must not be null!");
}

const std::vector<Paragraph>& BookEnumerator::paragraphs() const {
  static const std::vector<Paragraph> none;
  return sessionIndex < _book->sessions().size() ? _book->sessions()[sessionIndex].paragraphs : none;
}

PictureRef BookEnumerator::Borrowed(size_t paragraph) const {
  for (size_t i = paragraph; i-- > 0;) {
    if (const auto& image = paragraphs()[i].image; image && image->image) return image->image;
  }
  return _book->title().coverImage;
}

const std::vector<PageRef>& BookEnumerator::PagesOf(size_t index) {
  std::vector<PageRef>& pages = _pages[{sessionIndex, index}];
  if (!pages.empty()) return pages;
  const Paragraph& paragraph = paragraphs()[index];
  const PictureRef picture = paragraph.image ? paragraph.image->image : Borrowed(index);
  pages.push_back(std::make_shared<AudioParagraphPageEnumeration>(paragraph, picture));
  if (!paragraph.image) return pages;
  if (paragraph.assessment) {
    auto question = std::make_shared<AssessmentPageEnumeration>(*paragraph.assessment, *paragraph.image);
    if (question->isUsable()) {
      pages.push_back(std::move(question));
      return pages;
    }
  }
  if (picture) pages.push_back(std::make_shared<ParagraphImagePageEnumeration>(picture));
  return pages;
}

void BookEnumerator::ShowTitle() {
  if (!_titlePage) _titlePage = std::make_shared<TitlePageEnumeration>(_book->title());
  _current = _titlePage;
  _paragraphIndex = -1;
}

void BookEnumerator::Show(int paragraph, size_t page) {
  _current = PagesOf(paragraph)[page];
  _paragraphIndex = paragraph;
  _pageIndex = page;
}

bool BookEnumerator::HasNext() const {
  if (!_current) return true;
  const int last = int(paragraphs().size()) - 1;
  if (_paragraphIndex < last) return true;
  const auto pages = _pages.find({sessionIndex, size_t(_paragraphIndex)});
  return pages != _pages.end() && _pageIndex + 1 < pages->second.size();
}

bool BookEnumerator::MoveNext() {
  if (!HasNext()) return false;
  if (!_current) {
    ShowTitle();
  } else if (_paragraphIndex >= 0 && _pageIndex + 1 < PagesOf(_paragraphIndex).size()) {
    Show(_paragraphIndex, _pageIndex + 1);
  } else {
    Show(_paragraphIndex + 1, 0);
  }
  return true;
}

void BookEnumerator::MoveTo(int paragraphIndex) {
  if (paragraphs().empty()) {
    ShowTitle();
  } else {
    Show(std::clamp(paragraphIndex, 0, int(paragraphs().size()) - 1), 0);
  }
}

void BookEnumerator::Reset() {
  _current = nullptr;
  _paragraphIndex = -1;
  _pageIndex = 0;
  sessionIndex = 0;
}

}  // namespace Tandrel::StoryTimeZone
