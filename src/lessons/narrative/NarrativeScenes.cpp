#include "app-frame/scenery/Ways.h"
#include "engine/core/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/Voyage.h"
#include "lessons/narrative/LetterFigure.h"
#include "lessons/narrative/LumaglyphCharacterAnimator.h"
#include "lessons/narrative/NarrativeHUD.h"
#include "lessons/narrative/NarrativeLessonStep.h"
#include "lessons/narrative/StoryPlaces.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"
#include "literacy/lumaglyph/SayOnTouch.h"
#include "minigame/steps/LoadableAudioDirectory.h"
#include "progress/CurriculumSources.h"
#include "progress/LessonPosition.h"

namespace Tandrel::Lessons {

namespace {

using Voice = Narrative::Content::Voice;
using Kind = Narrative::Selection::Type;

/// A scene that is opened by itself tells the first story of its kind.
Task<> TryOut(Ref<NarrativeLessonStep> step, Kind kind) {
  co_await curriculumContent->LoadAsync();
  if (!curriculumContent->curriculum()) co_return;
  const Level& level = curriculumContent->curriculum()->GetLevel(0);
  for (int index = 0; index < level.lessonCount(); ++index) {
    const Lesson lesson = curriculumContent->curriculum()->GetLesson(0, index);
    for (const TandrelDatabase::LessonStep& data : lesson.steps) {
      const auto* story = data.As<TandrelDatabase::NarrativeLessonStep>();
      if (!story || story->selection.type != kind) continue;
      co_await lessonAudioDirectory->LoadAudios(data.GetAssetKeySet());
      if (step) step->SetLessonStepData(data);
      co_return;
    }
  }
}

/// Whether the letter or character on the stage speaks the line: true for pure sounds and a character's own
/// words.
bool IsStarsLine(const AssetKey& key) {
  return key.keySet == "phonemes" || key.keySet.starts_with("character");
}

template <class Place>
struct Story {
  Ref<Place> place;
  Ref<NarrativeLessonStep> step;

  Story(Scene& scene, Kind kind) {
    scene.Add<MinigameBehaviour>();
    place = scene.Add<Canvas>(Layer::Backdrop)->Fill().Add<Place>();
    step = scene.Add<NarrativeLessonStep>(scene.Add<Screen>()->Fill(Theme::margin).Add<NarrativeHUD>());
    AddWayBack(scene, "ShipDashboard");
    step->onPlayStart += [place = place, kind](AssetKey key, Voice voice) {
      place->Rest();
      if (kind == Kind::Default || !IsStarsLine(key)) place->Talk(voice);
    };
    step->onPlayFinish += {place, &StoryPlace::Rest};
    step->onApplause += {place, &StoryPlace::Cheer};
    if (LessonPosition::isLessonRunning->value()) return;
    place->After(0, [step = step, kind] { TryOut(step, kind); });
    lessonStepVariable->onValueChanged += {step, [](Ref<LessonStep> now) {
                                             if (!now) To("ShipDashboard")();
                                           }};
  }

  template <class Star>
  Ref<Star> AddStar() const {
    place->floor->At(Centre, Theatre::limelight).template Add<Image>("soft-shadow", 96);
    const Ref<Star> star = place->floor->At(Centre, Theatre::limelight).Size(2, 2).template Add<Star>();
    step->onPlayStart += [=](AssetKey key, Voice) {
      if (IsStarsLine(key)) {
        star->Talk();
      } else {
        star->Rest();
      }
    };
    step->onPlayFinish += {star, &Star::Rest};
    step->onApplause += {star, &Star::Hop};
    return star;
  }
};

/// The sound's character swells and rocks for so long, so that a child sees who is meant.
void PointOutFriend(LetterFigure& figure, float seconds) {
  const Ref<SceneObject> seat = figure.object().Find("Body/Friend");
  if (!seat) return;
  const auto wave = [=](float share) {
    const float swell = Clamp01(3 * std::sin(share * pi));
    seat->localScale(1 + .3f * swell);
    seat->localAngles({0, 0, 9 * swell * std::sin(share * seconds * 2 * pi)});
  };
  figure.Animate({.seconds = seconds, .step = wave});
}

void IntroduceSpelling(const Story<Theatre>& story, const GPC& spelling) {
  const auto figure = story.AddStar<LetterFigure>();
  figure->Show(spelling);
  story.step->onPlayStart += [figure](AssetKey key, Voice) {
    if (key.keySet == "friends") PointOutFriend(*figure, lessonAudioDirectory->Find(key)->length());
  };
  story.place->HangPennants(spelling.grapheme);
  story.step->onApplause += {story.place, &Theatre::HoistPennant};
}

/// Shows the word on an easel. While nobody speaks, a touch sounds it out.
void IntroduceWord(const Story<Theatre>& story, const GPCText& text) {
  story.place->HangPennants();
  const auto easel = story.place->floor->At(Centre, Theatre::limelight).Size(2, 2).Add("Easel");
  for (const float side : {-1.f, 1.f})
    easel->At(Centre, {side * 220, 240})
        .Size(26, 500)
        .Add<Panel>(Theme::wood)
        ->object()
        .localAngles({0, 0, side * 7});
  const auto board = easel->At(Centre, {0, 320}).Size(800, 480).Add<Panel>(Theme::board);
  const float letterSize = std::min(250.f, 900.f / std::max<size_t>(text.text().size(), 1));
  board->At(Centre).Add<LumaglyphLayoutContainer>(text, letterSize)->lumaglyph->Attach<SayOnTouch>();

  const auto group = board->Attach<CanvasGroup>();
  story.step->onPlayStart += [=](AssetKey, Voice) { group->blocksRaycasts = false; };
  story.step->onPlayFinish += [=] { group->blocksRaycasts = true; };
  // A word's voice would cut the applause off, and with it the line that follows by itself.
  story.step->onApplause += [=, step = story.step] { group->blocksRaycasts = !step->hasNextLine(); };
}

}  // namespace

SCENE(NarrativeDefault) { Story<Deck>(scene, Kind::Default); }

SCENE(NarrativeLetterIntro) {
  const Story<Theatre> story(scene, Kind::LetterIntro);
  story.step->onStartNarration +=
      [=](Narrative::Selection shown) { IntroduceSpelling(story, SpellingOf(shown)); };
}

SCENE(NarrativeLumaglyph) {
  const Story<Theatre> story(scene, Kind::Lumaglyph);
  story.step->onStartNarration += [=](Narrative::Selection shown) {
    const GPC spelling = SpellingOf(shown);
    if (spelling.grapheme.empty()) {
      IntroduceWord(story, shown.gPCText);
    } else {
      IntroduceSpelling(story, spelling);
    }
  };
}

SCENE(NarrativeLumaglyphCharacterIntro) {
  const Story<Theatre> story(scene, Kind::LumaglyphCharacterIntro);
  story.place->HangPennants();
  const auto animator = story.AddStar<LumaglyphCharacterAnimator>();
  story.step->onStartNarration +=
      [=](Narrative::Selection shown) { animator->SetAnimation(shown.phonemeKey); };
}

}  // namespace Tandrel::Lessons
