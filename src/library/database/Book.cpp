#include "library/database/Book.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/data/Text.h"
#include "foundation/collections/ListExtensions.h"

namespace TandrelDatabase::LibraryBook {

using Books::AssetDatabase, Books::LoadingFailedException;
using Document::DialectElement, Document::PhraseElement;

/// A word that the lexicon lacks is still shown, letter by letter.
static GPCText Pronounce(const std::string& word, const DialectElement& dialect) {
  if (std::optional<GPCText> known = dialect.TryGetPronunciation(word)) return *known;
  return GPCText::Unpronounced(word);
}

static Task<PhraseSection> LoadSection(PhraseElement::Section section, const DialectElement& dialect) {
  std::vector<GPCText> words;
  for (const std::string& word : Split(section.text, " ")) words.push_back(Pronounce(word, dialect));
  PhraseSection loaded{GPCText::Join(GPC::space, words)};
  if (section.text.empty()) co_return loaded;  // the truncated part of a one-word phrase
  loaded.audio = co_await AssetDatabase::FetchAudioAsync(section.audioKey);
  loaded.isWhole = loaded.audio || section.audioKey.isEmpty();
  co_return loaded;
}

static Task<> LoadPhrase(Phrase& phrase, const PhraseElement& element, const DialectElement& dialect) {
  const PhraseElement::SplitPhrase split = element.splitPhrase();
  phrase.fullPhrase = co_await LoadSection(element.fullPhrase(), dialect);
  phrase.splitPhrase.truncated = co_await LoadSection(split.truncated, dialect);
  phrase.splitPhrase.endWord = co_await LoadSection(split.endWord, dialect);
  for (const GPCText& word : GPCText::SplitWords(phrase.fullPhrase.text)) {
    if (!word.isEmpty() && !Contains(phrase.allUniqueWords, word)) phrase.allUniqueWords.push_back(word);
  }
}

static Task<std::shared_ptr<const Paragraph>> LoadParagraph(const Document::ParagraphElement& element,
                                                            const DialectElement& dialect,
                                                            std::function<void()> onPhrase) {
  const auto paragraph = std::make_shared<Paragraph>();
  for (const PhraseElement& phrase : element.phrases) {
    co_await LoadPhrase(paragraph->phrases.emplace_back(), phrase, dialect);
    onPhrase();
  }
  co_await paragraph->LoadAsync(element);
  for (const auto& [full, split, words] : paragraph->phrases) {
    paragraph->isWhole =
        paragraph->isWhole && full.isWhole && split.truncated.isWhole && split.endWord.isWhole;
  }
  if (paragraph->audio.empty()) {
    for (const Phrase& phrase : paragraph->phrases) paragraph->audio.push_back(phrase.fullPhrase.audio);
  }
  co_return paragraph;
}

Paragraph::~Paragraph() {
  if (!App::isRunning()) return;
  ReleaseRecordings();
  for (const auto& [full, split, words] : phrases) {
    for (const auto& clip : {full.audio, split.truncated.audio, split.endWord.audio}) assets().Release(clip);
  }
}

Book::Book(std::shared_ptr<const Document::BookDocument> document)
    : paragraphs(document->content.paragraphs.size()), _bookDocument(std::move(document)) {}

Book::~Book() {
  if (App::isRunning()) assets().Release(title.audio);
}

Task<> Book::LoadTitleAsync() {
  if (_hasLoadedTitle) co_return;
  const auto alive = shared_from_this();
  const Books::Title loaded = co_await Books::Title::LoadAsync(_bookDocument->cover);
  assets().Release(std::exchange(title, loaded).audio);
  _hasLoadedTitle = true;
}

Task<> Book::LoadAllAsync(std::string dialectCode, Progress onProgress) {
  const auto alive = shared_from_this();
  co_await LoadTitleAsync();
  if (std::ranges::count(paragraphs, nullptr) == 0) co_return;
  _bookDocument->lexicon.GetDialect(dialectCode);  // a lexicon without a main dialect fails here, unwrapped
  std::ranges::fill(paragraphs, nullptr);
  co_await LoadRun(0, paragraphCount(), 1, dialectCode, onProgress);
}

Task<> Book::LoadParagraphAtIndexAsync(int paragraphIndex, Progress onProgress) {
  if (paragraphs.empty()) throw LoadingFailedException::OfParagraphs(OutOfRangeError("It has none."));
  co_await LoadRun(Clamp(paragraphIndex), 1, 1, Books::dialect, onProgress);
}

Task<> Book::LoadSucceedingParagraphsAsync(int paragraphIndex, int count, Progress onProgress) {
  return LoadRun(Clamp(paragraphIndex) + 1, count, 1, Books::dialect, std::move(onProgress));
}

Task<> Book::LoadPrecedingParagraphsAsync(int paragraphIndex, int count, Progress onProgress) {
  return LoadRun(Clamp(paragraphIndex) - 1, count, -1, Books::dialect, std::move(onProgress));
}

void Book::ForgetWhatIsIncomplete() {
  if (!title.isWhole) _hasLoadedTitle = false;
  for (auto& paragraph : paragraphs) {
    if (paragraph && !paragraph->isWhole) paragraph = nullptr;
  }
}

int Book::Clamp(int paragraphIndex) const {
  return std::max(0, std::min(paragraphIndex, paragraphCount() - 1));
}

Task<> Book::LoadRun(int first, int count, int direction, std::string dialectCode, Progress onProgress) {
  const auto alive = shared_from_this();
  const auto& elements = _bookDocument->content.paragraphs;
  std::vector<size_t> run;
  int loaded = 0, total = 0;
  for (int i = first; i >= 0 && i < paragraphCount() && int(run.size()) < count; i += direction) {
    run.push_back(size_t(i));
    total += elements[run.back()].phraseCount();
  }
  const std::function<void()> onPhrase = [&] {
    if (onProgress) onProgress(++loaded, total);
  };
  try {
    for (const size_t i : run) {
      if (paragraphs[i]) continue;
      const auto paragraph =
          co_await LoadParagraph(elements[i], _bookDocument->lexicon.GetDialect(dialectCode), onPhrase);
      // Another load may have filled the slot meanwhile, and its paragraph may be on the screen.
      if (!paragraphs[i]) paragraphs[i] = paragraph;
    }
  } catch (const std::exception& error) {
    throw LoadingFailedException::OfParagraphs(error);
  }
}

}  // namespace TandrelDatabase::LibraryBook
