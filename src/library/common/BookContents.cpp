#include "library/common/BookContents.h"

#include <cmath>

#include "app-frame/catalogue/AssetCatalogue.h"
#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/data/Text.h"
#include "engine/device/Content.h"
#include "engine/device/Settings.h"
#include "engine/physics/ColliderShape.h"
#include "foundation/web/RemoteAsset.h"
#include "literacy/storage/Bucket.h"

namespace TandrelDatabase::Books {

static LoadingFailedException Failure(const std::string& stage, const std::exception& cause) {
  return LoadingFailedException("Encountered an error while loading the book's " + stage + " contents. " +
                                cause.what());
}

LoadingFailedException LoadingFailedException::OfParagraphs(const std::exception& cause) {
  return Failure("paragraph", cause);
}

void SetUp(BucketWithJsonKey& bucket, const std::string& name, const std::string& folder) {
  bucket.keySetting = name + "-key";
  bucket.bucketName = Settings::Get(name + "-name");
  bucket.serviceAddress = Settings::Get(name + "-address");
  bucket.folder = ContentFile(folder);
}

Task<std::string> Download(Ref<BucketWithJsonKey> bucket, std::string name, std::string kind) {
  if (!bucket || !bucket->IsValid())
    throw LoadingFailedException("Cannot load the " + kind + " with the given parameters!");
  const std::string address = co_await bucket->SignUrlAsync(name, std::chrono::days(1));
  co_return co_await RemoteAsset::DownloadText(address);
}

namespace {

/// Stops asking the asset catalogue for `rest` seconds once a fetch has taken more than `patience` seconds to
/// fail. A paragraph has a dozen things to fetch, and the child would wait as long for each.
class Catalogue {
 public:
  template <class Fetch>
  auto Ask(Fetch fetch) -> decltype(fetch()) {
    const double asked = Time::unscaledNow();
    if (asked < _restsUntil) co_return nullptr;
    try {
      co_return co_await fetch();
    } catch (const std::exception&) {
      if (Time::unscaledNow() > asked + patience) _restsUntil = Time::unscaledNow() + rest;
      co_return nullptr;
    }
  }

 private:
  static constexpr double patience = 5, rest = 60;  // seconds
  double _restsUntil = 0;
};

}  // namespace

Task<Ref<AudioClip>> AssetDatabase::FetchAudioAsync(AssetKey key) {
  return RunState<Catalogue>().Ask([key] { return AudioCat::FetchAudioAsync(key, dialect); });
}

Task<PictureRef> AssetDatabase::FetchImageAsync(AssetKey key) {
  return RunState<Catalogue>().Ask([key] { return ImageCat::FetchSpriteAsync(key); });
}

/// False when the key names something that couldn't be fetched.
static bool IsComplete(const AssetKey& key, bool isThere) { return isThere || key.isEmpty(); }

Task<Title> Title::LoadAsync(CoverElement cover) {
  try {
    const CoverElement::BookTitleElement& told = cover.bookTitle;
    Title title{.text = told.title, .byLine = told.byLine()};
    title.audio = co_await AssetDatabase::FetchAudioAsync(told.audioKey);
    title.coverImage = co_await AssetDatabase::FetchImageAsync(cover.imageKey);
    title.isWhole =
        IsComplete(told.audioKey, bool(title.audio)) && IsComplete(cover.imageKey, bool(title.coverImage));
    co_return title;
  } catch (const std::exception& error) {
    throw Failure("title", error);
  }
}

/// Whether any point of a fine grid over the picture lies in the outline.
static bool CanBeTapped(const std::vector<Vec2>& outline, Vec2 pictureSize) {
  constexpr int grid = 64;
  ColliderShape shape{outline};
  shape.Measure();
  const auto isWellInside = [&](Vec2 point) {  // a flat outline contains the points on its edge
    return shape.Contains(point) && shape.Contains(point + Vec2(1, 0)) && shape.Contains(point + Vec2(0, 1));
  };
  for (int cell = 0; cell < grid * grid; ++cell) {
    if (isWellInside(pictureSize * Vec2(cell % grid + .5f, cell / grid + .5f) / grid)) return true;
  }
  return false;
}

PictureRef Image::WithOutline(const std::string& shape) const {
  const auto found = shapes.find(shape);
  if (!image || found == shapes.end() || found->second.size() < 3) return nullptr;
  auto picture = std::make_shared<Picture>(*image);
  picture->pivot = {.5f, .5f};
  std::vector<Vec2> outline = found->second;
  for (Vec2& point : outline) {
    if (!std::isfinite(point.x) || !std::isfinite(point.y)) return nullptr;
    point += image->area.Size() * image->pivot;
  }
  if (!CanBeTapped(outline, image->area.Size())) return nullptr;
  picture->outline = {outline};
  return picture;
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

Task<> Paragraph::LoadAsync(ParagraphElement element) {
  if (const Ref<AudioClip> clip = co_await AssetDatabase::FetchAudioAsync(element.audioKey)) audio = {clip};
  isWhole = IsComplete(element.audioKey, !audio.empty());
  if (element.image()) {
    image = co_await LoadImage(*element.image());
    isWhole = isWhole && IsComplete(element.image()->imageKey, bool(image->image));
  }
  if (element.assessment()) {
    const AssessmentElement& asked = *element.assessment();
    assessment = co_await LoadAssessment(asked);
    isWhole = isWhole && IsComplete(asked.question.audioKey, bool(assessment->questionAudio)) &&
              IsComplete(asked.correct.audioKey, bool(assessment->correctAudio)) &&
              IsComplete(asked.incorrect.audioKey, bool(assessment->incorrectAudio));
  }
}

void Paragraph::ReleaseRecordings() const {
  for (const Ref<AudioClip>& clip : audio) assets().Release(clip);
  if (!assessment) return;
  for (const auto& clip : {assessment->questionAudio, assessment->correctAudio, assessment->incorrectAudio})
    assets().Release(clip);
}

std::vector<Ref<AudioClip>> Present(std::vector<Ref<AudioClip>> clips) {
  std::erase_if(clips, [](const Ref<AudioClip>& clip) { return !clip; });
  return clips;
}

std::string Describe(const PictureRef& image, const std::vector<Ref<AudioClip>>& audios) {
  std::vector<std::string> names;
  for (const Ref<AudioClip>& clip : audios) {
    names.push_back(clip && !clip->name().empty() ? clip->name() : "Missing audio");
  }
  const std::string picture = image ? image->name : "Missing image";
  return names.empty() ? picture : picture + "; " + Join(names, ", ");
}

}  // namespace TandrelDatabase::Books
