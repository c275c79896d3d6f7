#include "app-frame/scenery/Scenery.h"
#include "app-frame/scenes/LoadingOperator.h"
#include "backend/startup/DeviceSetup.h"
#include "engine/core/App.h"
#include "engine/drawing/Particles.h"
#include "engine/ui/Button.h"
#include "library/storytime/Stories.h"
#include "library/storytime/presentation/BookPresentationManager.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"

namespace Tandrel::StoryTimeZone {

static const AssetOf<RuntimeVOXAudioEvent> storyVoice("Story voice", [](RuntimeVOXAudioEvent& voice) {
  voice.playStrategy = PlayStrategy::Concatenate;
});

/// Every page shows its picture in the same frame, so that nothing jumps when it turns.
template <class Picture>
static Ref<Picture> AddFramed(Component& page) {
  page.rect().CoverParent();
  page.Size(1528, 968).Add<Panel>(Theme::card);
  return page.Size(1488, 930).Add<Mask>(40)->Fill().template Add<Picture>();
}

TEMPLATE(mediaPage, MediaPresentationPage& page) {
  page.audioEvent = storyVoice;
  page.imageTarget = AddFramed<Engine::Image>(page);
}

TEMPLATE(questionPage, InteractiveAssessmentPresentationPage& page) {
  page.audioEvent = storyVoice;
  PictureQuestion& question = *page.question;
  question.interactiveImage = AddFramed<InteractiveImage>(page);
  question.pointer = AddHandImage(page.At(Centre))->object();
  question.cheer = page.Add<Particles>(ParticleStyles::sparkle);
  question.again = page.Named("Again").At(Centre, {862, -380}).Add<IconButton>("speaker");
}

static void ShowCoverDuring(Zelmor::LoadingOperator& loading, SceneObject& pages) {
  if (!storyCover()) return;
  const auto page = pages.Add<Visual>();
  const auto cover = AddFramed<Engine::Image>(*page);
  cover->covers = true;
  cover->picture(std::exchange(storyCover(), {}));
  loading.onFinished += [=] { page->object().Destroy(); };
  loading.onFailedWithMessage += [=](const std::string&) { page->object().Destroy(); };
}

static void BackToTheShelf() { App::Current().scenes.Load("StoryShelf"); }

SCENE(StoryTime) {
  scene.Add<SleepTimeoutHandler>();
  Scenery::Planks(*scene.Add<Canvas>(Layer::Backdrop));
  auto screen = scene.Add<Screen>();
  auto manager = screen->Attach<BookPresentationManager>();
  manager->bookLoader = storyLoader;
  manager->paragraphIndex = storyParagraph;
  manager->pageContainer = screen->Fill().Add("Page");
  manager->presentationPageTemplateDictionary = {
      {StoryTimePageEnumeration::BaseType::Media, mediaPage},
      {StoryTimePageEnumeration::BaseType::InteractiveAssessment, questionPage}};
  manager->onFinished += [] {
    isStoryOver->value(true);
    BackToTheShelf();
  };

  auto notice = screen->At(Centre).Add<Column>(Theme::card);
  notice->Add<Engine::Image>("owl", 300);
  notice->Add<Label>("This story got lost. Let's take another!", Theme::heading);
  notice->Add<Button>("All stories")->onClicked += &BackToTheShelf;
  notice->SetActive(false);

  auto loading = scene.Add<Zelmor::LoadingOperator>();
  loading->loadables = {manager};
  loading->shouldLoadOnStart = true;
  loading->onFinished += {manager, &BookPresentationManager::StartPresentation};
  loading->onFailedWithMessage += [=](const std::string& message) {
    Log::Warning(message);
    notice->SetActive(true);
  };
  ShowCoverDuring(*loading, *manager->pageContainer);

  screen->At(TopLeft).Add<IconButton>("back")->onClicked += &BackToTheShelf;
}

}  // namespace Tandrel::StoryTimeZone
