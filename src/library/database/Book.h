#pragma once

#include "library/common/BookContents.h"
#include "library/database/BookDocument.h"

namespace TandrelDatabase::LibraryBook {

struct PhraseSection {
  GPCText text;
  Ref<AudioClip> audio;
};

struct Phrase {
  struct SplitPhrase {
    PhraseSection truncated, endWord;
  };

  PhraseSection fullPhrase;
  SplitPhrase splitPhrase;
  std::vector<GPCText> allUniqueWords;  ///< In the order in which they first come.
};

/// Without a narration of its own, its `audio` is that of its phrases.
struct Paragraph : Books::Paragraph {
  std::vector<Phrase> phrases;

  Paragraph() = default;
  Paragraph(const Paragraph&) = delete;
  /// Its recordings go with it.
  ~Paragraph();
};

/// A book of the library that fills itself: first its cover, then its paragraphs, all at once or around the
/// place where somebody reads. Progress counts phrases.
class Book : public std::enable_shared_from_this<Book> {
 public:
  using Progress = std::function<void(int step, int total)>;

  explicit Book(std::shared_ptr<const Document::BookDocument> document);
  ~Book();

  Books::Title title;
  /// One for each of the document; nothing where it isn't loaded yet.
  std::vector<std::shared_ptr<const Paragraph>> paragraphs;

  int paragraphCount() const { return int(paragraphs.size()); }
  /// Of the nearest paragraph that there is; a book without any lacks nothing.
  bool IsLoaded(int paragraphIndex) const { return paragraphs.empty() || paragraphs[Clamp(paragraphIndex)]; }

  Task<> LoadTitleAsync();
  Task<> LoadAllAsync(Progress onProgress = {}) {
    return LoadAllAsync(Books::dialect, std::move(onProgress));
  }
  /// Begins anew unless all paragraphs are there.
  Task<> LoadAllAsync(std::string dialectCode, Progress onProgress);
  /// The nearest one that there is.
  Task<> LoadParagraphAtIndexAsync(int paragraphIndex, Progress onProgress = {});
  // These leave out the paragraph at the index.
  Task<> LoadSucceedingParagraphsAsync(int paragraphIndex, int count, Progress onProgress = {});
  Task<> LoadPrecedingParagraphsAsync(int paragraphIndex, int count, Progress onProgress = {});
  /// The cover and the paragraphs that came without their picture count as not loaded again. Not while
  /// somebody reads.
  void ForgetWhatLacksItsPicture();

 private:
  int Clamp(int paragraphIndex) const;
  /// So many from `first` on, as far as the book goes, one after another.
  Task<> LoadRun(int first, int count, int direction, std::string dialectCode, Progress onProgress);

  const std::shared_ptr<const Document::BookDocument> _bookDocument;
  bool _hasLoadedTitle = false;
};

}  // namespace TandrelDatabase::LibraryBook
