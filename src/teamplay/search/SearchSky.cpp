#include "teamplay/search/SearchSky.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/Gestures.h"
#include "teamplay/search/StarFriend.h"

namespace Tandrel::Multiplayer {

static constexpr int deckOrder = 1000;
static constexpr float seatedScale = .68f;

SearchSky::SearchSky() : _deck(Add<NightDeck>(Vec2{-7.7f, -3.65f})) {
  constexpr int count = SearchMultiplayerController::roundCount;
  for (int i = 0; i < count; ++i) {
    const auto seat = At({1.9f * (i - count / 2), -4.3f})
                          .Size(1.55f, 1.55f)
                          .Add<Panel>(Surface{.top = 0x2A2457_rgb,
                                              .bottom = 0x463C80_rgb,
                                              .radius = 999,
                                              .border = Theme::sun,
                                              .borderWidth = 8});
    seat->order = deckOrder;
    const auto star = seat->Named("Star").Add<Sprite>("bright-star", 1.4f);
    star->color.a = .45f;
    star->order = deckOrder;
    _seats.push_back(seat->object());
  }
  _sparkle = Add<Particles>(ParticleStyles::sparkle);
  _sparkle->order = deckOrder + 2;
  _fireworks =
      Add<FireworksController>(std::vector<Vec2>{{-3, 2.8f}, {1.5f, 3.2f}, {5.5f, 2.2f}, {3, .4f}}, 4.f);
}

void SearchSky::OnEnableModule() {
  Listen(_flow->GetNode("gameStart")->onVisit(), &SearchSky::OnGameStartVisit);
  Listen(_flow->GetNode("roundStart")->onVisit(), [this] {
    _hasFoundIt = false;
    // A child who looks for the friend Moon, or for the sleepyhead, must not find a second one in the sea.
    const PhonemeKey sound = wanted() ? wanted()->phonemeKey : PhonemeKey::NONE;
    _deck->moon->SetActive(sound != PhonemeKey::O3 && sound != PhonemeKey::U2);
    Prompt();
  });
  Listen(_flow->GetNode("roundStart")->onLeave(), [this] { StopRoutine(_prompting); });
  Listen(_flow->GetNode("roundEnd")->onVisit(), &SearchSky::OnRoundEndVisit);
  Listen(_flow->GetNode("gameEnd")->onVisit(), &SearchSky::OnGameEndVisit);
  Listen(_controller->onTapped, &SearchSky::OnTapped);
}

GameElementRef SearchSky::wanted() const {
  const Target* first = _rounds->GetFirstTarget(_controller->roundIndex() - 1);
  return first ? first->target : nullptr;
}

void SearchSky::Say(const std::string& line, const GameElementRef& named) {
  if (roomService().isReplaying() || !roomService().inRoom()) return;
  std::vector<std::string> keys{line};
  if (named) {
    const std::string& sound = PhonemeKeyUtility::WrittenForm(named->phonemeKey);
    keys.insert(keys.end(), {"characternames." + sound + ".1", "phonemes." + sound + ".1"});
  }
  AudioChannel::Play(FindVoiceInARow(keys), {this, [this] { _deck->bat->SetAnimation("listen", true); }});
  _deck->bat->SetAnimation("say", true);
}

void SearchSky::OnGameStartVisit() { Say("teamplay.searchstart.1"); }

void SearchSky::Prompt() {
  StopRoutine(_prompting);
  if (_flow->GetNode("roundStart")->isCurrent()) _prompting = StartRoutine(RepeatPrompt());
}

// Not for ever, since the children may have left the device where it lies.
Routine SearchSky::RepeatPrompt() {
  for (int times = 10; times > 0; --times) {
    Say("teamplay.find.1", wanted());
    co_await Seconds(12);
  }
}

void SearchSky::OnTapped(Ref<GameTarget> target) {
  _hasFoundIt |= target->isRightTarget;
  if (target->isRightTarget) return AudioChannel::Play(FindEffect("right"));
  AudioChannel::Play(FindEffect("pop"));
  As<StarFriend>(target)->Shake();
}

// The call that ends a round doesn't tell what was tapped, so only the finder's own device praises.
void SearchSky::OnRoundEndVisit() {
  const size_t round = size_t(_controller->roundIndex() - 1);
  if (!wanted() || round >= _seats.size()) return;
  Say(_hasFoundIt ? "teamplay.found.1" : "teamplay.shown.1", wanted());
  if (_hasFoundIt) _deck->bat->Act("cheer", "listen");
  for (const Ref<GameTarget>& decoy : _targets->decoys()) As<StarFriend>(decoy)->GoOut(.5f);
  Vec3 from = _seats[round]->position();
  for (const Ref<GameTarget>& target : _targets->targets()) {
    from = target->object().position();
    As<StarFriend>(target)->GoOut(0);
  }
  StartRoutine(BringDown(_seats[round], wanted(), from));
}

Routine SearchSky::BringDown(Ref<SceneObject> seat, GameElementRef wanted, Vec3 from) {
  const auto picture = seat->Named("Found").Add<Sprite>(wanted->image, StarFriend::pictureHeight);
  const Ref<SceneObject> found = picture->object();
  picture->order = deckOrder + 1;
  if (from != seat->position()) {
    found->position(from);
    Gestures::Swell(*found, 1.3f, .6f);
    _sparkle->object().position(from);
    _sparkle->Play();
    co_await Seconds(1.5);
    picture->Animate({.seconds = .8f, .ease = EaseType::EaseInOutSine, .step = [=](float t) {
                        found->position(Gestures::Arc(from, seat->position(), 1, t));
                        found->localScale(Blend(1.f, seatedScale, t));
                      }});
    co_await Seconds(.8);
    AudioChannel::Play(FindEffect("star"));
    Gestures::Bump(*seat, .5f, .2f);
  }
  found->localScale(seatedScale);
  seat->Find("Star")->SetActive(false);
}

void SearchSky::OnGameEndVisit() {
  Say("teamplay.searchend.1");
  _deck->bat->SetAnimation("cheer", true);
  _fireworks->PlayFireworks(14);
  for (size_t i = 0; i < _seats.size(); ++i) {
    const Ref<SceneObject> seat = _seats[i];
    Animate({.seconds = .35f,
             .ease = EaseType::EaseOutQuad,
             .step = [seat, rest = seat->position()](float t) { seat->position(rest + Vec3(0, .7f * t)); },
             .delay = .12f * i,
             .repeats = -1,
             .pingPong = true});
  }
}

}  // namespace Tandrel::Multiplayer
