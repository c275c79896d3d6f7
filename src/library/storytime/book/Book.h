#pragma once

#include <map>
#include <memory>

#include "engine/core/Task.h"
#include "engine/drawing/Picture.h"
#include "engine/sound/AudioClip.h"
#include "library/storytime/document/BookDocument.h"

namespace Tandrel::StoryTimeZone {

/// A stage of loading a book failed; what failed is told with it.
class LoadingFailedException : public Error {
 public:
  using Error::Error;
};

/// Recordings and pictures by their key. What can't be had is simply not there.
struct AssetDatabase {
  static Task<Ref<AudioClip>> FetchAudioAsync(AssetKey key);
  static Task<PictureRef> FetchImageAsync(AssetKey key);
};

struct Title {
  std::string text, byLine;
  Ref<AudioClip> audio;
  PictureRef coverImage;
  std::string fullText() const { return text + " " + byLine; }
};

struct Image {
  PictureRef image;
  std::map<std::string, std::vector<Vec2>> shapes;  ///< In pixels from the picture's middle.
};

struct Assessment {
  std::string shape;
  Ref<AudioClip> questionAudio, correctAudio, incorrectAudio;
  bool isUsable() const { return questionAudio && correctAudio && incorrectAudio; }
};

struct Paragraph {
  std::vector<Ref<AudioClip>> audio;
  std::optional<Image> image;
  std::optional<Assessment> assessment;
};

struct Session {
  std::vector<Paragraph> paragraphs;
};

/// A book that can be shown: first its cover, then all that is on its pages.
class Book : public std::enable_shared_from_this<Book> {
 public:
  explicit Book(std::shared_ptr<const Document::BookDocument> document) : _document(std::move(document)) {}
  /// Its recordings go with it.
  ~Book();

  /// Each stage succeeds once; whoever asks while it runs waits for the same run.
  Task<> LoadTitleAsync();
  Task<> LoadAllAsync();

  const Title& title() const { return _title; }
  const std::vector<Session>& sessions() const { return _sessions; }

 private:
  Task<> LoadTitle();
  Task<> LoadContent();

  const std::shared_ptr<const Document::BookDocument> _document;
  Title _title;
  std::vector<Session> _sessions;
  std::optional<Task<>> _titleStage, _contentStage;
};

}  // namespace Tandrel::StoryTimeZone
