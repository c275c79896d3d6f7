#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/juice/JuiceUIScreen.h"
#include "engine/core/Scene.h"
#include "engine/data/Text.h"
#include "engine/drawing/Particles.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "library/Owl.h"
#include "library/selection/BookCover.h"
#include "library/selection/BookLoaders.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

namespace {

/// Five stars, which come once the owl has asked. Those up to the one that is tapped light up in turn.
class BookFeedback : public Row {
 public:
  BookFeedback() : Row(Theme::card) {
    Attach<JuiceUIScreen>()->canvasGroup()->alpha = 0;
    Get<CanvasGroup>()->blocksRaycasts = false;
    for (int stars = 1; stars <= 5; ++stars) {
      const auto star = _stars.emplace_back(Named(ToText(stars) + " stars").Add<Image>("star", 180, unlit));
      star->Attach<GreyscaleGroup>()->amount = 1;
      star->Attach<Button>()->onClicked += {this, [=, this] { StartRoutine(Give(stars)); }};
    }
  }

 private:
  static constexpr Color unlit{1, 1, 1, .55f};

  void OnFirstFrame() override {
    AudioChannel::Play(FindVoice("library.rate.1"), {this, &BookFeedback::Offer});
  }

  void Offer() {
    Get<CanvasGroup>()->alpha = 1;
    Get<CanvasGroup>()->blocksRaycasts = true;
    Get<JuiceUIScreen>()->Show();
  }

  Routine Give(int stars) {
    if (std::exchange(_isGiven, true)) co_return;
    for (int i = 0; i < stars; ++i) {
      _stars[i]->color = white;
      _stars[i]->Get<GreyscaleGroup>()->amount = 0;
      _stars[i]->At(Centre).Add<Particles>(ParticleStyles::sparkle)->Play();
      AudioChannel::Play(FindEffect("star"));
      co_await Seconds(.2);
    }
    AudioChannel::Play(FindVoice("library.thanks.1"),
                       {this, [=] { LibraryVariables::feedbackIndex->value(stars); }});
  }

  std::vector<Ref<Image>> _stars;
  bool _isGiven = false;
};

}  // namespace

SCENE(BookRating) {
  const auto canvas = scene.Add<Canvas>(Layer::Backdrop);
  canvas->At(Centre).Add<Image>("reading-den", 1500);
  canvas->At(Top).Add<Image>("string-lights", 200);
  canvas->At(Centre, {330, 70}).Add<Owl>(760.f);
  const auto cover = canvas->At(Centre, {-290, 90}).Add<BookCover>(600.f);
  if (const auto& book = bookSelectionLoader->book())
    cover->Show(LibraryVariables::bookSelection->value(), book->title);
  cover->object().localAngles({0, 0, 5});
  const auto confetti = canvas->At(Centre, {0, 200}).Add<Particles>(ParticleStyles::confetti);
  confetti->After(0, [=] { confetti->Play(); });
  scene.Add<Screen>()->At(Centre, {0, -370}).Add<BookFeedback>();
}

}  // namespace Tandrel::Library
