#pragma once

#include "library/common/BookContents.h"
#include "library/database/BookDocument.h"

namespace TandrelDatabase::LibraryBook {

struct PhraseSection {
  GPCText text;
  Ref<AudioClip> audio;
  bool isWhole = true;  ///< False when its recording couldn't be fetched.
};

struct Phrase {
  struct SplitPhrase {
    PhraseSection truncated, endWord;
  };

  PhraseSection fullPhrase;
  SplitPhrase splitPhrase;
  std::vector<GPCText> allUniqueWords;  ///< Each word once, in the order of the text.
};

/// A loaded paragraph with its phrases. Where it has no narration of its own, `audio` holds its phrases'
/// clips.
struct Paragraph : Books::Paragraph {
  std::vector<Phrase> phrases;

  Paragraph() = default;
  Paragraph(const Paragraph&) = delete;
  /// Releases the paragraph's recordings.
  ~Paragraph();
};

/// A library book that loads in stages: first its title, then its paragraphs, all at once or a few around the
/// one being read. `Progress` counts phrases.
class Book : public std::enable_shared_from_this<Book> {
 public:
  using Progress = std::function<void(int step, int total)>;

  explicit Book(std::shared_ptr<const Document::BookDocument> document);
  ~Book();

  Books::Title title;
  /// One slot for each paragraph of the document, null until that paragraph is loaded.
  std::vector<std::shared_ptr<const Paragraph>> paragraphs;

  int paragraphCount() const { return int(paragraphs.size()); }
  /// The index is clamped to the book. A book without paragraphs counts as loaded.
  bool IsLoaded(int paragraphIndex) const { return paragraphs.empty() || paragraphs[Clamp(paragraphIndex)]; }

  Task<> LoadTitleAsync();
  Task<> LoadAllAsync(Progress onProgress = {}) {
    return LoadAllAsync(Books::dialect, std::move(onProgress));
  }
  /// Unless all paragraphs are loaded already, drops them and loads them all again.
  Task<> LoadAllAsync(std::string dialectCode, Progress onProgress);
  /// The index is clamped to the book.
  Task<> LoadParagraphAtIndexAsync(int paragraphIndex, Progress onProgress = {});
  // These load `count` paragraphs after or before the index, but not the one at it.
  Task<> LoadSucceedingParagraphsAsync(int paragraphIndex, int count, Progress onProgress = {});
  Task<> LoadPrecedingParagraphsAsync(int paragraphIndex, int count, Progress onProgress = {});
  /// Marks the title and the paragraphs that lack a picture or a recording as not loaded, so that the next
  /// load tries again. Must not be called while the book is on the screen.
  void ForgetWhatIsIncomplete();

 private:
  int Clamp(int paragraphIndex) const;
  /// Loads up to `count` paragraphs one after another, from `first` in steps of `direction`.
  Task<> LoadRun(int first, int count, int direction, std::string dialectCode, Progress onProgress);

  const std::shared_ptr<const Document::BookDocument> _bookDocument;
  bool _hasLoadedTitle = false;
};

}  // namespace TandrelDatabase::LibraryBook
