#include "library/storytime/presentation/BookEnumerator.h"

#include <algorithm>

namespace Tandrel::StoryTimeZone {

MediaPageEnumeration::MediaPageEnumeration(PictureRef image, std::vector<Ref<AudioClip>> audios)
    : StoryTimePageEnumeration(BaseType::Media),
      image(std::move(image)),
      audios(Books::Present(std::move(audios))) {}

AssessmentPageEnumeration::AssessmentPageEnumeration(const Assessment& assessment, const Image& image)
    : StoryTimePageEnumeration(BaseType::InteractiveAssessment),
      assessment(assessment),
      image(image.WithOutline(assessment.shape)) {}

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
