#pragma once

#include <map>

#include "engine/core/Task.h"
#include "engine/drawing/Picture.h"
#include "engine/sound/AudioClip.h"
#include "library/common/BookElements.h"

namespace Zelmor {
class BucketWithJsonKey;
}

// A book's elements with their recordings and pictures fetched.
namespace TandrelDatabase::Books {

/// The dialect of every book's recordings and pronunciations, whatever the learner's own is.
inline constexpr char dialect[] = "en-GB-south";

/// A stage of loading a book failed. The message ends with that of the cause.
class LoadingFailedException : public Error {
 public:
  using Error::Error;
  static LoadingFailedException OfParagraphs(const std::exception& cause);
};

/// Points the bucket at the storage that the settings NAME-key, NAME-name and NAME-address name, or without
/// them at that folder of the content.
void SetUp(BucketWithJsonKey& bucket, const std::string& name, const std::string& folder);
/// Downloads an object of the bucket as text. `kind` names the object in an error message: "book file".
Task<std::string> Download(Ref<BucketWithJsonKey> bucket, std::string name, std::string kind);

/// Fetches recordings and pictures by their key. A failed fetch gives null, so that it never stops a book.
struct AssetDatabase {
  static Task<Ref<AudioClip>> FetchAudioAsync(AssetKey key);
  static Task<PictureRef> FetchImageAsync(AssetKey key);
};

struct Title {
  std::string text, byLine;
  Ref<AudioClip> audio;
  PictureRef coverImage;
  bool isWhole = false;  ///< Whether everything that its element names could be fetched.

  static Task<Title> LoadAsync(CoverElement cover);
  std::string fullText() const { return text + " " + byLine; }
};

struct Image {
  PictureRef image;
  std::map<std::string, std::vector<Vec2>> shapes;  ///< Their points are pixels from the picture's middle.

  /// A copy of the picture with that shape as the outline that takes taps. Null when there is no such shape,
  /// or when it is too small to hit or lies outside the picture.
  PictureRef WithOutline(const std::string& shape) const;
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
  bool isWhole = false;  ///< Whether everything that its element names could be fetched.

  /// Fills this paragraph instead of returning one, so that its owner can release the recordings of a load
  /// that fails halfway.
  Task<> LoadAsync(ParagraphElement element);
  void ReleaseRecordings() const;
};

/// The clips without those that couldn't be fetched.
std::vector<Ref<AudioClip>> Present(std::vector<Ref<AudioClip>> clips);
/// The names of a page's picture and clips, for logs.
std::string Describe(const PictureRef& image, const std::vector<Ref<AudioClip>>& audios);

}  // namespace TandrelDatabase::Books
