#include "library/database/BookEnumerator.h"

#include <algorithm>

#include "engine/core/Random.h"

namespace TandrelDatabase::LibraryBook {

using Pages = std::vector<PageRef>;

/// The words of a phrase are shuffled, so that the child reads each and can't guess it from the one before.
static Pages WordByWord(const Paragraph& paragraph) {
  Pages pages;
  for (const Phrase& phrase : paragraph.phrases) {
    std::vector<GPCText> words = phrase.allUniqueWords;
    Random::Shuffle(words);
    for (const GPCText& word : words) pages.push_back(std::make_shared<NormalWordPageEnumeration>(word));
    pages.push_back(std::make_shared<NormalPhrasePageEnumeration>(phrase));
  }
  return pages;
}

template <class Page>
static Pages PhraseByPhrase(const Paragraph& paragraph) {
  Pages pages;
  for (const Phrase& phrase : paragraph.phrases) pages.push_back(std::make_shared<Page>(phrase));
  return pages;
}

static Pages AndWhole(Pages pages, const Paragraph& paragraph) {
  if (pages.size() != 1 && !paragraph.phrases.empty())
    pages.push_back(std::make_shared<NormalParagraphPageEnumeration>(paragraph));
  return pages;
}

static PageRef ClosingPage(const Paragraph& paragraph) {
  if (!paragraph.image || !paragraph.image->image) return nullptr;
  if (paragraph.assessment) {
    const auto question =
        std::make_shared<AssessmentPageEnumeration>(*paragraph.assessment, *paragraph.image);
    if (question->isUsable()) return question;
  }
  return std::make_shared<ParagraphImagePageEnumeration>(paragraph.image->image);
}

BookEnumerator::BookEnumerator(std::shared_ptr<const Book> book, PresentationType type)
    : _book(std::move(book)), _type(type) {
  if (!_book) throw NullReferenceError("Parameter `book` must not be null!");
}

Pages BookEnumerator::CutUp(int index) const {
  const Paragraph& paragraph = *_book->paragraphs[index];
  switch (_type) {
    case PresentationType::NormalFlow1Book: return WordByWord(paragraph);
    case PresentationType::NormalFlow2Book:
      return AndWhole(PhraseByPhrase<NormalPhrasePageEnumeration>(paragraph), paragraph);
    case PresentationType::NormalFlow3Book: return AndWhole({}, paragraph);
    case PresentationType::AudioBook:
      return {std::make_shared<AudioParagraphPageEnumeration>(paragraph, PictureFor(index))};
    case PresentationType::HybridBook: return PhraseByPhrase<HybridPhrasePageEnumeration>(paragraph);
  }
  throw NotImplementedError("Unhandled Variant Type");
}

PictureRef BookEnumerator::PictureFor(int index) const {
  for (; index >= 0; --index) {
    const auto& paragraph = _book->paragraphs[index];
    if (paragraph && paragraph->image && paragraph->image->image) return paragraph->image->image;
  }
  return _book->title.coverImage;
}

const Pages& BookEnumerator::PagesOf(int index) const {
  if (const auto known = _pages.find(index); known != _pages.end()) return known->second;
  if (IsMissing(index)) throw ArgumentNullError("The paragraph isn't loaded", "paragraph");
  Pages pages = CutUp(index);
  if (PageRef closing = ClosingPage(*_book->paragraphs[index])) pages.push_back(std::move(closing));
  return _pages[index] = std::move(pages);
}

int BookEnumerator::Neighbour(Direction direction) const {
  int index = _paragraphIndex + int(direction);
  while (index >= 0 && index < _book->paragraphCount() && !IsMissing(index) && PagesOf(index).empty())
    index += int(direction);
  return index;
}

bool BookEnumerator::HasNext() const {
  return !_current || _pageIndex + 1 < pageCount() ||
         Neighbour(Direction::Forwards) < _book->paragraphCount();
}

std::optional<int> BookEnumerator::MissingParagraph(Direction direction) const {
  const int page = _pageIndex + int(direction);
  if (!_current || (page >= 0 && page < pageCount())) return std::nullopt;
  const int index = Neighbour(direction);
  return index >= 0 && index < _book->paragraphCount() && IsMissing(index) ? std::optional(index)
                                                                           : std::nullopt;
}

bool BookEnumerator::MoveNext() {
  if (!HasNext()) return false;
  if (!_current) {
    Show(-1, 0);
  } else if (_pageIndex + 1 < pageCount()) {
    Show(_paragraphIndex, _pageIndex + 1);
  } else {
    Show(Neighbour(Direction::Forwards), 0);
  }
  return true;
}

bool BookEnumerator::MovePrevious() {
  if (!HasPrevious()) return false;
  if (_pageIndex > 0) {
    Show(_paragraphIndex, _pageIndex - 1);
  } else {
    const int before = Neighbour(Direction::Backwards);
    Show(before, before < 0 ? 0 : int(PagesOf(before).size()) - 1);
  }
  return true;
}

void BookEnumerator::MoveTo(int paragraphIndex) {
  const int index = std::min(std::max(0, paragraphIndex), _book->paragraphCount() - 1);
  Show(index < 0 || PagesOf(index).empty() ? -1 : index, 0);
}

void BookEnumerator::Reset() {
  _current = nullptr;
  _paragraphIndex = -1;
  _pageIndex = 0;
}

void BookEnumerator::Show(int paragraph, int page) {
  if (!_titlePage) _titlePage = std::make_shared<TitlePageEnumeration>(_book->title);
  _current = paragraph < 0 ? _titlePage : PagesOf(paragraph)[page];
  _paragraphIndex = paragraph;
  _pageIndex = page;
}

}  // namespace TandrelDatabase::LibraryBook
