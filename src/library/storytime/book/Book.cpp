#include "library/storytime/book/Book.h"

#include "engine/core/App.h"
#include "literacy/catalogue/AssetCatalogue.h"

namespace Tandrel::StoryTimeZone {

using namespace Document;

Task<Ref<AudioClip>> AssetDatabase::FetchAudioAsync(AssetKey key) {
  try {
    co_return co_await AudioCat::FetchAudioAsync(key, "en-GB-south");
  } catch (const std::exception&) {
    co_return nullptr;
  }
}

Task<PictureRef> AssetDatabase::FetchImageAsync(AssetKey key) {
  try {
    co_return co_await ImageCat::FetchSpriteAsync(key);
  } catch (const std::exception&) {
    co_return nullptr;
  }
}

static Task<Title> LoadTitle(CoverElement cover) {
  const CoverElement::BookTitleElement& told = cover.bookTitle;
  Title title{.text = told.title, .byLine = told.byLine()};
  title.audio = co_await AssetDatabase::FetchAudioAsync(told.audioKey);
  title.coverImage = co_await AssetDatabase::FetchImageAsync(cover.imageKey);
  co_return title;
}

static Task<Image> LoadImage(ImageElement element) {
  Image image{co_await AssetDatabase::FetchImageAsync(element.imageKey)};
  for (const auto& [name, points] : element.shapes) {
    if (!image.shapes.emplace(name, points).second) throw DuplicateKeyError("Two shapes are called " + name);
  }
  co_return image;
}

static Task<Assessment> LoadAssessment(AssessmentElement element) {
  Assessment assessment{element.shape};
  assessment.questionAudio = co_await AssetDatabase::FetchAudioAsync(element.question.audioKey);
  assessment.correctAudio = co_await AssetDatabase::FetchAudioAsync(element.correct.audioKey);
  assessment.incorrectAudio = co_await AssetDatabase::FetchAudioAsync(element.incorrect.audioKey);
  co_return assessment;
}

/// Fills a paragraph in its place, so that its recordings can be let go when it fails halfway.
static Task<> LoadParagraph(Paragraph& paragraph, ParagraphElement element) {
  if (const Ref<AudioClip> clip = co_await AssetDatabase::FetchAudioAsync(element.audioKey))
    paragraph.audio = {clip};
  if (element.image()) paragraph.image = co_await LoadImage(*element.image());
  if (element.assessment()) paragraph.assessment = co_await LoadAssessment(*element.assessment());
}

static void ReleaseRecordings(const std::vector<Session>& sessions) {
  for (const Session& session : sessions) {
    for (const Paragraph& paragraph : session.paragraphs) {
      for (const Ref<AudioClip>& clip : paragraph.audio) assets().Release(clip);
      if (!paragraph.assessment) continue;
      const Assessment& asked = *paragraph.assessment;
      for (const auto& clip : {asked.questionAudio, asked.correctAudio, asked.incorrectAudio})
        assets().Release(clip);
    }
  }
}

static std::string Because(const std::exception& error) { return std::string(" ") + error.what(); }

Book::~Book() {
  if (!App::isRunning()) return;
  assets().Release(_title.audio);
  ReleaseRecordings(_sessions);
}

Task<> Book::LoadTitleAsync() {
  if (!_titleStage || _titleStage->isFailed()) _titleStage = LoadTitle();
  return *_titleStage;
}

Task<> Book::LoadAllAsync() {
  if (!_contentStage || _contentStage->isFailed()) _contentStage = LoadContent();
  return *_contentStage;
}

Task<> Book::LoadTitle() {
  const auto book = shared_from_this();
  try {
    book->_title = co_await StoryTimeZone::LoadTitle(book->_document->cover);
  } catch (const std::exception& error) {
    throw LoadingFailedException("Encountered an error while loading the book's title contents." +
                                 Because(error));
  }
}

Task<> Book::LoadContent() {
  const auto book = shared_from_this();
  co_await book->LoadTitleAsync();
  std::vector<Session> sessions;
  try {
    for (const SessionElement& element : book->_document->content.sessions) {
      Session& session = sessions.emplace_back();
      for (const ParagraphElement& paragraph : element.paragraphs) {
        co_await LoadParagraph(session.paragraphs.emplace_back(), paragraph);
      }
    }
  } catch (const std::exception& error) {
    ReleaseRecordings(sessions);
    throw LoadingFailedException("Encountered an error while loading the book's paragraph contents." +
                                 Because(error));
  }
  book->_sessions = std::move(sessions);
}

}  // namespace Tandrel::StoryTimeZone
