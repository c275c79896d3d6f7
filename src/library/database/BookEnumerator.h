#pragma once

#include "library/database/PageEnumeration.h"
#include "progress/PresentationType.h"

namespace TandrelDatabase::LibraryBook {

/// Walks through a book page by page, both ways: the title, then each paragraph as the presentation cuts it
/// up, closed by its question or else by its picture. Coming back shows the very same pages. A paragraph with
/// nothing to show is passed over.
class BookEnumerator {
 public:
  enum class Direction { Backwards = -1, Forwards = 1 };

  BookEnumerator(std::shared_ptr<const Book> book, PresentationType type);

  const PageRef& Current() const { return _current; }
  /// -1 on the title page.
  int paragraphIndex() const { return _paragraphIndex; }
  /// The current page's place among those of its paragraph, and how many they are.
  int pageIndex() const { return _pageIndex; }
  int pageCount() const { return _paragraphIndex < 0 ? 1 : int(PagesOf(_paragraphIndex).size()); }
  bool isTitlePage() const { return _current && _paragraphIndex < 0; }
  bool IsStartOfParagraph() const { return _paragraphIndex >= 0 && _pageIndex == 0; }
  bool IsEndOfParagraph() const { return _paragraphIndex >= 0 && _pageIndex + 1 == pageCount(); }
  bool HasNext() const;
  bool HasPrevious() const { return _paragraphIndex >= 0; }
  /// The paragraph's own picture, else that of the nearest loaded paragraph before it, else the cover.
  PictureRef PictureFor(int paragraph) const;

  /// The index of a paragraph that must be loaded or given up before a move in that direction, if there is
  /// one. Until then the move fails with an ArgumentNullError and changes nothing.
  std::optional<int> MissingParagraph(Direction direction) const;
  /// Makes all later moves pass over a paragraph that can't be loaded.
  void GiveUp(int paragraphIndex) { _pages[paragraphIndex].clear(); }

  bool MoveNext();
  bool MovePrevious();
  /// Moves to the paragraph's first page, or to the title if it has no pages. The index is clamped to the
  /// book.
  void MoveTo(int paragraphIndex);
  void MoveToEnd() { MoveTo(_book->paragraphCount() - 1); }
  void Reset();

 private:
  bool IsMissing(int paragraph) const { return !_pages.contains(paragraph) && !_book->paragraphs[paragraph]; }
  /// The index of the next paragraph that has pages or isn't loaded yet; outside the book when there is none.
  int Neighbour(Direction direction) const;
  const std::vector<PageRef>& PagesOf(int paragraph) const;
  std::vector<PageRef> CutUp(int paragraph) const;
  void Show(int paragraph, int page);

  const std::shared_ptr<const Book> _book;
  const PresentationType _type;
  PageRef _titlePage, _current;
  mutable std::map<int, std::vector<PageRef>> _pages;
  int _paragraphIndex = -1, _pageIndex = 0;
};

}  // namespace TandrelDatabase::LibraryBook
