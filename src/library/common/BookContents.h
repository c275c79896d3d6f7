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

/// That of all recordings and pronunciations, whatever the learner speaks.
inline constexpr char dialect[] = "en-GB-south";

/// A stage of loading a book failed; what failed is told with it.
class LoadingFailedException : public Error {
 public:
  using Error::Error;
  static LoadingFailedException OfParagraphs(const std::exception& cause);
};

/// The bucket that the settings NAME-key, NAME-name and NAME-address tell, or else that folder of the
/// content.
void SetUp(BucketWithJsonKey& bucket, const std::string& name, const std::string& folder);
/// The text of an object in the bucket. `kind` says in an error what it would have been.
Task<std::string> Download(Ref<BucketWithJsonKey> bucket, std::string name, std::string kind);

/// Recordings and pictures by their key. What can't be had is simply not there.
struct AssetDatabase {
  static Task<Ref<AudioClip>> FetchAudioAsync(AssetKey key);
  static Task<PictureRef> FetchImageAsync(AssetKey key);
};

struct Title {
  std::string text, byLine;
  Ref<AudioClip> audio;
  PictureRef coverImage;

  static Task<Title> LoadAsync(CoverElement cover);
  std::string fullText() const { return text + " " + byLine; }
};

struct Image {
  PictureRef image;
  std::map<std::string, std::vector<Vec2>> shapes;  ///< In pixels from the picture's middle.

  /// The picture again, with that shape as the outline that takes taps. Nothing when there is no such shape,
  /// or no finger could hit it.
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

  /// Fills it in its place, so that its recordings can be let go when it fails halfway.
  Task<> LoadAsync(ParagraphElement element);
  void ReleaseRecordings() const;
};

/// Without the ones that couldn't be had.
std::vector<Ref<AudioClip>> Present(std::vector<Ref<AudioClip>> clips);
/// A page of a picture and narration, for logs.
std::string Describe(const PictureRef& image, const std::vector<Ref<AudioClip>>& audios);

}  // namespace TandrelDatabase::Books
